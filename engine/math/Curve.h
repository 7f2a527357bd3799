#pragma once

#include <vector>

namespace GantryEngine {

/// A value over time, through keys with a slope to each side. Holds its end values outside them; 0 without
/// keys.
struct Curve {
  struct Key {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    friend constexpr bool operator==(Key, Key) = default;
  };

  /// The straight line from (0, 0) to (1, 1).
  static Curve Straight() { return {{{0, 0, 1, 1}, {1, 1, 1, 1}}}; }

  float Evaluate(float time) const;

  friend bool operator==(const Curve&, const Curve&) = default;

  std::vector<Key> keys;  // by ascending time
};

}  // namespace GantryEngine
