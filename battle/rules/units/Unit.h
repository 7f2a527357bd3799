#pragma once

// A ship made from a unit definition at a level. Its brain decides what to do; the unit answers the brain's
// questions and carries out its attacks.

#include <memory>

#include "battle/rules/entities/WorldAttackingEntity.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/units/UnitBrain.h"

namespace GameBattle {

class UnitEffect;

struct UnitParameters : WorldEntityParameters {
  const IUnitDefinition* unitDefinition = nullptr;
  const IUnitLevelDefinition* unitLevelDefinition = nullptr;
  fint deployTime;                      // seconds before the unit acts
  CardSpawnUnitInfo cardSpawnUnitInfo;  // without a card for units that no card spawned

  /// Sets all parameters but cardSpawnUnitInfo.
  void SetUnit(PlayerTeam team, const IUnitDefinition& definition,
               const IUnitLevelDefinition& levelDefinition, fint deploySeconds);
};

class Unit : public WorldAttackingEntity, public EffectOrigin {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.Unit";
  static constexpr bool Covers(WorldEntityKind kind) { return kind >= WorldEntityKind::Unit; }

  Unit() : Unit(WorldEntityKind::Unit) {}

  const IUnitDefinition& GetDefinition() const { return *definition; }
  const IUnitLevelDefinition& GetLevelDefinition() const { return *levelDefinition; }
  int GetLevel() const;
  UnitBrain& GetBrain() const { return *brain; }
  UnitState GetState() const { return brain->GetState(); }
  WorldEntity* GetLookingAtEntity() const { return brain->GetLookingAtEntity(); }
  /// The cast that spawned the unit, or none.
  const CardSpawnUnitInfo* GetCardSpawnUnitInfo() const {
    return cardSpawnUnitInfo.card == nullptr ? nullptr : &cardSpawnUnitInfo;
  }
  /// The unit's own aura; always null so far, since no rule creates one.
  UnitEffect* GetEffect() const { return effect; }

  fint GetRemainingDeployTime() const { return remainingDeployTime; }
  fint GetDeployTime() const { return deployTime; }
  bool IsDeploying() const { return remainingDeployTime > fint::zero; }

  fint GetAttackDelay() const { return attributes.GetValue(AttributeType::AttackDelay); }
  fint GetAttackAnimationDuration() const;
  fint GetAttackDamage() const { return attributes.GetValue(AttributeType::AttackDamage); }
  fint GetMainShipsAttackDamage() const { return attributes.GetValue(AttributeType::MainShipsAttackDamage); }
  fint GetAttackRangeOnly() const { return attributes.GetValue(AttributeType::AttackRange); }
  fint GetViewRangeOnly() const { return attributes.GetValue(AttributeType::ViewRange); }
  // The attack range plus the unit's own radius.
  fint GetAttackRange() const { return GetAttackRangeOnly() + transform->GetCircleRadius(); }
  fint GetViewRange() const { return GetViewRangeOnly() + transform->GetCircleRadius(); }
  fint GetAttackSplashDamageRadius() const;
  DamageType GetDamageType() const;
  bool IsInvisible() const { return attributes.GetValue(AttributeType::Invisible) > fint::zero; }

  virtual bool IsMovementFrozen() const { return IsFrozen(AttributeType::MovementFrozen); }
  virtual bool IsAttackFrozen() const { return IsFrozen(AttributeType::AttackFrozen); }
  /// Whether an attack may begin now.
  virtual bool AttackStarted() const;
  /// Whether an attack that has begun may land now.
  virtual bool CanAttack() const;

  void AttackTarget(WorldEntity* targetEntity) override;
  /// Leaves the battle without being killed: no death power-up.
  void Suicide();

protected:
  explicit Unit(WorldEntityKind entityKind) : WorldAttackingEntity(entityKind) {}

  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdate() override;
  void OnDamaged(WorldEntity* damager, const DamageInfo& damageInfo) override;
  void OnHealed(WorldEntity& healer) override;
  void OnTargetDamaged(WorldEntity& target, const DamageInfo& damageInfo) override;
  void OnTargetHealed(WorldEntity& target, const DamageInfo& healInfo) override;
  void OnKilled(WorldEntity* killer, const DamageInfo& damageInfo) override;
  virtual std::unique_ptr<UnitBrain> GetNewBrain();

private:
  void CompleteDeployment();
  /// Uses a power-up at the unit's position; does nothing for null.
  void UsePowerUp(const IPowerUpDefinition* powerUpDefinition);
  bool IsFrozen(AttributeType attribute) const;

  // The melee and the ranged attack; a null target means empty space.
  void Strike(WorldEntity* target, const DamageInfo& damageInfo);
  void Shoot(WorldEntity* target, const DamageInfo& damageInfo, const IPowerUpDefinition* powerUp);

  const IUnitDefinition* definition = nullptr;
  const IUnitLevelDefinition* levelDefinition = nullptr;
  std::unique_ptr<UnitBrain> brain;
  fint remainingDeployTime;
  fint deployTime;
  bool deployed = false;
  CardSpawnUnitInfo cardSpawnUnitInfo;
  UnitEffect* effect = nullptr;
};

namespace UnitFactory {
/// Whether BuildUnit supports this unit: not main ships, which tracks place, nor units without a type.
bool CanBuildUnit(const IUnitDefinition& unitDefinition);
/// Builds a unit at the nearest free place inside the world. Throws a NullReferenceException unless
/// CanBuildUnit.
Unit* BuildUnit(Simulation& simulation, PlayerTeam team, FVector2 position, fint rotation,
                const IUnitDefinition& unitDefinition, const IUnitLevelDefinition& unitLevelDefinition,
                fint deployTime, const CardSpawnUnitInfo& cardSpawnUnitInfo = {});
}  // namespace UnitFactory

}  // namespace GameBattle
