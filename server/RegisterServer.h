#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the game server client and the account services. Call once a process.
void RegisterServer(GantryEngine::Registry& registry);

}  // namespace Game
