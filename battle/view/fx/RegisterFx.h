#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the effects, the power-up views and the map; RegisterBattleView calls it.
void RegisterFx(GantryEngine::Registry& registry);

}  // namespace Game
