#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// One level of the player, counted from 0.
class PlayerLevel final : public BaseCatalogEntry {
public:
  static void Describe(Class<PlayerLevel>& c);

  int GetLevel() const { return level; }
  /// The XP that a player of the level below must gather to reach this one.
  int GetXP() const { return xp; }

private:
  int level = 0;
  int xp = 0;
};

class PlayerLevelsCatalog final : public BaseCatalog<PlayerLevel> {
public:
  PlayerLevelsCatalog() : BaseCatalog("PlayerLevelsCatalog") {}

  /// The entry of this level, or null.
  std::shared_ptr<PlayerLevel> FindByLevel(int level) const { return FindOrEmpty(entriesByLevel, level); }
  /// The number of levels: the highest one plus one, 0 when there are none.
  int GetMaxLevel() const { return maxLevel; }

private:
  void OnInit(const Catalogs& catalogs) override;

  std::map<int, std::shared_ptr<PlayerLevel>> entriesByLevel;
  int maxLevel = 0;
};

}  // namespace GameCatalog
