#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the scenes "BattleTest" and "AnimationsTest".
void RegisterTestScenes(GantryEngine::Registry& registry);

}  // namespace Game
