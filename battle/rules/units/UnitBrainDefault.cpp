/*
 * Steers a unit that flies freely towards its target and attacks it. Two state machines cooperate:
 * the unit state decides when to pursue, begin and land an attack, while the navigation state
 * decides how to move. Navigation starts in the flow field, changes to the dynamic lane for
 * distant track units or to a locked offset beside a near one, and returns to the flow field from
 * both. The navigation methods use targetEntity unchecked, so they must be reached through
 * TryToMoveTowardsTarget, which tests that it is live.
 */
#include "battle/rules/units/UnitBrainDefault.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/units/FlowField.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

UnitBrainDefault::UnitBrainDefault(Unit& drivenUnit)
    : UnitBrain(drivenUnit),
      flowFieldManager(*unit.GetManager<FlowFieldManager>()),
      worldCenter(world.GetSizeMeters() * fint::half) {
  const auto add = [this](NavigationState state, const char* name, void (UnitBrainDefault::*navigate)()) {
    // The callback keeps the brain's address, so the brain must stay where it is for as long as
    // the state machine is used.
    navigationFsm.AddState(state, name).SetInStateMethod([this, navigate] { (this->*navigate)(); });
  };
  add(LinearFlowField, "LinearFlowField", &UnitBrainDefault::NavigatingLinearFlowField);
  add(DynamicLane, "DynamicLane", &UnitBrainDefault::NavigatingDynamicLane);
  add(LockedRelative, "LockedRelative", &UnitBrainDefault::NavigatingLockedRelative);
  navigationFsm.SetInitialState(LinearFlowField);
}

WorldEntity* UnitBrainDefault::GetLookingAtEntity() const {
  // The target may have been destroyed since the last step, so it is tested before it is handed
  // out.
  return GetState() == UnitState::AttackingTarget && IsLive(targetEntity) ? targetEntity : nullptr;
}

WorldEntity* UnitBrainDefault::GetBestTarget() {
  WorldEntity* closest = FindClosestEntityInViewRange();
  // Only the nearest unit is considered: if it is stationary, the brain heads for a main ship even
  // when another unit is in view a little farther off.
  return closest == nullptr || IsStationary(closest) ? GetBestMainTarget() : closest;
}

// --- States ---

void UnitBrainDefault::OnUpdateState() {
  switch (GetState()) {
    case UnitState::Idle:
      targetEntity = GetBestTarget();
      if (targetEntity != nullptr) SwitchToState(UnitState::WalkingToTarget);
      break;
    case UnitState::WalkingToTarget: UpdateWalkingToTarget(); break;
    case UnitState::StartingAttack: UpdateStartingAttack(); break;
    case UnitState::AttackingTarget: UpdateAttackingTarget(); break;
    // Dead and the end states do nothing here, so a unit that reaches them stops moving and
    // attacking.
    default: break;
  }
}

void UnitBrainDefault::UpdateWalkingToTarget() {
  // Chosen anew each step, so a walking unit can change its mind. The two attack states keep the
  // target they were entered with.
  targetEntity = GetBestTarget();
  if ((IsTargetInActionRange(targetEntity) && CanAttackTarget(targetEntity)) ||
      (AttacksEmptySpace() && CanAttackEmptySpace()))
    SwitchToState(UnitState::StartingAttack);
  // Also runs on the step that switches to StartingAttack, so the unit does not pause in between.
  TryToMoveTowardsTarget();
}

void UnitBrainDefault::UpdateStartingAttack() {
  // Moving first means the range is measured from the new position.
  TryToMoveTowardsTarget();
  if (IsTargetInActionRange(targetEntity)) {
    transform.LookAt(targetEntity->GetPosition());
    StartAttack(targetEntity);
  } else if (IsLive(targetEntity) && AttacksEmptySpace()) {
    StartAttack(nullptr);
  } else {
    SwitchToState(UnitState::WalkingToTarget);
  }
}

void UnitBrainDefault::UpdateAttackingTarget() {
  TryToMoveTowardsTarget();
  if (IsTargetInActionRange(targetEntity)) {
    transform.LookAt(targetEntity->GetPosition());
    AttackTarget(targetEntity);
  } else if (IsLive(targetEntity) && AttacksEmptySpace()) {
    AttackTarget(nullptr);
  } else {
    // The target was lost or left the range before the attack landed, so the attack begun in
    // StartingAttack is dropped before the pursuit resumes.
    unit.CancelAttack();
    SwitchToState(UnitState::WalkingToTarget);
  }
}

bool UnitBrainDefault::AttacksEmptySpace() const {
  return definition.GetAttackBehavior() == AttackBehavior::AttackEmptySpace;
}

