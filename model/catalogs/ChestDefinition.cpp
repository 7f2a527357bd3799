/*
 * Ties the serialized names of a chest entry to its fields and finds its view by the entry's own
 * id, with a fresh lookup in ViewCatalogs at each call.
 */
#include "model/catalogs/ChestDefinition.h"

#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void ChestDefinition::Describe(Class<ChestDefinition>& c) {
  c.Name("GameCatalog.Model.ChestDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ChestDefinition::name>("Name")
      .Field<&ChestDefinition::duration>("Duration")
      .Field<&ChestDefinition::tutorialOnly>("TutorialOnly");
  // Computed from another catalog, so it is kept out of the JSON.
  c.Property<&ChestDefinition::GetView>("View").JsonIgnore();
}

std::shared_ptr<ChestViewDefinition> ChestDefinition::GetView() const {
  return ViewCatalogs::Instance().GetChests().FindById(GetId());
}

}  // namespace GameCatalog
