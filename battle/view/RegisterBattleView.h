#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the battle view. Call once a process.
void RegisterBattleView(GantryEngine::Registry& registry);

}  // namespace Game
