#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Lists the deck tab and its widgets.
void RegisterDeck(GantryEngine::Registry& registry);

}  // namespace Game
