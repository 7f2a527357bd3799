#pragma once

#include "engine/registry/Registry.h"

namespace GameCatalog {

/// Registers the definitions of the game and view catalogs; RegisterModel calls it.
void RegisterCatalogs(GantryEngine::Registry& r);

}  // namespace GameCatalog
