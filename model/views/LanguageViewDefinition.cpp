/*
 * Names the shown name as the one field that a language adds to the base entry.
 */
#include "model/views/LanguageViewDefinition.h"

namespace GameCatalog {

void LanguageViewDefinition::Describe(Class<LanguageViewDefinition>& c) {
  c.Name("GameCatalog.Model.LanguageViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&LanguageViewDefinition::name>("Name");
}

}  // namespace GameCatalog
