#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the menus. Call once a process.
void RegisterMenus(GantryEngine::Registry& registry);

}  // namespace Game
