/*
 * Names the fields of a card's view, checks that the view has its card, and turns a power-up's
 * speed into the id of a word. View and card are tied by equal ids alone.
 */
#include "model/views/CardViewDefinition.h"

#include "base/Strings.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/StatViewDefinition.h"

namespace GameCatalog {

void CardViewDefinition::Describe(Class<CardViewDefinition>& c) {
  c.Name("GameCatalog.Model.CardViewDefinition")
      .Extends<BaseCatalogEntry>()
      .Field<&CardViewDefinition::icon>("Icon")
      .Field<&CardViewDefinition::preview>("Preview")
      .Field<&CardViewDefinition::cardClass>("CardClass")
      .Field<&CardViewDefinition::cardArchetype>("CardArchetype")
      .Field<&CardViewDefinition::cardAdvantage>("CardAdvantage")
      .Field<&CardViewDefinition::summaryStats>("SummaryStats")
      .Field<&CardViewDefinition::infoStats>("InfoStats")
      .Field<&CardViewDefinition::tooltipStats>("TooltipStats");
}

// The level has no parameter name because the speed comes from the power-up's definition, whatever
// the level.
std::string CardViewDefinition::GetPowerUpStatView(const ICardDefinition& card, const ICardLevelDefinition&,
                                                   std::string_view property) const {
  const IPowerUpDefinition* powerUp = card.GetPowerUpDefinition();
  // The null test comes first because the speed is read through this pointer below. Case is
  // ignored, so "speed" works like "Speed"; other properties give an empty text.
  if (powerUp == nullptr || !EqualsIgnoreCase(property, "Speed")) return {};
  return StatViewDefinition::GetSpeedLocalizationId(powerUp->GetSpeed().ToFloat());
}

void CardViewDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // The card is looked up in the catalogs passed in, so its catalog must be filled before this
  // runs.
  if (catalogs.GetCards().FindById(GetId()) == nullptr)
    LogValidationError("No CardDefinition with id " + GetId() + " found in Cards catalog");
}

}  // namespace GameCatalog
