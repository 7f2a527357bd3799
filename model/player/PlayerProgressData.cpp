/*
 * Turns gathered XP into levels, using the catalog's cost for each next level.
 */
#include "model/player/PlayerProgressData.h"

#include "engine/scene/Log.h"
#include "model/catalogs/Catalogs.h"

namespace GamePlayer {

void PlayerProgressData::Describe(GantryEngine::Class<PlayerProgressData>& c) {
  c.Name("GamePlayer.Model.Progress.PlayerProgressData")
      .JsonFields()
      .Field<&PlayerProgressData::level>("level")
      .Field<&PlayerProgressData::xp>("xp");
}

void PlayerProgressData::AddXp(int amount, const GameCatalog::PlayerLevelsCatalog& playerLevels) {
  if (amount < 0) return GantryEngine::GetLog().Error("amount < 0");
  // For example, with 50 XP at level 0, costs of 100 and 300 and 200 XP added, 250 pays for level
  // 1 and 150 stays, too little for level 2.
  std::int64_t gathered = std::int64_t{xp} + amount;
  // The catalog check must come first, since the required XP is 0 when no level follows and the
  // comparison alone would never stop the loop.
  while (HasNextLevel(playerLevels) && gathered >= GetNextLevelRequiredXp(playerLevels)) {
    gathered -= GetNextLevelRequiredXp(playerLevels);
    ++level;
  }
  xp = HasNextLevel(playerLevels) ? ClampToInt(gathered) : 0;
}

bool PlayerProgressData::HasNextLevel(const GameCatalog::PlayerLevelsCatalog& playerLevels) const {
  // The first test keeps level + 1 from overflowing.
  return level < MAX_AMOUNT && playerLevels.FindByLevel(level + 1) != nullptr;
}

int PlayerProgressData::GetNextLevelRequiredXp(const GameCatalog::PlayerLevelsCatalog& playerLevels) const {
  return HasNextLevel(playerLevels) ? playerLevels.FindByLevel(level + 1)->GetXP() : 0;
}

}  // namespace GamePlayer
