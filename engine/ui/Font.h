#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace GantryEngine {

template <class T>
class Class;

/// Font files, each of which helps out where those before it lack a letter.
class Font final : public Object {
public:
  explicit Font(std::string name) : name(std::move(name)) {}

  std::string ToString() const override { return name; }
  static void Describe(Class<Font>& c);

private:
  std::string name;
};

}  // namespace GantryEngine
