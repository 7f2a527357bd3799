#pragma once

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A flag that a task waits for and other code sets.
struct FlagTrigger {
  bool flag = false;

  static void Describe(Class<FlagTrigger>& c) {
    c.Name("Solvane.Tasks.FlagTrigger").Field<&FlagTrigger::flag>("Flag");
  }
};

}  // namespace Solvane
