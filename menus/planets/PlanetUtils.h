#pragma once

#include "model/catalogs/MapDefinition.h"
#include "ui/common/pictures/PlanetHolderUI.h"

namespace Game {

/// Makes a node with a map's planet below a parent. A map without a view is logged, and its node stays empty.
Ref<PlanetHolderUI> CreatePlanet(const GameCatalog::MapDefinition& map, Transform& parent);

}  // namespace Game
