#pragma once

// Decides, once a step, what a unit does: its state, its target, and when an attack starts and lands. The
// kinds of brain fill in the step; this is what they share. A brain writes nothing into the state hash.

#include <memory>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "simulation/world/World.h"

namespace GameBattle {

enum class UnitState {
  Idle = 0,  // without a target, or just created
  WalkingToTarget = 1,
  StartingAttack = 2,   // in range, waiting until an attack may begin
  AttackingTarget = 3,  // waiting until it may land
  WalkingTrack = 4,     // flying its track, nothing in range
  Dead = 5,
  Draw = 6,
  Victory = 7,
  Defeat = 8
};

class UnitBrain {
public:
  /// Requires that the unit's components exist already.
  explicit UnitBrain(Unit& drivenUnit);
  virtual ~UnitBrain() = default;
  UnitBrain(const UnitBrain&) = delete;
  UnitBrain& operator=(const UnitBrain&) = delete;

  void Update();

  UnitState GetState() const { return state; }
  /// The current target, which may have been destroyed since the last step.
  WorldEntity* GetTargetEntity() const { return targetEntity; }
  /// What the unit's view should face, or none.
  virtual WorldEntity* GetLookingAtEntity() const { return nullptr; }

  bool IsTargetInActionRange(const WorldEntity* target) const;
  bool CanAttackTarget(WorldEntity* target);
  bool CanAttackEmptySpace() const;
  // Overloads for a target that is not in the battle yet.
  bool IsTargetInActionRange(const IUnitDefinition& targetUnitDefinition, FVector2 targetPosition) const;
  bool CanAttackTarget(const IUnitDefinition& targetUnitDefinition, FVector2 targetPosition);
  bool ValidTargetTeamFilter(const IUnitDefinition& unitDefinition, PlayerTeam playerTeam) const;

  WorldEntity* FindClosestEntityInViewRange();
  /// The closest entity within the attack range plus one metre.
  WorldEntity* FindClosestEntityInAttackRange();

  // Notifications from the unit.
  virtual void OnKilled(WorldEntity* killer);
  virtual void OnDamaged(WorldEntity* /*damager*/) {}
  virtual void OnHealed(WorldEntity& /*healer*/) {}
  virtual void OnTargetDamaged(WorldEntity& /*target*/, const DamageInfo&) {}
  virtual void OnTargetHealed(WorldEntity& /*target*/, const DamageInfo&) {}

protected:
  virtual void OnEnterState(UnitState newState);
  virtual void OnUpdateState() {}
  virtual WorldEntity* GetBestTarget() { return GetBestMainTarget(); }

  void SwitchToState(UnitState newState);
  /// Whether the battle has ended for this unit.
  bool CheckVictoryOrDefeat();

  // Begins an attack; a null target means empty space. Does nothing while the unit is not ready, or cannot
  // attack the target.
  void StartAttack(WorldEntity* target);
  /// Lands the attack. The unit may be dead afterwards.
  void AttackTarget(WorldEntity* target);

  bool IsValidTargetTeam(PlayerTeam targetPlayerTeam) const;
  bool IsValidTargetAttackLayer(UnitLayerType targetLayerType) const;
  bool IsValidTargetUnitType(const WorldEntity* entity) const;
  bool IsValidTargetUnitType(const IUnitDefinition& unitDefinition) const;
  bool EntityAliveAndValidTargetTeamFilter(const WorldEntity* entity) const;
  /// The closest enemy mothership or companion ship at any distance.
  WorldEntity* GetBestMainTarget();
  static bool IsStationary(const WorldEntity* worldEntity);
  static bool IsStationary(const IUnitDefinition& unitDefinition);
  fint GetDeltaTime() const;

  Unit& unit;
  const IUnitDefinition& definition;
  const IUnitLevelDefinition& levelDefinition;
  WorldTransform& transform;
  World& world;
  BattleManager& battleManager;
  WorldEntityManager& worldEntityManager;
  TrackManager& trackManager;
  WorldEntity* targetEntity = nullptr;

private:
  WorldEntity* FindClosestEntityWithin(fint range);
  bool MayAttack() const;
  bool CanAttack(WorldEntity* target);
  bool CanHit(FVector2 targetPosition);
  bool IsTargetInLineOfSight(FVector2 targetPosition);

  UnitState state = UnitState::Idle;
  std::shared_ptr<PowerUp> testPowerUp;  // asks whether an attack with a power-up is possible; kept for life
  std::vector<TrackUnit*> tmpMainShips;  // scratch
};

}  // namespace GameBattle
