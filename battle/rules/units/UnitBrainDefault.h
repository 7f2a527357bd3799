#pragma once

// The brain of ships that fly freely. It takes the closest enemy in view, else the closest enemy main ship,
// and flies there in one of three ways: straight with a bend around obstacles, along the lane around the
// map's centre towards a distant ship, or beside a moving ship while attacking it.

#include "base/FiniteStateMachine.h"
#include "battle/rules/units/UnitBrain.h"

namespace GameBattle {

class UnitBrainDefault final : public UnitBrain {
public:
  explicit UnitBrainDefault(Unit& drivenUnit);

  WorldEntity* GetLookingAtEntity() const override;
  /// Whether the unit may follow the dynamic lane: the map has one, and it was not blocked there a moment
  /// ago.
  bool CanNavigateInDynamicLane() const;

protected:
  void OnUpdateState() override;
  WorldEntity* GetBestTarget() override;

private:
  enum NavigationState { LinearFlowField = 0, DynamicLane = 1, LockedRelative = 2 };

  static constexpr fint NEVER = fint::CreateFromInt(-1);
  static constexpr fint DYNAMIC_LANE_COLLISION_COOLDOWN = fint::half;  // seconds

  void UpdateWalkingToTarget();
  void UpdateStartingAttack();
  void UpdateAttackingTarget();
  bool AttacksEmptySpace() const;

  void TryToMoveTowardsTarget();
  void NavigatingLinearFlowField();
  void NavigatingDynamicLane();
  void NavigatingLockedRelative();
  void LockRelativeToTarget();
  void ChooseLaneDirection();
  fint GetDistanceToLane(FVector2 lanePosition) const;
  /// The direction to fly in to get around obstacles.
  FVector2 EvadeObstacles(FVector2 position, FVector2 toPosition) const;
  /// Moves one step in this direction; false when something solid blocks it.
  bool Fly(FVector2 direction);

  // Where the unit holds itself beside its target, in metres along the target's axes.
  fint lockedRelativeForwardDistance;
  fint lockedRelativeRightDistance;

  FlowFieldManager& flowFieldManager;
  FVector2 worldCenter;
  Solvane::FiniteStateMachine navigationFsm;
  fint dynamicLaneCollisionTime = NEVER;
  fint laneDirection;  // metres of track to the next steering point, signed; 0: not chosen yet
};

}  // namespace GameBattle
