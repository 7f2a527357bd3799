#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the player model and the catalogs. Call once a process.
void RegisterModel(GantryEngine::Registry& registry);

}  // namespace Game
