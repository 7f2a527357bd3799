#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

/// What one type of chest holds on one map. Partitions and additional chances are for the server to use.
class ChestChancesDefinition final : public BaseCatalogEntry {
public:
  static constexpr double CHANCES_BASE = 100.0;

  /// Contents that leave nothing to chance.
  struct FixedContents {
    int gold = 0, gems = 0, common = 0, rare = 0, epic = 0;
  };

  ChestChancesDefinition() = default;
  ChestChancesDefinition(const std::string& chestId, const FixedContents& contents);
  static void Describe(Class<ChestChancesDefinition>& c);

  const std::string& GetChestType() const { return chestType; }
  int GetMapNumber() const { return mapNumber; }
  int GetGold() const { return gold; }
  /// The spread of the gold in percent, half of it below the nominal amount and half above.
  int GetGoldTolerance() const { return goldTolerance; }
  int GetGems() const { return gems; }
  int GetGemsTolerance() const { return gemsTolerance; }
  int GetCommon() const { return common; }
  int GetCommonMaxPartitions() const { return commonMaxPartitions; }
  int GetRare() const { return rare; }
  int GetRareMaxPartitions() const { return rareMaxPartitions; }
  /// Rare cards that may come on top of the guaranteed ones.
  int GetRareAdditionalAmount() const { return rareAdditionalAmount; }
  int GetRareAdditionalChances() const { return rareAdditionalChances; }
  int GetEpic() const { return epic; }
  int GetEpicMaxPartitions() const { return epicMaxPartitions; }
  int GetEpicAdditionalAmount() const { return epicAdditionalAmount; }
  int GetEpicAdditionalChances() const { return epicAdditionalChances; }

  // The least and the most that the chest can hold.
  int GetMinGold() const { return Spread(gold, goldTolerance, -0.5); }
  int GetMaxGold() const { return Spread(gold, goldTolerance, 0.5); }
  int GetMinGems() const { return Spread(gems, gemsTolerance, -0.5); }
  int GetMaxGems() const { return Spread(gems, gemsTolerance, 0.5); }
  int GetMinCommon() const { return common; }
  int GetMaxCommon() const { return common; }
  int GetMinRare() const { return rare; }
  int GetMaxRare() const { return Sum({rare, rareAdditionalAmount}); }
  int GetMinEpic() const { return epic; }
  int GetMaxEpic() const { return Sum({epic, epicAdditionalAmount}); }
  int GetMinCards() const { return Sum({common, rare, epic}); }
  int GetMaxCards() const { return Sum({common, rare, rareAdditionalAmount, epic, epicAdditionalAmount}); }

private:
  // Both stop at the ends of the range of int.
  static int Spread(int nominal, int tolerance, double share);
  static int Sum(std::initializer_list<int> amounts);

  std::string chestType;
  int mapNumber = 0;
  int gold = 0;
  int goldTolerance = 0;
  int gems = 0;
  int gemsTolerance = 0;
  int common = 0;
  int commonMaxPartitions = 0;
  int rare = 0;
  int rareMaxPartitions = 0;
  int rareAdditionalAmount = 0;
  int rareAdditionalChances = 0;
  int epic = 0;
  int epicMaxPartitions = 0;
  int epicAdditionalAmount = 0;
  int epicAdditionalChances = 0;
};

class ChestsChancesCatalog final : public BaseCatalog<ChestChancesDefinition> {
public:
  ChestsChancesCatalog() : BaseCatalog("ChestsChancesCatalog") {}

  /// The first entry for this type of chest on this map, or null.
  std::shared_ptr<ChestChancesDefinition> FindChancesByChestTypeAndMapNumber(std::string_view chestType,
                                                                             int mapNumber) const;
};

}  // namespace GameCatalog
