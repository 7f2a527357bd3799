#pragma once

#include <initializer_list>
#include <set>

#include "engine/registry/Registry.h"

namespace GantryEngine {

using RegisterFunction = void (*)(Registry&);

/// Calls those Register functions that no test of this program has called yet.
inline void RegisterOnce(std::initializer_list<RegisterFunction> functions) {
  static std::set<RegisterFunction> called;
  for (const RegisterFunction function : functions)
    if (called.insert(function).second) function(Registry::Instance());
}

}  // namespace GantryEngine
