#pragma once

// A catalog is a list of definitions in document order with an index by id. It is initialised in two passes:
// Init indexes and validates, InitDependencies links. Both start from scratch, so they may run again.

#include <map>
#include <string_view>

#include "model/catalogs/BaseCatalogEntry.h"

namespace GameCatalog {

class Catalog {
public:
  virtual ~Catalog() = default;
  /// First pass: builds the indexes and validates the entries. Throws on a structural fault.
  virtual void Init(const Catalogs& catalogs) = 0;
  /// Second pass: resolves the links between definitions.
  virtual void InitDependencies(const Catalogs& catalogs) = 0;
};

/// A catalog of a root; one that the document lacks raises a NullReferenceException.
template <class Pointer>
auto& RequireCatalog(const Pointer& catalog, const char* key) {
  if (catalog == nullptr) throw NullReferenceException(std::string("Missing catalog ") + key);
  return *catalog;
}

/// The value that a map holds under a key, or an empty one.
template <class Map, class Key>
typename Map::mapped_type FindOrEmpty(const Map& map, const Key& key) {
  const auto place = map.find(key);
  return place == map.end() ? typename Map::mapped_type() : place->second;
}

/// The entries of a catalog by id. It knows them by their base class, so that it is compiled once.
class CatalogIndex {
public:
  void Clear() { entries.clear(); }
  /// Throws when the entry is none or lacks an id. Of several entries with the same id, the first one counts.
  void Add(const std::shared_ptr<BaseCatalogEntry>& entry, const char* catalogName);
  /// The entry with this id, or null.
  std::shared_ptr<BaseCatalogEntry> Find(std::string_view id) const { return FindOrEmpty(entries, id); }

private:
  std::map<std::string, std::shared_ptr<BaseCatalogEntry>, std::less<>> entries;
};

template <class T>
class BaseCatalog : public Catalog {
public:
  using EntryList = std::vector<std::shared_ptr<T>>;

  /// Serves every derived catalog: none adds anything to the document.
  template <class Derived>
  static void Describe(Class<Derived>& c) {
    c.template Field<&BaseCatalog::entries>("entries");
  }

  /// All entries in document order, duplicates too.
  const EntryList& GetEntries() const { return entries; }
  /// The first entry with this id, or null.
  std::shared_ptr<T> FindById(std::string_view id) const {
    return std::static_pointer_cast<T>(entriesById.Find(id));
  }

  void Init(const Catalogs& catalogs) override {
    entriesById.Clear();
    for (const auto& entry : entries) entriesById.Add(entry, className);
    for (const auto& entry : entries) entry->Validate(catalogs);
    OnInit(catalogs);
  }

  void InitDependencies(const Catalogs& catalogs) override {
    for (const auto& entry : entries) entry->InitDependencies(catalogs);
    OnInitDependencies(catalogs);
  }

protected:
  /// The name is the one that log lines show.
  explicit BaseCatalog(const char* name) : className(name) {}

  /// Ends the first pass: a catalog builds its own indexes here.
  virtual void OnInit(const Catalogs& /*catalogs*/) {}
  /// Ends the second pass.
  virtual void OnInitDependencies(const Catalogs& /*catalogs*/) {}

  EntryList entries;

private:
  const char* className;
  CatalogIndex entriesById;
};

}  // namespace GameCatalog
