#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the player's profile and level-up; RegisterMenus calls it.
void RegisterProfile(GantryEngine::Registry& registry);

}  // namespace Game
