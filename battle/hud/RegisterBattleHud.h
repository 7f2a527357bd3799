#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the battle HUD. Call once a process.
void RegisterBattleHud(GantryEngine::Registry& registry);

}  // namespace Game
