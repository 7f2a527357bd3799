/*
 * Turns three constant tables into linked unit, power-up and card records and serves them by id or
 * type. The constructor adds the units, then the cards that point to them, then each power-up with
 * its card, and last sets the links and special values that have no table column. Records refer to
 * one another by raw pointers into the deques, which stay valid while records are only added at
 * the end. Lookups are linear scans that return the first match, which matters because two
 * power-ups end up with the type Freeze.
 */
#include "battle/sample/SampleCatalog.h"

#include <algorithm>

#include "base/Exceptions.h"

namespace GameBattle::Sample {

namespace {

// Numbers of the tables are hundredths, health and damage whole hit points.
constexpr fint Hundredths(int number) { return fint::CreateFromBase100(number); }
constexpr fint Whole(int number) { return fint::CreateFromInt(number); }

struct UnitRow {
  const char* id;
  UnitType type;
  UnitLayerType layer;
  AttackType attack;
  // MakeUnit scales these: a size of 25 becomes 0.25 and a lifetime of 4000 becomes 40, while a
  // health of 450 stays 450.
  int size, health, damage, attackDelay, attackRange, viewRange, moveSpeed, lifetime;
};

using Type = UnitType;
using Layer = UnitLayerType;
using Attack = AttackType;
using Target = CardTargetType;

// clang-format off
constexpr UnitRow UNITS[] = {
  // id             type                 layer          attack       size health dmg delay range view speed life
  {"Mothership",    Type::Mothership,    Layer::Ground, Attack::Ranged, 60, 3000, 90, 150, 200, 300,  45,    0},
  {"CompanionShip", Type::CompanionShip, Layer::Ground, Attack::Ranged, 35, 1200, 60, 100, 200, 300,  45,    0},
  {"Melee",         Type::Default,       Layer::Ground, Attack::Melee,  25,  450, 70, 100,  25, 250, 120,    0},
  {"Ranged",        Type::Default,       Layer::Ground, Attack::Ranged, 20,  200, 50, 120, 200, 300, 100,    0},
  {"Flying",        Type::Default,       Layer::Air,    Attack::Ranged, 15,  120, 40,  80, 100, 250, 180,    0},
  {"Healer",        Type::Default,       Layer::Ground, Attack::Ranged, 20,  250, 15, 100, 150, 300, 100,    0},
  {"Building",      Type::Building,      Layer::Ground, Attack::Ranged, 40,  800, 60, 150, 250, 300,   0, 4000},
  {"Stationary",    Type::Stationary,    Layer::Ground, Attack::None,   25,  100,  0, 100,   0,   0,   0, 1000},
  {"TrackUnit",     Type::Default,       Layer::Ground, Attack::Melee,  30,  600, 90, 120,  60, 200,  90,    0},
};

struct UnitCardRow {
  // Serves as the card's id and as the key for the unit, so it must name a row of UNITS, or the
  // constructor throws.
  const char* unitId;
  Target target;
  int unitsAmount, energyCost;
};

constexpr UnitCardRow UNIT_CARDS[] = {
  {"Melee",      Target::NearMothership,           2, 4},
  {"Ranged",     Target::NearMothership,           3, 4},
  {"Flying",     Target::NearMothership,           3, 3},
  {"Healer",     Target::NearMothership,           1, 3},
  {"Building",   Target::NearMothershipNotOnTrack, 1, 5},
  {"Stationary", Target::NearMothership,           1, 2},
  {"TrackUnit",  Target::Track,                    1, 4},
};

struct PowerUpRow {
  PowerUpType type;
  TargetTeamType team;
  Target cardTarget;
  // Ships have a damage column of their own here, whereas for units MakeUnit derives it from
  // damage. The amount is a plain count and is not scaled.
  int radius, duration, damage, mainShipsDamage, attackDelay, amount, energyCost;
};

constexpr TargetTeamType OWN = TargetTeamType::SameTeam;
constexpr TargetTeamType OPPONENT = TargetTeamType::OpponentTeam;

// Keep one row per type: GetPowerUp finds only the first of a type, and the type's name becomes
// the card's id.
constexpr PowerUpRow POWER_UPS[] = {
  // type                                team      card            radius time damage ships delay n energy
  {PowerUpType::Damage,                  OPPONENT, Target::Anywhere, 150, 300,  60, 30,  50, 0, 4},
  {PowerUpType::SpeedModifier,           OWN,      Target::None,     250, 600,   0,  0,   0, 0, 2},
  {PowerUpType::SpawnUnit,               OWN,      Target::Anywhere,   0,   0,   0,  0,   0, 3, 5},
  {PowerUpType::SpawnMovableTrackObject, OWN,      Target::Track,      0,   0, 250, 150,  0, 0, 3},
  {PowerUpType::PowerUpProjectile,       OPPONENT, Target::Anywhere,   0,   0,   0,  0,   0, 0, 4},
  {PowerUpType::NestedPowerUps,          OPPONENT, Target::Anywhere,   0, 400,   0,  0,  50, 0, 6},
  {PowerUpType::Freeze,                  OPPONENT, Target::Anywhere, 200, 300,   0,  0,   0, 0, 3},
  {PowerUpType::Laser,                   OPPONENT, Target::Anywhere,   0, 250, 120, 80,   0, 0, 5},
  {PowerUpType::Boomerang,               OPPONENT, Target::Anywhere,  50,   0, 120, 60,   0, 0, 4},
  {PowerUpType::FallingChasers,          OPPONENT, Target::Anywhere, 250, 400, 150, 90,  40, 5, 5},
  {PowerUpType::Shield,                  OWN,      Target::MainUnit,   0, 800,   0,  0,   0, 0, 3},
};
// clang-format on

UnitRecord MakeUnit(const UnitRow& row) {
  // Starts from the record's defaults, so whatever has no column, such as the projectile speed of
  // 5, keeps its initial value.
  UnitRecord unit;
  unit.id = row.id;
  unit.unitType = row.type;
  unit.layer = row.layer;
  unit.attackType = row.attack;
  unit.size = Hundredths(row.size);
  // A new record already has one level, so front() is valid. It must be a reference, since values
  // written to a copy would be lost.
  UnitLevelRecord& level = unit.levels.front();
  level.health = Whole(row.health);
  level.attackDamage = Whole(row.damage);
  // The integer division comes before the conversion and rounds down: the Healer's 15 gives 7, not
  // 7.5, and Melee's 70 gives 35.
  level.mainShipsAttackDamage = Whole(row.damage / 2);
  level.attackDelay = Hundredths(row.attackDelay);
  level.attackRange = Hundredths(row.attackRange);
  level.viewRange = Hundredths(row.viewRange);
  level.moveSpeed = Hundredths(row.moveSpeed);
  level.lifetime = Hundredths(row.lifetime);
  return unit;
}

PowerUpRecord MakePowerUp(const PowerUpRow& row) {
  PowerUpRecord powerUp;
  powerUp.powerUpType = row.type;
  powerUp.radius = Hundredths(row.radius);
  powerUp.attackDelay = Hundredths(row.attackDelay);
  powerUp.amount = row.amount;
  // These values have no column. Each row gets the same ones whatever its type, as it does the
  // health of 400 below.
  powerUp.width = Hundredths(30);
  powerUp.boost = Whole(50);
  powerUp.speed = Whole(4);
  powerUp.trackObjectId = "Comet";
  powerUp.unitId = "Melee";
  PowerUpLevelRecord& level = powerUp.levels.front();
  level.duration = Hundredths(row.duration);
  level.damage = Whole(row.damage);
  level.mainShipsDamage = Whole(row.mainShipsDamage);
  level.health = Whole(400);
  return powerUp;
}

}  // namespace

SampleCatalog::SampleCatalog() {
  // Units have to come first, because the next loop takes their addresses through GetUnit, which
  // throws for an id not yet added.
  for (const UnitRow& row : UNITS) units.push_back(MakeUnit(row));
  for (const UnitCardRow& row : UNIT_CARDS) {
    CardRecord& card = cards.emplace_back();
    card.id = row.unitId;
    card.energyCost = row.energyCost;
    card.cardTarget = row.target;
    // Points at the record itself, so later changes to the unit, such as those at the end of this
    // constructor, show through the card too.
    card.unit = &GetUnit(row.unitId);
    card.levels.front().unitsAmount = row.unitsAmount;
  }
  for (const PowerUpRow& row : POWER_UPS) {
    powerUps.push_back(MakePowerUp(row));
    CardRecord& card = cards.emplace_back();
    card.id = Solvane::EnumText(row.type);
    card.energyCost = row.energyCost;
    card.cardAction = CardActionType::UsePowerUp;
    card.cardTarget = row.cardTarget;
    card.targetTeam = row.team;
    // The record just added. Adding more at the end of a deque does not move it, so the address
    // holds through later rounds.
    card.powerUp = &powerUps.back();
  }

  const PowerUpRecord& damage = GetPowerUp(PowerUpType::Damage);
  const PowerUpRecord& freeze = GetPowerUp(PowerUpType::Freeze);
  // The nested entries share the very records that the Damage and Freeze cards use, so changing
  // one of those changes it here as well.
  GetPowerUp(PowerUpType::PowerUpProjectile).nestedPowerUps = {&damage};
  GetPowerUp(PowerUpType::NestedPowerUps).nestedPowerUps = {&freeze, &damage};

  // A copy, so the original keeps its duration of 3. It is added after the table's rows, so
  // GetPowerUp(Freeze) still returns the original, and it gets no card.
  PowerUpRecord& shortFreeze = powerUps.emplace_back(freeze);  // ends before the next shot
  shortFreeze.levels.front().duration = fint::half;

  UnitRecord& healer = GetUnit("Healer");
  healer.targetTeam = TargetTeamType::SameTeam;
  healer.attackDamageType = DamageType::Heal;
  // Replaces the whole default list of targets, leaving the Healer only the two kinds of ship.
  healer.attackTargets = {UnitType::Mothership,
                          UnitType::CompanionShip};  // its own kind would include itself
  GetUnit("Melee").levels.front().attackSplashDamageRadius = fint::half;
  GetUnit("Flying").deathPowerUp = &damage;
  // The Building's attack delay is 1.5 and this freeze lasts 0.5, which leaves a gap of 1 between
  // them.
  GetUnit("Building").attackPowerUp = &shortFreeze;
  GetUnit("Stationary").spawnPowerUp = &freeze;
  GetUnit("TrackUnit").attackBehavior = AttackBehavior::AttackEmptySpace;
}

UnitRecord& SampleCatalog::GetUnit(const std::string& id) {
  for (UnitRecord& unit : units)
    if (unit.id == id) return unit;
  throw Solvane::KeyNotFoundException(id);
}

PowerUpRecord& SampleCatalog::GetPowerUp(PowerUpType type) {
  for (PowerUpRecord& powerUp : powerUps)
    if (powerUp.powerUpType == type) return powerUp;
  throw Solvane::KeyNotFoundException(Solvane::EnumText(type));
}

// Unlike GetUnit, an unknown id is no error here: the result is null and the caller has to test
// for it.
const ICardDefinition* SampleCatalog::FindCardById(const std::string& id) const {
  const auto found =
      std::find_if(cards.begin(), cards.end(), [&](const CardRecord& card) { return card.id == id; });
  return found == cards.end() ? nullptr : &*found;
}

const IUnitDefinition* SampleCatalog::FindUnitById(const std::string& id) const {
  const auto found =
      std::find_if(units.begin(), units.end(), [&](const UnitRecord& unit) { return unit.id == id; });
  return found == units.end() ? nullptr : &*found;
}

// Keeps the order of the ids and any duplicates, and an empty list gives an empty deck. The
// entries are built from pointers into this catalog, so keep the catalog alive while the deck is
// in use.
DeckConfiguration SampleCatalog::MakeDeck(const std::vector<std::string>& cardIds) const {
  DeckConfiguration deck;
  for (const std::string& id : cardIds) {
    const ICardDefinition* card = FindCardById(id);
    // Turns the null into an exception before the next line would call a method on it.
    if (card == nullptr) throw Solvane::KeyNotFoundException(id);
    deck.selectedCards.push_back({card, card->GetLevelDefinition(0)});
  }
  return deck;
}

}  // namespace GameBattle::Sample
