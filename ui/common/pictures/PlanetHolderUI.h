#pragma once

#include <memory>

#include "engine/scene/SceneNode.h"
#include "model/views/MapViewDefinition.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Shows the planet of a map at the centre of its node. A planet's globe is 400 units wide, and 768 with all
/// that circles it; scale the holder for another size.
class PlanetHolderUI final : public Component {
public:
  static void Describe(Class<PlanetHolderUI>& c);

  /// Replaces the planet, unless this map's is shown already. A missing template leaves the holder empty.
  void ShowPlanet(std::shared_ptr<GameCatalog::MapViewDefinition> mapView);
  /// The view of the map whose planet is shown, or null.
  const std::shared_ptr<GameCatalog::MapViewDefinition>& GetMapViewDefinition() const {
    return mapViewDefinition;
  }

private:
  std::shared_ptr<GameCatalog::MapViewDefinition> mapViewDefinition;
  Ref<SceneNode> planet;
};

}  // namespace Game
