#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Gives BattleLogic its six states. Call once a process.
void RegisterBattleFlow(GantryEngine::Registry& registry);

}  // namespace Game
