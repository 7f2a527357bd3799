/*
 * Implements the battle's definition interfaces with plain, changeable fields that the getters
 * read at the time of the call, so an edit to a record shows through the interface at once. Units,
 * cards and power-ups each hold a vector of level records, which starts with one default element
 * and is read through LevelAt. Links between records are raw pointers without ownership, so
 * whoever builds the records must keep the targets alive and in place. References and level
 * pointers that the getters return lead into the record itself.
 */
#pragma once

// Definitions as plain records: whoever needs a unit, a card or a power-up in code fills in the fields that
// matter. A level that a record does not have gives the nearest one.

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "simulation/world/CollisionMaskType.h"

namespace GameBattle::Sample {

// Goes by position in the vector, not by the level number stored in the record. With three levels,
// -1 gives the first and 7 gives the third.
template <class Level>
const Level* LevelAt(const std::vector<Level>& levels, int level) {
  // With no levels the upper bound below would be -1, less than the lower bound 0, which
  // std::clamp does not permit.
  if (levels.empty()) return nullptr;
  // The size becomes an int before 1 is subtracted, so the bounds and the level are all signed.
  // The returned pointer is into the vector and may dangle once levels are added or removed.
  return &levels[static_cast<std::size_t>(std::clamp(level, 0, static_cast<int>(levels.size()) - 1))];
}

struct PowerUpLevelRecord final : IPowerUpLevelDefinition {
  // Only reported, never used for the lookup. A second level has to be given its number by hand,
  // or it also reports 0.
  int level = 0;
  fint duration, damage, mainShipsDamage, health;

  int GetLevel() const override { return level; }
  fint GetDuration() const override { return duration; }
  fint GetDamage() const override { return damage; }
  fint GetMainShipsDamage() const override { return mainShipsDamage; }
  fint GetHealth() const override { return health; }
};

struct PowerUpRecord final : IPowerUpDefinition {
  PowerUpType powerUpType = PowerUpType::None;
  bool onlyOnce = false;
  fint width, radius, boost, speed, attackDelay;
  std::string trackObjectId, unitId, projectileId;
  int amount = 0;
  // Not owned, so the targets must outlive this record. Copying the record copies these pointers
  // but gives the copy levels of its own, which is why the catalog can shorten one freeze without
  // touching the other.
  std::vector<const IPowerUpDefinition*> nestedPowerUps;
  // The 1 is a count: a new record has one default level, so code may write to levels.front()
  // without adding one.
  std::vector<PowerUpLevelRecord> levels = std::vector<PowerUpLevelRecord>(1);

  PowerUpType GetPowerUpType() const override { return powerUpType; }
  bool OnlyOnce() const override { return onlyOnce; }
  fint GetWidth() const override { return width; }
  fint GetRadius() const override { return radius; }
  fint GetBoost() const override { return boost; }
  fint GetSpeed() const override { return speed; }
  fint GetAttackDelay() const override { return attackDelay; }
  const std::string& GetTrackObjectId() const override { return trackObjectId; }
  const std::string& GetUnitId() const override { return unitId; }
  const std::string& GetProjectileId() const override { return projectileId; }
  int GetAmount() const override { return amount; }
  const std::vector<const IPowerUpDefinition*>& GetNestedPowerUps() const override { return nestedPowerUps; }
  const IPowerUpLevelDefinition* GetLevelDefinition(int level) const override {
    return LevelAt(levels, level);
  }
};

struct UnitLevelRecord final : IUnitLevelDefinition {
  int level = 0;
  // The defaults here describe a working unit, so a record built by hand needs only the fields it
  // cares about. The catalog's MakeUnit overwrites them except for the level number, the splash
  // radius and the projectile speed.
  fint health = fint::hundred;
  fint moveSpeed = fint::one;
  fint attackSplashDamageRadius;
  fint attackDamage = fint::CreateFromInt(10);
  fint mainShipsAttackDamage = fint::CreateFromInt(10);
  fint attackDelay = fint::one;
  fint attackRange = fint::one;
  fint viewRange = fint::three;
  fint lifetime;
  fint projectileSpeed = fint::CreateFromInt(5);

