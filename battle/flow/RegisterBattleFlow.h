#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the battle flow. Call once a process.
void RegisterBattleFlow(GantryEngine::Registry& registry);

}  // namespace Game
