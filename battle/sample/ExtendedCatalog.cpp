/*
 * Extends the sample catalog in place. The new units and the card are added first, so that the
 * loops after them give those higher levels too. A second call on the same catalog would add
 * everything again.
 */
#include "battle/sample/ExtendedCatalog.h"

namespace GameBattle::Sample {

namespace {

constexpr int TOP_LEVEL = 3;

/// Appends the higher levels as copies of the first, with these stats a quarter higher for each level.
template <class Level>
void AddLevels(std::vector<Level>& levels, std::initializer_list<fint Level::*> stats) {
  for (int number = 1; number <= TOP_LEVEL; number++) {
    Level level = levels.front();
    level.level = number;
    // Each copy starts from the first level, so the rises do not compound: 900 health becomes
    // 1125, 1350 and 1575.
    for (const auto stat : stats) level.*stat = level.*stat * fint::CreateFromFraction(4 + number, 4);
    levels.push_back(level);
  }
}

}  // namespace

void ExtendCatalog(SampleCatalog& catalog) {
  UnitRecord& escort = catalog.units.emplace_back(catalog.GetUnit("CompanionShip"));
  escort.id = "EscortShip";
  escort.levels.front().health = fint::CreateFromInt(900);

  UnitRecord& flier = catalog.units.emplace_back(catalog.GetUnit("TrackUnit"));
  flier.id = "FlyingTrackUnit";
  flier.layer = UnitLayerType::Air;
  CardRecord& flierCard = catalog.cards.emplace_back();
  flierCard.id = flier.id;
  flierCard.cardTarget = CardTargetType::Track;
  flierCard.unit = &flier;

  for (UnitRecord& unit : catalog.units) {
    using Level = UnitLevelRecord;
    AddLevels(unit.levels, {&Level::health, &Level::attackDamage, &Level::mainShipsAttackDamage});
  }
  for (PowerUpRecord& powerUp : catalog.powerUps) {
    using Level = PowerUpLevelRecord;
    AddLevels(powerUp.levels, {&Level::duration, &Level::damage, &Level::mainShipsDamage, &Level::health});
  }
  for (CardRecord& card : catalog.cards) {
    AddLevels(card.levels, {});
    // Set again for every level, since the copies carry the first level's value: card level 2
    // brings units of level 3.
    for (CardLevelRecord& level : card.levels) level.unitsLevel = level.level + 1;
  }
}

}  // namespace GameBattle::Sample
