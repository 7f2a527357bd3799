#pragma once

// Base of every definition in the game and view catalogs. Definitions are read from JSON, validated, linked
// once and read-only from then on. A link owns its target, so whoever holds a definition also keeps all that
// it leads to; only the links back from a level to its owner are weak.

#include <memory>
#include <string>
#include <vector>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "foundation/Engine.h"

namespace GameCatalog {

using namespace GameBattle;
using namespace Solvane;

class Catalogs;

class BaseCatalogEntry : public std::enable_shared_from_this<BaseCatalogEntry> {
public:
  BaseCatalogEntry() = default;
  explicit BaseCatalogEntry(std::string entryId) : id(std::make_shared<std::string>(std::move(entryId))) {}
  virtual ~BaseCatalogEntry() = default;
  static void Describe(Class<BaseCatalogEntry>& c);

  /// The id, unique within the entry's catalog; empty when the document has none.
  virtual const std::string& GetId() const;
  /// Whether the document gave an id at all, even an empty one.
  bool HasId() const { return id != nullptr; }

  /// Logs what is wrong with the entry. Only catalogs earlier in the initialisation order are indexed yet.
  virtual void Validate(const Catalogs& catalogs) const;
  /// Resolves the entry's links, replacing earlier ones. All catalogs are indexed by now.
  virtual void InitDependencies(const Catalogs& /*catalogs*/) {}

protected:
  /// The most that one cast may spawn; a damaged amount would freeze the battle or exhaust the memory.
  static constexpr int MAX_SPAWN_AMOUNT = 100;

  /// A size in metres, or a speed in metres per second, within what a battle can compute; a huge one would
  /// freeze it.
  static constexpr fint LimitMetres(fint value) { return FMath::Clamp(value, -MAX_METRES, MAX_METRES); }
  /// Logs an error when the value is beyond the limit.
  void CheckMetres(fint value, const char* name) const;

  /// Logs an error that names the entry's class and id; the entry stays in its catalog.
  void LogValidationError(const std::string& error) const;

  /// The level at this position, or with a warning the nearest one; throws when there is none at all.
  template <class Level>
  const Level* PickLevel(const std::vector<std::shared_ptr<Level>>& levels, int level,
                         const char* kind) const {
    return levels[ClampLevel(level, levels.size(), kind)].get();
  }

private:
  static constexpr fint MAX_METRES = fint::CreateFromInt(64);  // several times the length of a map

  std::size_t ClampLevel(int level, std::size_t count, const char* kind) const;

  std::shared_ptr<std::string> id;
};

}  // namespace GameCatalog
