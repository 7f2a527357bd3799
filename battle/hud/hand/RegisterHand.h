#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the hand, the deploy previews and the widgets of a cast. RegisterBattleHud calls it.
void RegisterHand(GantryEngine::Registry& registry);

}  // namespace Game
