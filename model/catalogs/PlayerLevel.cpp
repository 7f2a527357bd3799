/*
 * Indexes the player levels by number and derives their count. A repeated level ends the
 * initialisation with an exception.
 */
#include "model/catalogs/PlayerLevel.h"

#include <limits>

namespace GameCatalog {

void PlayerLevel::Describe(Class<PlayerLevel>& c) {
  c.Name("GameCatalog.Model.PlayerLevel")
      .Extends<BaseCatalogEntry>()
      .Field<&PlayerLevel::level>("Level")
      .Field<&PlayerLevel::xp>("XP");
}

void PlayerLevelsCatalog::OnInit(const Catalogs&) {
  entriesByLevel.clear();
  maxLevel = 0;
  for (const auto& entry : entries) {
    if (!entriesByLevel.emplace(entry->GetLevel(), entry).second)
      throw DuplicateKeyException("player level " + std::to_string(entry->GetLevel()));
    // The inner limit keeps the plus one from overflowing at the largest int. Gaps count as
    // levels: 0, 1 and 4 give 5.
    maxLevel = std::max(maxLevel, std::min(entry->GetLevel(), std::numeric_limits<int>::max() - 1) + 1);
  }
}

}  // namespace GameCatalog
