/*
 * Keeps one catalog document in the preferences under two keys, its version id and its text.
 * Saving replaces the previous pair, and a read succeeds only for the stored version.
 */
#include "model/catalogs/CatalogCache.h"

#include "engine/preferences/Preferences.h"
#include "foundation/utils/JsonUtils.h"
#include "model/catalogs/Catalogs.h"

namespace GameCatalog {

std::shared_ptr<Catalogs> CatalogCache::GetFromCache(const std::string& catalogId) {
  if (catalogId.empty() || GetPreferences().GetText(CachedCatalogIdKey) != catalogId) return nullptr;
  return JsonUtils::ToObject<Catalogs>(GetPreferences().GetText(CachedCatalogJsonKey));
}

void CatalogCache::SaveToCache(const std::string& catalogId, const std::string& catalogsJson) {
  // GetFromCache goes by the id alone, so the id and its text must be replaced together.
  GetPreferences().SetText(CachedCatalogIdKey, catalogId);
  GetPreferences().SetText(CachedCatalogJsonKey, catalogsJson);
  GetPreferences().Save();
}

void CatalogCache::ClearCache() {
  GetPreferences().Delete(CachedCatalogIdKey);
  GetPreferences().Delete(CachedCatalogJsonKey);
  GetPreferences().Save();
}

}  // namespace GameCatalog
