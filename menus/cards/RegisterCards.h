#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Lists the card popups, their lines and the previews.
void RegisterCards(GantryEngine::Registry& registry);

}  // namespace Game