// --- Navigation ---

void UnitBrainDefault::TryToMoveTowardsTarget() {
  // A frozen unit skips the whole navigation update, so its navigation state does not change
  // either.
  if (IsLive(targetEntity) && !unit.IsMovementFrozen()) navigationFsm.Update();
}

// The lane needs a track and, after a collision, a pause. With a collision at second 10 and a
// cooldown of 5, it opens again at second 15.
bool UnitBrainDefault::CanNavigateInDynamicLane() const {
  return trackManager.GetDynamicLaneTrack() != nullptr &&
         (dynamicLaneCollisionTime == NEVER ||
          unit.GetSimulationTime().GetTime() - dynamicLaneCollisionTime >= DYNAMIC_LANE_COLLISION_COOLDOWN);
}

FVector2 UnitBrainDefault::EvadeObstacles(FVector2 position, FVector2 toPosition) const {
  return flowFieldManager.GetNavigationFlowAt(position, toPosition, transform.GetCircleRadius(),
                                              definition.GetMovementCollisionMask());
}

// Moves one step and returns whether the move succeeded, which the lane navigation uses to detect
// a collision. The length of the direction scales the step: (1, 0) at speed 4 over 0.05 seconds
// moves 0.2.
bool UnitBrainDefault::Fly(FVector2 direction) {
  const FVector2 position = transform.GetPosition() + direction * unit.GetMoveSpeed() * GetDeltaTime();
  transform.LookAt(position);
  return transform.MoveTo(position, true);
}

void UnitBrainDefault::NavigatingLinearFlowField() {
  const fint distance = transform.DistanceTo(targetEntity->GetTransform());
  if (distance <= fint::zero) return;
  const TrackUnit* trackUnit = EntityAs<TrackUnit>(targetEntity);
  // The view range is also the limit at which NavigatingDynamicLane hands back, so at a given
  // distance the two states do not both claim the unit.
  if (trackUnit != nullptr && distance > unit.GetViewRange() && CanNavigateInDynamicLane()) {
    navigationFsm.ChangeToState(DynamicLane);
    return;
  }
  // Closer to ships, which fly on meanwhile.
  constexpr fint SHIP_REACH = fint::CreateFromBase100(75);
  // With an attack range of 8, the unit stops at 6 from a ship but at 8 from other targets. The
  // margin keeps a moving ship from leaving the range at once.
  const fint reach = unit.GetAttackRange() * (trackUnit != nullptr ? SHIP_REACH : fint::one);
  if (distance > reach) {
    const FVector2 position = transform.GetPosition();
    const FVector2 goal = targetEntity->GetClosestWalkablePositionToCenter(
        definition.GetMovementCollisionMask(), position, WorldShape(definition.GetSize()));
    Fly(EvadeObstacles(position, goal));
  } else if (trackUnit != nullptr) {
    const FVector2 next = trackUnit->GetFutureTrackPosition(GetDeltaTime());
    // Locks on only when the ship's next position would leave the reach; until then the unit holds
    // its place.
    if (transform.DistanceTo(next, trackUnit->GetTransform().GetShape()) > reach) LockRelativeToTarget();
  }
}

// Stores the unit's offset along the ship's own axes, so the spot turns with the ship. Projection
// loses the sign, which the angle restores. For a ship at (0, 0) with forward (0, 1) and right (1,
// 0), a unit at (3, -4) gets forward -4 and right 3.
void UnitBrainDefault::LockRelativeToTarget() {
  const WorldTransform& target = targetEntity->GetTransform();
  const FVector2 delta = target.GetPosition() - transform.GetPosition();
  const auto distanceAlong = [&](FVector2 axis) {
    constexpr fint RIGHT_ANGLE = fint::CreateFromInt(90);
    const fint distance = FVector2::ProjectFast(delta, axis).GetMagnitude();
    return FVector2::AngleBetween(axis, -delta) > RIGHT_ANGLE ? -distance : distance;
  };
  lockedRelativeForwardDistance = distanceAlong(target.GetForward());
  lockedRelativeRightDistance = distanceAlong(target.GetRight());
  transform.LookAt(target.GetPosition());
  navigationFsm.ChangeToState(LockedRelative);
}

