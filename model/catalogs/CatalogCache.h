#pragma once

// The last catalog document in the preference store, so that an unchanged version is not fetched again.

#include <memory>
#include <string>

namespace GameCatalog {

class Catalogs;

class CatalogCache {
public:
  static constexpr const char* CachedCatalogIdKey = "CachedCatalogId";
  static constexpr const char* CachedCatalogJsonKey = "CacheCatalogJson";

  /// The cached root of this version, not yet initialised; null when there is none or it cannot be read.
  static std::shared_ptr<Catalogs> GetFromCache(const std::string& catalogId);
  /// Stores a document exactly as the server sent it.
  static void SaveToCache(const std::string& catalogId, const std::string& catalogsJson);
  static void ClearCache();
};

}  // namespace GameCatalog
