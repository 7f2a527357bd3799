#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the shop tab; RegisterMenus calls it.
void RegisterShop(GantryEngine::Registry& registry);

}  // namespace Game
