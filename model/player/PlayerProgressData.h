#pragma once

#include "model/player/Records.h"

namespace GamePlayer {

/// The player's level, counted from 0, and the XP gathered towards the next one.
class PlayerProgressData {
public:
  static void Describe(GantryEngine::Class<PlayerProgressData>& c);

  int GetLevel() const { return level; }
  int GetXp() const { return xp; }

  /// Adds XP and gains as many levels as it pays for. At the last level XP is 0.
  void AddXp(int amount, const GameCatalog::PlayerLevelsCatalog& playerLevels);
  /// Whether the catalog lists the level above.
  bool HasNextLevel(const GameCatalog::PlayerLevelsCatalog& playerLevels) const;
  /// The XP that the next level takes; 0 when there is none.
  int GetNextLevelRequiredXp(const GameCatalog::PlayerLevelsCatalog& playerLevels) const;

  void CheatSetXp(int value) { xp = value; }
  void CheatSetLevel(int value) { level = value; }

  std::string ToString() const { return BracketText(this); }
  bool operator==(const PlayerProgressData&) const = default;

private:
  int level = 0;
  int xp = 0;
};

}  // namespace GamePlayer
