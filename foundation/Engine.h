#pragma once

// The foundation and what stands on it speak of the engine's types without their namespace in front.

#include "engine/scene/Component.h"

namespace Solvane {

using namespace GantryEngine;

}  // namespace Solvane
