/*
 * Indexes the upgrade prices by rarity and then by level, and derives from that index how many
 * levels a rarity has. OnInit rebuilds the index and throws on an unknown rarity, a level that is
 * too high or a repeated one. CardsLevelsCatalog and the unit check in CardDefinition rely on the
 * count.
 */
#include "model/catalogs/CardParameterLevel.h"

namespace GameCatalog {

void CardParameterLevel::Describe(Class<CardParameterLevel>& c) {
  c.Name("GameCatalog.Model.CardParameterLevel")
      .Extends<BaseCatalogEntry>()
      .Field<&CardParameterLevel::cardRarity>("CardRarity")
      .Field<&CardParameterLevel::level>("Level")
      .Field<&CardParameterLevel::upgradeCostCardParts>("UpgradeCostCardParts")
      .Field<&CardParameterLevel::upgradeCostGold>("UpgradeCostGold")
      .Field<&CardParameterLevel::upgradeRewardXP>("UpgradeRewardXP");
}

namespace {

/// Every card's level list is completed up to the highest level, so a damaged one would exhaust the memory.
constexpr int HIGHEST_CARD_LEVEL = 999;

// The result indexes an array with COUNT slots, so a value outside must throw before the cast.
std::size_t RarityIndex(CardRarity rarity) {
  if (rarity < CardRarity::Common || rarity >= CardRarity::COUNT)
    throw ArgumentException("Unknown card rarity " + EnumText(rarity));
  return static_cast<std::size_t>(rarity);
}

}  // namespace

std::shared_ptr<CardParameterLevel> CardsParametersLevelsCatalog::FindByRarityAndLevel(CardRarity rarity,
                                                                                       int level) const {
  return FindOrEmpty(entriesByRarityAndLevel[RarityIndex(rarity)], level);
}

int CardsParametersLevelsCatalog::GetMaxCardLevelByRarity(CardRarity rarity) const {
  const auto& levels = entriesByRarityAndLevel[RarityIndex(rarity)];
  // The map is sorted, so its last key is the highest level. Gaps do not matter: levels 0, 1 and 5
  // give 6. If all keys are negative the result is 0.
  return levels.empty() ? 0 : std::max(0, levels.rbegin()->first + 1);
}

void CardsParametersLevelsCatalog::OnInit(const Catalogs&) {
  // Without this a second Init would meet its own earlier entries as duplicates.
  entriesByRarityAndLevel = {};
  for (const auto& entry : entries) {
    const std::string level =
        EnumText(entry->GetCardRarity()) + " card level " + std::to_string(entry->GetLevel());
    // Level 999 still passes, which gives at most 1000 levels.
    if (entry->GetLevel() > HIGHEST_CARD_LEVEL) throw ArgumentException(level + " is too high");
    if (!entriesByRarityAndLevel[RarityIndex(entry->GetCardRarity())]
             .emplace(entry->GetLevel(), entry)
             .second)
      throw DuplicateKeyException(level);
  }
}

}  // namespace GameCatalog
