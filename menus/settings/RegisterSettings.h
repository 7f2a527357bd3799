#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the settings; RegisterMenus calls it.
void RegisterSettings(GantryEngine::Registry& registry);

}  // namespace Game
