#pragma once

// Cards, units, power-ups and game constants as the rules read them; the catalogs implement these interfaces.
// Lengths are metres, times seconds, damage and health hit points. Values stay the same for a whole battle,
// and whoever starts one keeps them alive as long as its simulation.

#include <string>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

class IPowerUpLevelDefinition {
public:
  virtual ~IPowerUpLevelDefinition() = default;
  virtual int GetLevel() const = 0;
  /// How long the power-up stays active; 0 for an instant one.
  virtual fint GetDuration() const = 0;
  virtual fint GetDamage() const = 0;
  virtual fint GetMainShipsDamage() const = 0;
  /// The health of a shield.
  virtual fint GetHealth() const = 0;
};

class IPowerUpDefinition {
public:
  virtual ~IPowerUpDefinition() = default;
  virtual PowerUpType GetPowerUpType() const = 0;
  /// Whether an area effect picks its targets once, at its start, rather than at every update.
  virtual bool OnlyOnce() const = 0;
  virtual fint GetWidth() const = 0;
  virtual fint GetRadius() const = 0;
  /// Percent added to the move speed and taken from the attack delay.
  virtual fint GetBoost() const = 0;
  virtual fint GetSpeed() const = 0;
  /// Seconds between repeated hits, or before nested power-ups.
  virtual fint GetAttackDelay() const = 0;
  virtual const std::string& GetTrackObjectId() const = 0;
  virtual const std::string& GetUnitId() const = 0;
  virtual const std::string& GetProjectileId() const = 0;
  virtual int GetAmount() const = 0;
  /// The power-ups that this one uses; entries may be null.
  virtual const std::vector<const IPowerUpDefinition*>& GetNestedPowerUps() const = 0;
  virtual const IPowerUpLevelDefinition* GetLevelDefinition(int level) const = 0;
};

class IUnitLevelDefinition {
public:
  virtual ~IUnitLevelDefinition() = default;
  virtual int GetLevel() const = 0;
  virtual fint GetHealth() const = 0;
  virtual fint GetMoveSpeed() const = 0;
  virtual fint GetAttackSplashDamageRadius() const = 0;
  virtual fint GetAttackDamage() const = 0;
  /// Attack damage against motherships and companion ships.
  virtual fint GetMainShipsAttackDamage() const = 0;
  virtual fint GetAttackDelay() const = 0;
  virtual fint GetAttackRange() const = 0;
  virtual fint GetViewRange() const = 0;
  /// Seconds that a building or stationary unit lasts; 0 for no limit.
  virtual fint GetLifetime() const = 0;
  virtual fint GetProjectileSpeed() const = 0;
};

class IUnitDefinition {
public:
  virtual ~IUnitDefinition() = default;
  virtual const std::string& GetId() const = 0;
  virtual UnitType GetUnitType() const = 0;
  /// The team that the unit's attacks affect.
  virtual TargetTeamType GetTargetTeam() const = 0;
  virtual UnitLayerType GetLayer() const = 0;
  virtual const std::vector<UnitLayerType>& GetAttackLayerTargets() const = 0;
  /// Radius of the unit's circle.
  virtual fint GetSize() const = 0;
  virtual fint GetAttackAnimationDuration() const = 0;
  virtual AttackType GetAttackType() const = 0;
  virtual AttackBehavior GetAttackBehavior() const = 0;
  virtual const std::vector<UnitType>& GetAttackTargets() const = 0;
  virtual DamageType GetAttackDamageType() const = 0;
  // The power-ups used on deployment, as the attack, and on death; each may be null.
  virtual const IPowerUpDefinition* GetSpawnPowerUpDefinition() const = 0;
  virtual const IPowerUpDefinition* GetAttackPowerUpDefinition() const = 0;
  virtual const IPowerUpDefinition* GetDeathPowerUpDefinition() const = 0;
  /// The layers that the unit collides with, as bits of CollisionMaskType.
  virtual int GetMovementCollisionMask() const = 0;
  virtual const IUnitLevelDefinition* GetLevelDefinition(int level) const = 0;
};

class ICardLevelDefinition {
public:
  virtual ~ICardLevelDefinition() = default;
  /// The card's level, which is also that of its power-up.
  virtual int GetLevel() const = 0;
  virtual int GetUnitsAmount() const = 0;
  virtual int GetUnitsLevel() const = 0;
};

class ICardDefinition {
public:
  virtual ~ICardDefinition() = default;
  virtual const std::string& GetId() const = 0;
  virtual int GetEnergyCost() const = 0;
  virtual CardActionType GetCardAction() const = 0;
  virtual CardRarity GetCardRarity() const = 0;
  virtual CardTargetType GetCardTarget() const = 0;
  /// How far from a mothership the card may be cast.
  virtual fint GetCardTargetRadius() const = 0;
  virtual TargetTeamType GetTargetTeam() const = 0;
  /// How long the card's units take to deploy.
  virtual fint GetCastTime() const = 0;
  /// The unit that the card deploys; null for a power-up card.
  virtual const IUnitDefinition* GetUnitDefinition() const = 0;
  virtual bool Enabled() const = 0;
  virtual int GetAvailableFromMapId() const = 0;
  /// The power-up that the card uses; null for a unit card.
  virtual const IPowerUpDefinition* GetPowerUpDefinition() const = 0;
  virtual const ICardLevelDefinition* GetLevelDefinition(int level) const = 0;
};

class ICardsCatalog {
public:
  virtual ~ICardsCatalog() = default;
  /// The card with this id, or null.
  virtual const ICardDefinition* FindCardById(const std::string& id) const = 0;
};

class IUnitsCatalog {
public:
  virtual ~IUnitsCatalog() = default;
  /// The unit with this id, or null.
  virtual const IUnitDefinition* FindUnitById(const std::string& id) const = 0;
};

class IBattleConstants {
public:
  virtual ~IBattleConstants() = default;
  /// Companion ships per team.
  virtual int GetNumberOfCompanionTrackUnits() const = 0;
  virtual fint GetTrackWidth() const = 0;
  /// The spacing of companion ships along the track, in hundredths of a metre.
  virtual int GetCompanionDistanceToMain() const = 0;
  /// Seconds from a card event to its cast.
  virtual fint GetCardCastDelay() const = 0;
};

}  // namespace GameBattle
