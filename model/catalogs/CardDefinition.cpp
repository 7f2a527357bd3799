/*
 * Turns one JSON entry into a card and answers the lookups that go through the card catalog. An
 * entry arrives with plain ids for its unit and power-up. Validate checks what can be checked from
 * the units alone, and InitDependencies then swaps the ids for shared definitions and fetches the
 * card's list of levels. HasLevels, GetLevelDefinition and FindCardById rest on that list, so they
 * are of use only after the second pass of Catalogs::Init. Faults found here are logged and leave
 * the card in the catalog.
 */
#include "model/catalogs/CardDefinition.h"

#include "engine/scene/Log.h"
#include "foundation/simulation/FixedPointTypes.h"
#include "model/catalogs/Catalogs.h"
#include "model/views/ViewCatalogs.h"

namespace GameCatalog {

void CardDefinition::Describe(Class<CardDefinition>& c) {
  c.Name("GameCatalog.Model.CardDefinition")
      .Extends<BaseCatalogEntry>()
      .Extends<ICardDefinition>()
      .Field<&CardDefinition::energyCost>("EnergyCost")
      .Field<&CardDefinition::cardAction>("CardAction")
      .Field<&CardDefinition::cardRarity>("CardRarity")
      .Field<&CardDefinition::cardTarget>("CardTarget")
      .Field<&CardDefinition::cardTargetRadius>("CardTargetRadius")
      .Field<&CardDefinition::targetTeam>("TargetTeam")
      .Field<&CardDefinition::castTime>("CastTime")
      .Field<&CardDefinition::unitId>("UnitId")
      .Field<&CardDefinition::powerUpId>("PowerUpId")
      .Field<&CardDefinition::enabled>("Enabled")
      .Field<&CardDefinition::availableFromMapId>("AvailableFromMapId");
  // These three are worked out from the ids, so they stay out of the JSON.
  c.Property<&CardDefinition::GetUnitDefinition>("UnitDefinition").JsonIgnore();
  c.Property<&CardDefinition::GetPowerUpDefinition>("PowerUpDefinition").JsonIgnore();
  c.Property<&CardDefinition::GetView>("View").JsonIgnore();
}

// The view is looked up on every call. The fallback is a fresh empty object, so the result is not
// null even for a card without a view.
std::shared_ptr<CardViewDefinition> CardDefinition::GetView() const {
  if (auto view = ViewCatalogs::Instance().GetCards().FindById(GetId())) return view;
  GetLog().Warning("Missing CardViewDefinition for " + GetId());
  return std::make_shared<CardViewDefinition>();
}

void CardDefinition::Validate(const Catalogs& catalogs) const {
  BaseCatalogEntry::Validate(catalogs);
  // An empty unit id is no fault by itself. Only the card's action, checked below, decides which
  // of the two ids must be filled.
  if (!unitId.empty() && catalogs.GetUnits().FindById(unitId) == nullptr)
    LogValidationError("Invalid unit id: " + unitId);
  if (cardAction == CardActionType::SpawnUnit && unitId.empty())
    LogValidationError("Can't have an empty unit id in a SpawnUnit card");
  if (cardAction == CardActionType::UsePowerUp && powerUpId.empty())
    LogValidationError("Can't have an empty power up id in a UsePowerUp card");
}

void CardDefinition::InitDependencies(const Catalogs& catalogs) {
  if (!unitId.empty()) unitDefinition = catalogs.GetUnits().FindById(unitId);
  // PowerUps stands after Cards in the order of Catalogs::Init, so this id is checked here, in the
  // second pass, and not in Validate.
  if (!powerUpId.empty()) {
    powerUpDefinition = catalogs.GetPowerUps().FindById(powerUpId);
    if (powerUpDefinition == nullptr)
      LogValidationError("No PowerUpDefinition for PowerUpId " + powerUpId + " for card " + GetId());
  }
  // CardsLevels has completed its lists in the first pass, so this one already holds the added
  // levels.
  levelDefinitions = catalogs.GetCardsLevels().FindAllLevelsByCardId(GetId());
  if (levelDefinitions.empty())
    LogValidationError("Missing level definitions for card " + GetId());
  else if (enabled && !unitId.empty())
    CheckUnitLevels(catalogs);
}

// Needs a non-empty level list because of front(); InitDependencies calls it only in that case.
void CardDefinition::CheckUnitLevels(const Catalogs& catalogs) const {
  const std::int64_t unitLevels = std::ssize(catalogs.GetUnitsLevels().FindAllLevelsByUnitId(unitId));
  const int cardLevels = catalogs.GetCardsParametersLevels().GetMaxCardLevelByRarity(cardRarity);
  // The unit's levels must end exactly where the card's do. With 10 card levels that start at unit
  // level 2, the last one uses unit level 11, so the unit needs 12 levels: 12 - 2 = 10. The 64-bit
  // count keeps the subtraction from overflowing on an extreme unit level.
  if (unitLevels - levelDefinitions.front()->GetUnitsLevel() == cardLevels) return;
  LogValidationError("Unit " + unitId + " used by card " + GetId() + " requires " +
                     std::to_string(cardLevels) + " unit levels, but the unit has " +
                     std::to_string(unitLevels) + " levels");
}

CardsCatalog::EntryList CardsCatalog::FindByIds(const std::vector<std::string>& ids) const {
  EntryList cards;
  for (const std::string& id : ids) cards.push_back(FindById(id));
  return cards;
}

const CardDefinition* CardsCatalog::FindCardById(const std::string& id) const {
  const auto card = FindById(id);
  // A card without a unit or a power-up has null there, which must not count as lacking levels.
  const auto lacksLevels = [](const auto* definition) {
    return definition != nullptr && !definition->HasLevels();
  };
  if (card == nullptr || !card->HasLevels()) return nullptr;
  return lacksLevels(card->GetUnitDefinition()) || lacksLevels(card->GetPowerUpDefinition()) ? nullptr
                                                                                             : card.get();
}

}  // namespace GameCatalog
