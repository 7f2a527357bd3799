/*
 * Computes the limits of what a chest can hold and finds the entry for a chest type on a map. The
 * getters for least and most amounts in the header go through Spread for gold and gems, and
 * through Sum for card counts. Both calculate in double and convert to int at the end.
 */
#include "model/catalogs/ChestChancesDefinition.h"

#include <limits>
#include <numeric>

namespace GameCatalog {

namespace {

// Converting a double outside the range of int is undefined, so the clamp must come before the
// cast. The cast drops the fraction: 75.75 becomes 75.
int TruncateChestAmount(double amount) {
  return static_cast<int>(
      std::clamp<double>(amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

}  // namespace

// The id serves as the chest type too. Tolerances and additional amounts stay 0, so the least and
// the most are equal.
ChestChancesDefinition::ChestChancesDefinition(const std::string& chestId, const FixedContents& contents)
    : BaseCatalogEntry(chestId),
      chestType(chestId),
      gold(contents.gold),
      gems(contents.gems),
      common(contents.common),
      rare(contents.rare),
      epic(contents.epic) {}

void ChestChancesDefinition::Describe(Class<ChestChancesDefinition>& c) {
  c.Name("GameCatalog.Model.ChestChancesDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&ChestChancesDefinition::chestType>("ChestType")
      .Field<&ChestChancesDefinition::mapNumber>("MapNumber")
      .Field<&ChestChancesDefinition::gold>("Gold")
      .Field<&ChestChancesDefinition::goldTolerance>("GoldTolerance")
      .Field<&ChestChancesDefinition::gems>("Gems")
      .Field<&ChestChancesDefinition::gemsTolerance>("GemsTolerance")
      .Field<&ChestChancesDefinition::common>("Common")
      .Field<&ChestChancesDefinition::commonMaxPartitions>("CommonMaxPartitions")
      .Field<&ChestChancesDefinition::rare>("Rare")
      .Field<&ChestChancesDefinition::rareMaxPartitions>("RareMaxPartitions")
      .Field<&ChestChancesDefinition::rareAdditionalAmount>("RareAdditionalAmount")
      .Field<&ChestChancesDefinition::rareAdditionalChances>("RareAdditionalChances")
      .Field<&ChestChancesDefinition::epic>("Epic")
      .Field<&ChestChancesDefinition::epicMaxPartitions>("EpicMaxPartitions")
      .Field<&ChestChancesDefinition::epicAdditionalAmount>("EpicAdditionalAmount")
      .Field<&ChestChancesDefinition::epicAdditionalChances>("EpicAdditionalChances");
}

int ChestChancesDefinition::Spread(int nominal, int tolerance, double share) {
  // For 101 gold with a tolerance of 50, the shares -0.5 and 0.5 give 101 * 0.75 = 75.75 and 101 *
  // 1.25 = 126.25, so 75 and 126. CHANCES_BASE is a double, which keeps the division from losing
  // the fraction.
  return TruncateChestAmount(nominal * (1 + tolerance / CHANCES_BASE * share));
}

int ChestChancesDefinition::Sum(std::initializer_list<int> amounts) {
  // The start value 0.0 makes the sum run in double; with a plain 0 it would run in int and could
  // overflow before the clamp.
  return TruncateChestAmount(std::accumulate(amounts.begin(), amounts.end(), 0.0));
}

std::shared_ptr<ChestChancesDefinition> ChestsChancesCatalog::FindChancesByChestTypeAndMapNumber(
    std::string_view chestType, int mapNumber) const {
  // Both type and map must match; there is no fallback to another map.
  for (const auto& chances : entries)
    if (chances->GetChestType() == chestType && chances->GetMapNumber() == mapNumber) return chances;
  return nullptr;
}

}  // namespace GameCatalog
