/*
 * Swaps the planet below the holder's node for a copy of the one that a map view names.
 */
#include "ui/common/pictures/PlanetHolderUI.h"

#include "engine/registry/Class.h"
#include "ui/common/pictures/AssetsManager.h"

namespace Game {

void PlanetHolderUI::Describe(Class<PlanetHolderUI>& c) {
  c.Name("Game.UI.PlanetHolderUI").Extends<Component>();
  c.Property<&PlanetHolderUI::GetMapViewDefinition>("MapViewDefinition");
}

void PlanetHolderUI::ShowPlanet(std::shared_ptr<GameCatalog::MapViewDefinition> mapView) {
  // Compares pointers, so another object for the same map builds the planet anew. A null view
  // empties the holder.
  if (mapView == mapViewDefinition) return;
  mapViewDefinition = std::move(mapView);
  Destroy(planet);
  planet = mapViewDefinition ? AssetsManager::GetInstance(mapViewDefinition->GetPlanetBlueprint()) : nullptr;
  if (planet) planet->GetTransform().SetParent(&GetTransform(), false);
}

}  // namespace Game
