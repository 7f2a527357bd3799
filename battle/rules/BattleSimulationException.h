#pragma once

#include "base/Exceptions.h"

namespace GameBattle {

/// Thrown when a battle cannot be built from its configuration.
class BattleSimulationException : public Solvane::Exception {
public:
  using Exception::Exception;
};

}  // namespace GameBattle