void UnitBrainDefault::NavigatingLockedRelative() {
  const WorldTransform& target = targetEntity->GetTransform();
  // Releases at the full attack range although the lock begins at three quarters of it, so small
  // changes in distance do not flip the state back and forth.
  if (transform.DistanceTo(target) > unit.GetAttackRange()) {
    navigationFsm.ChangeToState(LinearFlowField);
    return;
  }
  const FVector2 goal = target.GetPosition() + target.GetRight() * lockedRelativeRightDistance +
                        target.GetForward() * lockedRelativeForwardDistance;
  // Limited by the unit's speed, so a faster ship pulls away until the range test above ends the
  // lock.
  const FVector2 position =
      FVector2::MoveTowards(transform.GetPosition(), goal, unit.GetMoveSpeed() * GetDeltaTime());
  transform.LookAt(target.GetPosition());
  transform.MoveTo(position, false);
}

void UnitBrainDefault::NavigatingDynamicLane() {
  const fint distance = transform.DistanceTo(targetEntity->GetTransform());
  if (distance <= fint::zero) return;
  if (EntityAs<TrackUnit>(targetEntity) == nullptr || distance <= unit.GetViewRange()) {
    navigationFsm.ChangeToState(LinearFlowField);
    return;
  }
  // The direction is chosen once per entry, so the unit does not turn round midway when its
  // mothership's relative position changes.
  if (navigationFsm.FirstTimeInState()) {
    dynamicLaneCollisionTime = NEVER;
    ChooseLaneDirection();
  }
  if (laneDirection == fint::zero) return;

  const FVector2 position = transform.GetPosition();
  Track& lane = *trackManager.GetDynamicLaneTrack();
  const TrackPosition closest = lane.GetClosestTrackPosition(position);
  // The goal is found again each step, one track unit beyond the closest point, so it keeps
  // running ahead of the unit.
  const FVector2 goal = lane.GetInterpolatedOffsetedLanePosition(GetDistanceToLane(closest.worldPosition),
                                                                 closest.position + laneDirection);
  if (Fly(EvadeObstacles(position, goal).GetNormalized())) return;
  // Starts the cooldown. Without it the flow field state would send the unit straight back into
  // the lane, as the target is still far away.
  dynamicLaneCollisionTime = unit.GetSimulationTime().GetTime();
  navigationFsm.ChangeToState(LinearFlowField);
}

void UnitBrainDefault::ChooseLaneDirection() {
  const MothershipUnit* mothership =
      UnitUtils::GetMothership(worldEntityManager, unit.GetPlayerTeam()).ValueOrDefault();
  // Leaves laneDirection as it was; while that is zero, NavigatingDynamicLane does not move the
  // unit.
  if (mothership == nullptr) return;
  const TrackPosition closest =
      trackManager.GetMainShipsTrack()->GetClosestTrackPosition(transform.GetPosition());
  const bool mothershipAhead = TrackUtils::IsInFront(
      closest.normalizedPosition, mothership->GetTrackTransform().GetTrackPositionNormalized());
  laneDirection = mothershipAhead ? -fint::one : fint::one;
}

// Returns how far from the lane's centre to fly. With size 2 and lane width 4, half is 3, so the
// unit just touches the lane's edge. If the lane point is 20 from the world centre, a unit at 22
// counts as inside, since 22 < 23, and gets 3.
fint UnitBrainDefault::GetDistanceToLane(FVector2 lanePosition) const {
  constexpr fint FAR_AWAY = fint::CreateFromInt(100);  // metres
  const FVector2 position = transform.GetPosition();
  const fint size = definition.GetSize();
  const fint laneWidth = trackManager.GetDynamicLaneTrack()->GetLaneWidth();
  const fint half = (size + laneWidth) * fint::half;
  const bool inside =
      FVector2::Distance(position, worldCenter) < FVector2::Distance(lanePosition, worldCenter) + half;
  if (inside) return half;

  // Outside the lane the unit keeps its distance, but stays off the ships' track.
  Track& shipsTrack = *trackManager.GetMainShipsTrack();
  // Never a zero vector here: being outside puts the unit at least half farther from the world
  // centre than the lane point.
  const FVector2 outwards = (position - lanePosition).GetNormalized();
  const FVector2 border =
      shipsTrack.GetTrackIntersectionPoint(lanePosition, lanePosition + outwards * FAR_AWAY, fint::zero)
          .worldPosition;
  const fint toShips =
      FVector2::Distance(lanePosition, border) - (size + shipsTrack.GetLaneWidth() + laneWidth) * fint::half;
  // Takes the smaller of the room before the ships' track and the unit's present distance plus
  // half its size. For size 2, both lanes 4 wide, a border 12 away and a unit 5 away, that is
  // min(12 - 5, 5 + 1) = 6.
  return FMath::Min(toShips, FVector2::Distance(lanePosition, position) + size * fint::half);
}

}  // namespace GameBattle
