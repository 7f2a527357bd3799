#pragma once

#include <vector>

#include "engine/math/Vector.h"

namespace GantryEngine {

/// A colour over 0…1, blended between keys. Holds its end colours outside them; white without keys.
struct Gradient {
  struct Key {
    float time = 0;
    Color color = WHITE;
    friend constexpr bool operator==(Key, Key) = default;
  };

  Color Evaluate(float time) const;

  friend bool operator==(const Gradient&, const Gradient&) = default;

  std::vector<Key> keys;  // by ascending time
};

}  // namespace GantryEngine
