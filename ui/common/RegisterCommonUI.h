#pragma once

#include "engine/registry/Registry.h"

namespace Game {

/// Registers the classes of the widgets and popups that menus and battle share. Call once a process.
void RegisterCommonUI(GantryEngine::Registry& registry);

}  // namespace Game
