#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the chest popups and the chest models; RegisterMenus calls it.
void RegisterRewards(GantryEngine::Registry& registry);

}  // namespace Game
