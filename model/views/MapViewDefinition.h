#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// How the map with the same id is shown.
class MapViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<MapViewDefinition>& c);

  /// The name of the map's battle scene.
  const std::string& GetScene() const { return scene; }
  /// The template of the planet that the menus show.
  const std::string& GetPlanetBlueprint() const { return planetBlueprint; }
  /// Only an enabled view needs a map in the game catalogs.
  bool Enabled() const { return enabled; }

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string scene;
  std::string planetBlueprint;
  bool enabled = false;
};

class MapsViewCatalog final : public BaseCatalog<MapViewDefinition> {
public:
  MapsViewCatalog() : BaseCatalog("MapsViewCatalog") {}
};

}  // namespace GameCatalog
