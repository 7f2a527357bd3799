#pragma once

#include <deque>

#include "battle/rules/definitions/DeckConfiguration.h"
#include "battle/sample/SampleDefinitions.h"

namespace GameBattle::Sample {

/// Ships and cards that show every rule once. Tests, benchmarks and the headless battle share it.
///
/// Units: "Mothership" and "CompanionShip", which start on the map, and "Melee", "Ranged", "Flying",
/// "Healer", "Building", "Stationary" and "TrackUnit", each with a card of the same id. There is one power-up
/// of each kind, with a card named after it: "Damage", "Laser", "Shield" …
class SampleCatalog final : public ICardsCatalog, public IUnitsCatalog, public IBattleConstants {
public:
  SampleCatalog();
  SampleCatalog(const SampleCatalog&) = delete;
  SampleCatalog& operator=(const SampleCatalog&) = delete;

  /// Mutable access to a record; an unknown id or type throws a KeyNotFoundException.
  UnitRecord& GetUnit(const std::string& id);
  PowerUpRecord& GetPowerUp(PowerUpType type);

  const ICardDefinition* FindCardById(const std::string& id) const override;
  const IUnitDefinition* FindUnitById(const std::string& id) const override;

  int GetNumberOfCompanionTrackUnits() const override { return 2; }
  fint GetTrackWidth() const override { return fint::CreateFromFraction(3, 4); }
  int GetCompanionDistanceToMain() const override { return 325; }
  fint GetCardCastDelay() const override { return cardCastDelay; }

  /// A deck of the cards with these ids at their first level.
  DeckConfiguration MakeDeck(const std::vector<std::string>& cardIds) const;

  // Deques, because records point to one another and must not move.
  std::deque<PowerUpRecord> powerUps;
  std::deque<UnitRecord> units;
  std::deque<CardRecord> cards;
  fint cardCastDelay = fint::one;
};

}  // namespace GameBattle::Sample
