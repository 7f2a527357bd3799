/*
 * Runs the part of a unit's decisions that brains share. Each step performs the derived brain's
 * state update and then tests whether the battle has ended. An attack passes two gates,
 * StartAttack and AttackTarget; both ask the unit about its timing and CanAttack about the target
 * before they switch state. State changes go through SwitchToState, so its refusal for a unit that
 * is no longer live covers these paths as well. The target search combines team, layer and unit
 * type filters.
 */
#include "battle/rules/units/UnitBrain.h"

#include <algorithm>

#include "battle/rules/BattleManager.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "battle/rules/units/TrackUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

namespace {

template <class T>
bool Contains(const std::vector<T>& list, T value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

// Reads the definitions through the unit, so they must be set before the brain is built. The
// initializers depend on each other: transform needs unit and world needs transform, so the
// declaration order in the class must keep that sequence.
UnitBrain::UnitBrain(Unit& drivenUnit)
    : unit(drivenUnit),
      definition(unit.GetDefinition()),
      levelDefinition(unit.GetLevelDefinition()),
      transform(unit.GetTransform()),
      world(*transform.GetWorld()),
      battleManager(*unit.GetManager<BattleManager>()),
      worldEntityManager(*unit.GetManager<WorldEntityManager>()),
      trackManager(*unit.GetManager<TrackManager>()) {}

// --- States ---

void UnitBrain::Update() {
  if (!battleManager.BattleStarted()) return;
  // The end check runs second, so an end state overrides whatever this update chose. On the step
  // in which the battle ends, MayAttack already refuses new attacks.
  OnUpdateState();
  CheckVictoryOrDefeat();
}

void UnitBrain::SwitchToState(UnitState newState) {
  if (!IsLive(&unit)) return;  // killed by what its own attack set off: it stays dead
  // The state is stored before the hook runs, so an override of OnEnterState already sees the new
  // one through GetState. Switching to the current state runs the hook again.
  state = newState;
  OnEnterState(newState);
}

void UnitBrain::OnEnterState(UnitState newState) {
  // The states that pursue or attack keep their target. Idle, Dead and the three end states drop
  // it, so no pointer to a possibly destroyed entity stays behind.
  switch (newState) {
    case UnitState::WalkingToTarget:
    case UnitState::StartingAttack:
    case UnitState::AttackingTarget:
    case UnitState::WalkingTrack: break;
    default: targetEntity = nullptr;
  }
}

// Returns true on every step after the end, not just the first, while the unit lives; the
// comparison with the current state keeps the end state from being entered repeatedly. If Team1
// wins, a Team2 unit gets Defeat, and without a winner both teams get Draw.
bool UnitBrain::CheckVictoryOrDefeat() {
  if (!IsLive(&unit) || !unit.Alive() || !battleManager.Finished()) return false;
  const PlayerTeam winner = battleManager.GetBattleResult().winningPlayerTeam;
  const UnitState end = winner == PlayerTeam::None       ? UnitState::Draw
                        : winner == unit.GetPlayerTeam() ? UnitState::Victory
                                                         : UnitState::Defeat;
  if (state != end) SwitchToState(end);
  return true;
}

void UnitBrain::OnKilled(WorldEntity*) {
  unit.RemoveAllCastedEffects();
  SwitchToState(UnitState::Dead);
}

// --- Attacks ---

void UnitBrain::StartAttack(WorldEntity* target) {
  // The target test can cost a raycast or build a power-up, so it runs only once the unit reports
  // that it is ready.
  if (!unit.AttackStarted() || !CanAttack(target)) return;
  unit.StartAttack(target);
  SwitchToState(UnitState::AttackingTarget);
}

void UnitBrain::AttackTarget(WorldEntity* target) {
  if (!unit.CanAttack() || !CanAttack(target)) return;
  unit.AttackTarget(target);
  // Goes back to waiting for the next attack. The attack just carried out may have killed the
  // unit, in which case SwitchToState changes nothing.
  SwitchToState(UnitState::StartingAttack);
}

bool UnitBrain::CanAttack(WorldEntity* target) {
  return target == nullptr ? CanAttackEmptySpace() : CanAttackTarget(target);
}

bool UnitBrain::MayAttack() const { return !battleManager.Finished() && !unit.IsAttackFrozen(); }

bool UnitBrain::CanAttackEmptySpace() const {
  return MayAttack() && definition.GetAttackType() != AttackType::None;
}

// Judges by attack type alone, without the attack power-up that the entity overload consults,
// because there is no entity yet to test it on.
bool UnitBrain::CanAttackTarget(const IUnitDefinition& targetUnitDefinition, FVector2 targetPosition) {
  return MayAttack() && !IsStationary(targetUnitDefinition) && CanHit(targetPosition);
}

bool UnitBrain::CanAttackTarget(WorldEntity* target) {
  if (!IsLive(target) || !MayAttack() || IsStationary(target)) return false;
  const IPowerUpDefinition* powerUp = definition.GetAttackPowerUpDefinition();
  // With an attack power-up, its own CanUse decides and CanHit is not asked.
  if (powerUp == nullptr) return CanHit(target->GetPosition());
  // Built on first need and then reused. That works because definition and level are references
  // bound once in the constructor, so the cached power-up keeps matching the unit.
  if (testPowerUp == nullptr) {
    testPowerUp = PowerUpFactory().BuildPowerUp(powerUp->GetPowerUpType(), *powerUp,
                                                *powerUp->GetLevelDefinition(levelDefinition.GetLevel()),
                                                definition.GetTargetTeam());
  }
  return testPowerUp->CanUse({unit.GetSimulation(), &unit, target->GetPosition(), target});
}

// A ranged attack needs no free line to the target, a melee attack does, and other attack types
// cannot hit at all.
bool UnitBrain::CanHit(FVector2 targetPosition) {
  const AttackType attackType = definition.GetAttackType();
  return attackType == AttackType::Ranged ||
         (attackType == AttackType::Melee && IsTargetInLineOfSight(targetPosition));
}

bool UnitBrain::IsTargetInLineOfSight(FVector2 targetPosition) {
  FVector2 from = transform.GetPosition();
  const FVector2 delta = targetPosition - from;
  const fint length = delta.GetMagnitude();
  // Below one metre the ray starts at the centre, which also avoids dividing by a zero length.
  // Otherwise a unit at (0, 0) with radius 2 and a target at (10, 0) casts from (2, 0).
  if (length >= fint::one) {
    // The ray starts outside the unit's own shape.
    const fint offset =
        transform.BlockCell()
            ? World::CellPositionToWorldPosition(transform.GetRectangleSizeCell()).GetMagnitude()
            : transform.GetCircleRadius();
    from += delta / length * offset;
  }
  SimulationEntity* self = unit.GetEntity();
  WorldRaycastHitInfo hit;
  return !world.Raycast(from, targetPosition, WorldShape(fint::zero), hit, Mask(CollisionMaskType::Bullet),
                        {&self, 1}, false);
}

// GetAttackRange already contains the unit's own radius: a range of 5 and a radius of 1 reach 6.
bool UnitBrain::IsTargetInActionRange(const WorldEntity* target) const {
  return IsLive(target) && transform.DistanceTo(target->GetTransform()) <= unit.GetAttackRange();
}

bool UnitBrain::IsTargetInActionRange(const IUnitDefinition& targetUnitDefinition,
                                      FVector2 targetPosition) const {
  return transform.DistanceTo(targetPosition, WorldShape(targetUnitDefinition.GetSize())) <=
         unit.GetAttackRange();
}

// --- Targets ---

bool UnitBrain::IsValidTargetTeam(PlayerTeam targetPlayerTeam) const {
  // Both sides must agree: a unit that targets its own team accepts only that team, and other
  // units accept every team but their own, PlayerTeam::None included.
  return (targetPlayerTeam == unit.GetPlayerTeam()) ==
         (definition.GetTargetTeam() == TargetTeamType::SameTeam);
}

bool UnitBrain::IsValidTargetAttackLayer(UnitLayerType targetLayerType) const {
  return Contains(definition.GetAttackLayerTargets(), targetLayerType);
}

bool UnitBrain::IsValidTargetUnitType(const IUnitDefinition& unitDefinition) const {
  return Contains(definition.GetAttackTargets(), unitDefinition.GetUnitType());
}

bool UnitBrain::IsValidTargetUnitType(const WorldEntity* entity) const {
  const Unit* target = EntityAs<Unit>(entity);
  return target != nullptr && IsValidTargetUnitType(target->GetDefinition());
}

bool UnitBrain::EntityAliveAndValidTargetTeamFilter(const WorldEntity* entity) const {
  return entity->Alive() && entity->CanBeTargeted() && IsValidTargetTeam(entity->GetPlayerTeam()) &&
         IsValidTargetAttackLayer(entity->GetLayer()) && IsValidTargetUnitType(entity);
}

// Leaves out the alive and targetable tests of the entity filter, which need a unit that is
// already in the battle.
bool UnitBrain::ValidTargetTeamFilter(const IUnitDefinition& unitDefinition, PlayerTeam playerTeam) const {
  return IsValidTargetTeam(playerTeam) && IsValidTargetAttackLayer(unitDefinition.GetLayer()) &&
         IsValidTargetUnitType(unitDefinition);
}

bool UnitBrain::IsStationary(const IUnitDefinition& unitDefinition) {
  return unitDefinition.GetUnitType() == UnitType::Stationary;
}

bool UnitBrain::IsStationary(const WorldEntity* worldEntity) {
  const Unit* target = EntityAs<Unit>(worldEntity);
  return target != nullptr && IsStationary(target->GetDefinition());
}

WorldEntity* UnitBrain::FindClosestEntityInViewRange() {
  return FindClosestEntityWithin(unit.GetViewRange());
}

WorldEntity* UnitBrain::FindClosestEntityInAttackRange() {
  return FindClosestEntityWithin(unit.GetAttackRange() + fint::one);
}

WorldEntity* UnitBrain::FindClosestEntityWithin(fint range) {
  // Equivalent to the nearest result of the world's radius query, but faster: few units are opponents, and
  // the query's order only breaks ties.
  const FVector2 position = transform.GetPosition();
  const WorldRadiusQuery query(world.GetSize(), position, range);
  WorldRadiusQuery::Hit hit, closestHit;
  WorldEntity* closest = nullptr;
  fint closestDistance = fint::MaxValue;
  for (const PlayerTeam team : {PlayerTeam::None, PlayerTeam::Team1, PlayerTeam::Team2}) {
    if (!IsValidTargetTeam(team)) continue;
    for (Unit* candidate : worldEntityManager.GetPlayerTeamUnits(team)) {
      const fint distance = (candidate->GetPosition() - position).GetSqrMagnitude();
      // The order matters: Finds fills hit, which IsBefore then compares. A farther candidate is
      // dropped before the query is asked. With two candidates at squared distance 25, the second
      // replaces the first only if its hit comes before.
      if (distance > closestDistance || !query.Finds(candidate->GetTransform(), hit) ||
          (distance == closestDistance && !hit.IsBefore(closestHit)) ||
          !EntityAliveAndValidTargetTeamFilter(candidate))
        continue;
      closest = candidate;
      closestDistance = distance;
      closestHit = hit;
    }
  }
  return closest;
}

// The filter still applies to main ships, so the result is null when none of them has a layer and
// type this unit may attack.
WorldEntity* UnitBrain::GetBestMainTarget() {
  worldEntityManager.GetNonPlayerTeamMothershipAndCompanionShips(unit.GetPlayerTeam(), tmpMainShips);
  return unit.FindClosestWorldObject(
      tmpMainShips, [&](const WorldEntity* entity) { return EntityAliveAndValidTargetTeamFilter(entity); });
}

fint UnitBrain::GetDeltaTime() const { return unit.GetSimulationTime().GetDeltaTime(); }

}  // namespace GameBattle
