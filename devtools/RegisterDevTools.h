#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the developer tools. Call once a process.
void RegisterDevTools(GantryEngine::Registry& registry);

}  // namespace Game
