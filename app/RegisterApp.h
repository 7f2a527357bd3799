#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the application states. Call once a process.
void RegisterApp(GantryEngine::Registry& registry);

}  // namespace Game
