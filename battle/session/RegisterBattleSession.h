#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the battle session. Call once a process.
void RegisterBattleSession(GantryEngine::Registry& registry);

}  // namespace Game
