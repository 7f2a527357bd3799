#pragma once

#include "base/Exceptions.h"

namespace GameBattle {

/// A battle cannot be built from what it was given.
class BattleSimulationException : public Solvane::Exception {
public:
  using Exception::Exception;
};

}  // namespace GameBattle
