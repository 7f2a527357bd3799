/*
 * Adds a definition to a catalog's index by id.
 */
#include "model/catalogs/BaseCatalog.h"

#include "engine/scene/Log.h"

namespace GameCatalog {

void CatalogIndex::Add(const std::shared_ptr<BaseCatalogEntry>& entry, const char* catalogName) {
  if (entry == nullptr || !entry->HasId())
    throw ArgumentException(std::string("An entry without Id in catalog ") + catalogName);
  // emplace leaves an existing entry in place, so a duplicate is logged and kept out of the index
  // only.
  if (!entries.emplace(entry->GetId(), entry).second)
    GetLog().Error("Duplicated Id " + entry->GetId() + " in catalog " + catalogName);
}

}  // namespace GameCatalog
