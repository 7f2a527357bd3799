#pragma once

// The game's user interface names the types of the engine and the foundation without their namespace.

#include "foundation/Engine.h"

namespace Game {

using namespace Solvane;

}  // namespace Game
