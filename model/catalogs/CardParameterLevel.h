#pragma once

#include <array>

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// The price of upgrading a card of one rarity to one level from the level below.
class CardParameterLevel final : public BaseCatalogEntry {
public:
  static void Describe(Class<CardParameterLevel>& c);

  CardRarity GetCardRarity() const { return cardRarity; }
  /// The card level that the upgrade reaches, counted from 0.
  int GetLevel() const { return level; }
  int GetUpgradeCostCardParts() const { return upgradeCostCardParts; }
  int GetUpgradeCostGold() const { return upgradeCostGold; }
  int GetUpgradeRewardXP() const { return upgradeRewardXP; }

private:
  CardRarity cardRarity = CardRarity::Common;
  int level = 0;
  int upgradeCostCardParts = 0;
  int upgradeCostGold = 0;
  int upgradeRewardXP = 0;
};

class CardsParametersLevelsCatalog final : public BaseCatalog<CardParameterLevel> {
public:
  CardsParametersLevelsCatalog() : BaseCatalog("CardsParametersLevelsCatalog") {}

  /// The upgrade to this level, or null. A rarity outside the four known ones raises an ArgumentException.
  std::shared_ptr<CardParameterLevel> FindByRarityAndLevel(CardRarity rarity, int level) const;
  /// How many levels a card of this rarity has: the highest listed level plus one.
  int GetMaxCardLevelByRarity(CardRarity rarity) const;

private:
  void OnInit(const Catalogs& catalogs) override;

  std::array<std::map<int, std::shared_ptr<CardParameterLevel>>, static_cast<int>(CardRarity::COUNT)>
      entriesByRarityAndLevel;
};

}  // namespace GameCatalog