  int GetLevel() const override { return level; }
  fint GetHealth() const override { return health; }
  fint GetMoveSpeed() const override { return moveSpeed; }
  fint GetAttackSplashDamageRadius() const override { return attackSplashDamageRadius; }
  fint GetAttackDamage() const override { return attackDamage; }
  fint GetMainShipsAttackDamage() const override { return mainShipsAttackDamage; }
  fint GetAttackDelay() const override { return attackDelay; }
  fint GetAttackRange() const override { return attackRange; }
  fint GetViewRange() const override { return viewRange; }
  fint GetLifetime() const override { return lifetime; }
  fint GetProjectileSpeed() const override { return projectileSpeed; }
};

struct UnitRecord final : IUnitDefinition {
  std::string id;
  UnitType unitType = UnitType::Default;
  TargetTeamType targetTeam = TargetTeamType::OpponentTeam;
  UnitLayerType layer = UnitLayerType::Ground;
  // Both layers by default, whatever layer the unit itself is on. A unit that should reach only
  // one needs this list replaced.
  std::vector<UnitLayerType> attackLayerTargets{UnitLayerType::Ground, UnitLayerType::Air};
  fint size = fint::quarter;
  fint attackAnimationDuration = fint::half;
  AttackType attackType = AttackType::Melee;
  AttackBehavior attackBehavior = AttackBehavior::Default;
  // Names the types that may be attacked. Assigning a new list replaces these five rather than
  // adding to them, as the catalog does for its Healer.
  std::vector<UnitType> attackTargets{UnitType::Default, UnitType::Mothership, UnitType::CompanionShip,
                                      UnitType::Stationary, UnitType::Building};
  DamageType attackDamageType = DamageType::Default;
  // Null means that there is no such power-up. The three links are independent and may point to a
  // record that cards or other units also use.
  const IPowerUpDefinition* spawnPowerUp = nullptr;
  const IPowerUpDefinition* attackPowerUp = nullptr;
  const IPowerUpDefinition* deathPowerUp = nullptr;
  std::vector<UnitLevelRecord> levels = std::vector<UnitLevelRecord>(1);

  const std::string& GetId() const override { return id; }
  UnitType GetUnitType() const override { return unitType; }
  TargetTeamType GetTargetTeam() const override { return targetTeam; }
  UnitLayerType GetLayer() const override { return layer; }
  const std::vector<UnitLayerType>& GetAttackLayerTargets() const override { return attackLayerTargets; }
  fint GetSize() const override { return size; }
  fint GetAttackAnimationDuration() const override { return attackAnimationDuration; }
  AttackType GetAttackType() const override { return attackType; }
  AttackBehavior GetAttackBehavior() const override { return attackBehavior; }
  const std::vector<UnitType>& GetAttackTargets() const override { return attackTargets; }
  DamageType GetAttackDamageType() const override { return attackDamageType; }
  const IPowerUpDefinition* GetSpawnPowerUpDefinition() const override { return spawnPowerUp; }
  const IPowerUpDefinition* GetAttackPowerUpDefinition() const override { return attackPowerUp; }
  const IPowerUpDefinition* GetDeathPowerUpDefinition() const override { return deathPowerUp; }
  int GetMovementCollisionMask() const override {
    // Derived at each call from the unit's own layer, so it follows a change of layer. The layers
    // it can attack play no part, and whatever is not Air counts as Ground.
    return Mask(layer == UnitLayerType::Air ? CollisionMaskType::Air : CollisionMaskType::Ground);
  }
  const IUnitLevelDefinition* GetLevelDefinition(int level) const override { return LevelAt(levels, level); }
};

struct CardLevelRecord final : ICardLevelDefinition {
  int level = 0;
  int unitsAmount = 1;
  // Separate from the card's own level: raising one does not raise the other.
  int unitsLevel = 0;

  int GetLevel() const override { return level; }
  int GetUnitsAmount() const override { return unitsAmount; }
  int GetUnitsLevel() const override { return unitsLevel; }
};

struct CardRecord final : ICardDefinition {
  std::string id;
  int energyCost = 3;
  // The defaults suit a card that spawns units. A power-up card has to change the action and set
  // powerUp, as the catalog's constructor does.
  CardActionType cardAction = CardActionType::SpawnUnit;
  CardTargetType cardTarget = CardTargetType::NearMothership;
  fint cardTargetRadius = fint::three;
  TargetTeamType targetTeam = TargetTeamType::SameTeam;
  fint castTime = fint::one;
  // The catalog sets either this or powerUp on a card and leaves the other null, so readers must
  // check before they follow one.
  const IUnitDefinition* unit = nullptr;
  const IPowerUpDefinition* powerUp = nullptr;
  std::vector<CardLevelRecord> levels = std::vector<CardLevelRecord>(1);

  const std::string& GetId() const override { return id; }
  int GetEnergyCost() const override { return energyCost; }
  CardActionType GetCardAction() const override { return cardAction; }
  CardRarity GetCardRarity() const override { return CardRarity::Common; }
  CardTargetType GetCardTarget() const override { return cardTarget; }
  fint GetCardTargetRadius() const override { return cardTargetRadius; }
  TargetTeamType GetTargetTeam() const override { return targetTeam; }
  fint GetCastTime() const override { return castTime; }
  const IUnitDefinition* GetUnitDefinition() const override { return unit; }
  // Like the rarity and the map id, a fixed answer without a field, so a record cannot describe a
  // disabled card.
  bool Enabled() const override { return true; }
  int GetAvailableFromMapId() const override { return 0; }
  const IPowerUpDefinition* GetPowerUpDefinition() const override { return powerUp; }
  const ICardLevelDefinition* GetLevelDefinition(int level) const override { return LevelAt(levels, level); }
};

}  // namespace GameBattle::Sample
