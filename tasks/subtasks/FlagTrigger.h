#pragma once

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Handed to a task that waits for something, and set by whoever knows of it.
struct FlagTrigger {
  bool flag = false;

  static void Describe(Class<FlagTrigger>& c) {
    c.Name("Solvane.Tasks.FlagTrigger").Field<&FlagTrigger::flag>("Flag");
  }
};

}  // namespace Solvane
