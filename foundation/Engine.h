#pragma once

// Makes the engine's types usable without their namespace, in the foundation and above.

#include "engine/scene/Component.h"

namespace Solvane {

using namespace GantryEngine;

}  // namespace Solvane
