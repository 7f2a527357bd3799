#pragma once

#include <deque>

#include "battle/rules/DeckConfiguration.h"
#include "battle/rules/sample/SampleDefinitions.h"

namespace GameBattle::Sample {

/// Ships and cards that show every rule once: motherships, companions, melee, ranged, flying, healing,
/// building, stationary and track units, and one power-up of each kind. Tests, benchmarks and the headless
/// battle share it.
class SampleCatalog final : public ICardsCatalog, public IUnitsCatalog, public IBattleConstants {
public:
  SampleCatalog();
  SampleCatalog(const SampleCatalog&) = delete;
  SampleCatalog& operator=(const SampleCatalog&) = delete;

  const ICardDefinition* FindCardById(const std::string& id) const override;
  const IUnitDefinition* FindUnitById(const std::string& id) const override;

  int GetNumberOfCompanionTrackUnits() const override { return 2; }
  fint GetTrackWidth() const override { return fint::CreateFromFraction(3, 4); }
  int GetCompanionDistanceToMain() const override { return 325; }
  fint GetCardCastDelay() const override { return cardCastDelay; }

  /// A deck of the cards with these ids at their first level.
  DeckConfiguration MakeDeck(const std::vector<std::string>& cardIds) const;

  // Records refer to one another, so they never move.
  std::deque<PowerUpRecord> powerUps;
  std::deque<UnitRecord> units;
  std::deque<CardRecord> cards;
  fint cardCastDelay = fint::one;
};

}  // namespace GameBattle::Sample
