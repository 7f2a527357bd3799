/*
 * Names the fields of a map's view and checks that an enabled view has a map with the same id.
 */
#include "model/views/MapViewDefinition.h"

#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void MapViewDefinition::Describe(Class<MapViewDefinition>& c) {
  c.Name("GameCatalog.Model.MapViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&MapViewDefinition::scene>("Scene")
      .Field<&MapViewDefinition::planetBlueprint>("PlanetBlueprint")
      .Field<&MapViewDefinition::enabled>("Enabled");
}

void MapViewDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // The flag is tested first, so a disabled view may stay in the catalog without its map.
  if (enabled && catalogs.GetMaps().FindById(GetId()) == nullptr)
    LogValidationError("No Map with id " + GetId() + " found in Maps catalog");
}

}  // namespace GameCatalog
