#pragma once

#include "model/catalogs/BaseCatalog.h"

namespace GameCatalog {

enum class CardClass { Ground = 0, Air = 1, Building = 2, Gadget = 3 };
constexpr auto EnumTable(CardClass) {
  return Solvane::EnumMembers<CardClass>({{"Ground", CardClass::Ground},
                                          {"Air", CardClass::Air},
                                          {"Building", CardClass::Building},
                                          {"Gadget", CardClass::Gadget}});
}

enum class CardArchetype {
  AreaDamage = 0,
  Building = 1,
  DirectDamage = 2,
  Tank = 3,
  Fighter = 4,
  Horde = 5,
  Marksman = 6
};
constexpr auto EnumTable(CardArchetype) {
  return Solvane::EnumMembers<CardArchetype>({{"AreaDamage", CardArchetype::AreaDamage},
                                              {"Building", CardArchetype::Building},
                                              {"DirectDamage", CardArchetype::DirectDamage},
                                              {"Tank", CardArchetype::Tank},
                                              {"Fighter", CardArchetype::Fighter},
                                              {"Horde", CardArchetype::Horde},
                                              {"Marksman", CardArchetype::Marksman}});
}

/// How the card with the same id is shown.
class CardViewDefinition final : public BaseCatalogEntry {
public:
  static void Describe(Class<CardViewDefinition>& c);

  /// The name of the card's picture.
  const std::string& GetIcon() const { return icon; }
  /// The name of the card's preview.
  const std::string& GetPreview() const { return preview; }
  CardClass GetCardClass() const { return cardClass; }
  CardArchetype GetCardArchetype() const { return cardArchetype; }
  /// The archetype that the card is strong against.
  CardArchetype GetCardAdvantage() const { return cardAdvantage; }
  /// The ids of the stats that the summary page shows.
  const std::vector<std::string>& GetSummaryStats() const { return summaryStats; }
  /// The ids of the stats that the information popup shows.
  const std::vector<std::string>& GetInfoStats() const { return infoStats; }
  /// The ids of the stats that the tooltip shows.
  const std::vector<std::string>& GetTooltipStats() const { return tooltipStats; }

  /// The text id of a power-up stat that is shown as a word, "Speed"; otherwise empty.
  std::string GetPowerUpStatView(const ICardDefinition& card, const ICardLevelDefinition& level,
                                 std::string_view property) const;

  void Validate(const Catalogs& catalogs) const override;

private:
  std::string icon;
  std::string preview;
  CardClass cardClass = CardClass::Ground;
  CardArchetype cardArchetype = CardArchetype::AreaDamage;
  CardArchetype cardAdvantage = CardArchetype::AreaDamage;
  std::vector<std::string> summaryStats;
  std::vector<std::string> infoStats;
  std::vector<std::string> tooltipStats;
};

class CardsViewCatalog final : public BaseCatalog<CardViewDefinition> {
public:
  CardsViewCatalog() : BaseCatalog("CardsViewCatalog") {}
};

}  // namespace GameCatalog
