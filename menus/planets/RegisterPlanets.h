#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the planet popups; RegisterMenus calls it.
void RegisterPlanets(GantryEngine::Registry& registry);

}  // namespace Game
