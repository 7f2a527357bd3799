#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the game's script steps, triggers and locks. Call once a process.
void RegisterScripting(GantryEngine::Registry& registry);

}  // namespace Game
