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
  /// Of a shield.
  virtual fint GetHealth() const = 0;
};

class IPowerUpDefinition {
public:
  virtual ~IPowerUpDefinition() = default;
  virtual PowerUpType GetPowerUpType() const = 0;
  /// An area takes its targets once, when it starts, not at every update.
  virtual bool OnlyOnce() const = 0;
  virtual fint GetWidth() const = 0;
  virtual fint GetRadius() const = 0;
  /// Percent added to the move speed and taken from the attack delay.
  virtual fint GetBoost() const = 0;
  virtual fint GetSpeed() const = 0;
  /// Between repeated hits, or before nested power-ups.
  virtual fint GetAttackDelay() const = 0;
  virtual const std::string& GetTrackObjectId() const = 0;
  virtual const std::string& GetUnitId() const = 0;
  virtual const std::string& GetProjectileId() const = 0;
  virtual int GetAmount() const = 0;
  /// May hold empty entries.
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
  /// Against motherships and companion ships.
  virtual fint GetMainShipsAttackDamage() const = 0;
  virtual fint GetAttackDelay() const = 0;
  virtual fint GetAttackRange() const = 0;
  virtual fint GetViewRange() const = 0;
  /// Of buildings and stationary units; 0 for no end.
  virtual fint GetLifetime() const = 0;
  virtual fint GetProjectileSpeed() const = 0;
};

class IUnitDefinition {
public:
  virtual ~IUnitDefinition() = default;
  virtual const std::string& GetId() const = 0;
  virtual UnitType GetUnitType() const = 0;
  /// Whom the unit's attacks affect.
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
  // Used when the unit has been deployed, as its attack, and when it dies; each may be none.
  virtual const IPowerUpDefinition* GetSpawnPowerUpDefinition() const = 0;
  virtual const IPowerUpDefinition* GetAttackPowerUpDefinition() const = 0;
  virtual const IPowerUpDefinition* GetDeathPowerUpDefinition() const = 0;
  /// Bits of CollisionMaskType.
  virtual int GetMovementCollisionMask() const = 0;
  virtual const IUnitLevelDefinition* GetLevelDefinition(int level) const = 0;
};

class ICardLevelDefinition {
public:
  virtual ~ICardLevelDefinition() = default;
  /// Also the level of the card's power-up.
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
  /// None for a power-up card.
  virtual const IUnitDefinition* GetUnitDefinition() const = 0;
  virtual bool Enabled() const = 0;
  virtual int GetAvailableFromMapId() const = 0;
  /// None for a unit card.
  virtual const IPowerUpDefinition* GetPowerUpDefinition() const = 0;
  virtual const ICardLevelDefinition* GetLevelDefinition(int level) const = 0;
};

class ICardsCatalog {
public:
  virtual ~ICardsCatalog() = default;
  /// None when the catalog has no such card.
  virtual const ICardDefinition* FindCardById(const std::string& id) const = 0;
};

class IUnitsCatalog {
public:
  virtual ~IUnitsCatalog() = default;
  /// None when the catalog has no such unit.
  virtual const IUnitDefinition* FindUnitById(const std::string& id) const = 0;
};

class IBattleConstants {
public:
  virtual ~IBattleConstants() = default;
  /// Companion ships a team.
  virtual int GetNumberOfCompanionTrackUnits() const = 0;
  virtual fint GetTrackWidth() const = 0;
  /// Hundredths of a metre along the track.
  virtual int GetCompanionDistanceToMain() const = 0;
  /// From a card event to its cast.
  virtual fint GetCardCastDelay() const = 0;
};

}  // namespace GameBattle
