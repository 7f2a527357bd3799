/*
 * Names the fields of a chest's view and checks that a chest type with the same id exists.
 */
#include "model/views/ChestViewDefinition.h"

#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

void ChestViewDefinition::Describe(Class<ChestViewDefinition>& c) {
  c.Name("GameCatalog.Model.ChestViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ChestViewDefinition::icon>("Icon")
      .Field<&ChestViewDefinition::model>("Model")
      .Field<&ChestViewDefinition::enabled>("Enabled");
}

void ChestViewDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // The enabled flag is not consulted, so a disabled view needs its chest too, unlike a disabled
  // map view.
  if (catalogs.GetChests().FindById(GetId()) == nullptr)
    LogValidationError("No Chest with id " + GetId() + " found in Chests catalog");
}

}  // namespace GameCatalog
