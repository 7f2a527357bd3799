/*
 * Drives ships on a track, buildings and units that only wait for their end, through
 * OnUpdateState. The fighting brains step through the unit's states: they find a target, start the
 * attack and go on while it stays in range, else they fall back. Moving along the track or losing
 * health can kill the unit, so its liveness is checked before the states are looked at.
 */
#include "battle/rules/units/UnitBrains.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/units/MainShipUnit.h"

namespace GameBattle {

// --- Track units ---

UnitBrainTrackUnit::UnitBrainTrackUnit(TrackUnit& drivenUnit)
    : UnitBrain(drivenUnit), trackUnit(drivenUnit) {}

void UnitBrainTrackUnit::OnUpdateState() {
  trackUnit.UpdateTrackPosition();
  if (!IsLive(&trackUnit)) return;  // killed by what lay on its way
  switch (GetState()) {
    case UnitState::Idle: SwitchToState(UnitState::WalkingTrack); break;
    case UnitState::WalkingTrack:
      if (FindTargetInRange()) SwitchToState(UnitState::StartingAttack);
      break;
    case UnitState::StartingAttack:
      if (FindTargetInRange()) {
        StartAttack(targetEntity);
      } else {
        SwitchToState(UnitState::WalkingTrack);
      }
      break;
    case UnitState::AttackingTarget:
      if (FindTargetInRange()) {
        AttackTarget(targetEntity);
      } else {
        unit.CancelAttack();
        SwitchToState(UnitState::WalkingTrack);
      }
      break;
    default: break;
  }
}

// Stores the new target even when it is out of range or null, so each call may change whom the
// ship attacks.
bool UnitBrainTrackUnit::FindTargetInRange() {
  targetEntity = GetBestTarget();
  return IsTargetInActionRange(targetEntity);
}

// --- Main ships ---

UnitBrainMothershipUnit::UnitBrainMothershipUnit(MothershipUnit& mothership)
    : UnitBrainTrackUnit(mothership) {}

UnitBrainCompanionShipUnit::UnitBrainCompanionShipUnit(CompanionShipUnit& companionShip)
    : UnitBrainTrackUnit(companionShip), companionTrackUnit(companionShip) {}

// IsLive comes first because Alive is called through the pointer.
bool UnitBrainCompanionShipUnit::MainTrackUnitAlive() const {
  const MothershipUnit* mothership = companionTrackUnit.GetMothershipToFollow();
  return IsLive(mothership) && mothership->Alive();
}

void UnitBrainCompanionShipUnit::OnUpdateState() {
  UnitBrainTrackUnit::OnUpdateState();
  if (IsLive(&companionTrackUnit) && !MainTrackUnitAlive()) companionTrackUnit.Suicide();
}

// A companion that dies after its mothership reports to no one, since MainTrackUnitAlive is false
// by then.
void UnitBrainCompanionShipUnit::OnKilled(WorldEntity* killer) {
  UnitBrainTrackUnit::OnKilled(killer);
  if (MainTrackUnitAlive()) companionTrackUnit.GetMothershipToFollow()->OnCompanionUnitKilled();
}

// --- Buildings ---

UnitBrainBuilding::UnitBrainBuilding(Unit& drivenUnit) : UnitBrain(drivenUnit) {
  const fint lifetime = levelDefinition.GetLifetime();
  // A maximum health of 600 and a lifetime of 30 seconds lose 20 a second; a lifetime of 0 skips
  // the division.
  if (lifetime > fint::zero) healthLossPerSecond = unit.GetMaxHealth() / lifetime;
}

void UnitBrainBuilding::OnUpdateState() {
  UpdateLifetime();
  if (!IsLive(&unit)) return;
  switch (GetState()) {
    case UnitState::Idle:
      // Picked only while idle: the building keeps this target until it leaves the range.
      targetEntity = GetBestTarget();
      if (IsTargetInActionRange(targetEntity) && CanAttackTarget(targetEntity))
        SwitchToState(UnitState::StartingAttack);
      break;
    case UnitState::StartingAttack:
      if (IsTargetInActionRange(targetEntity)) {
        transform.LookAt(targetEntity->GetPosition());
        StartAttack(targetEntity);
      } else {
        SwitchToState(UnitState::Idle);
      }
      break;
    case UnitState::AttackingTarget:
      if (IsTargetInActionRange(targetEntity)) {
        transform.LookAt(targetEntity->GetPosition());
        AttackTarget(targetEntity);
      } else {
        unit.CancelAttack();
        SwitchToState(UnitState::Idle);
      }
      break;
    default: break;
  }
}

void UnitBrainBuilding::UpdateLifetime() {
  if (healthLossPerSecond <= fint::zero) return;
  elapsedTime += GetDeltaTime();
  if (elapsedTime < fint::one) return;
  // Keeps the remainder, so 1.05 seconds leave 0.05 towards the next loss and the rate does not
  // drift.
  elapsedTime -= fint::one;
  unit.ReceiveDamage({DamageType::Default, healthLossPerSecond, healthLossPerSecond}, unit);
}

// Prefers a close target that moves. The main target it falls back on may be out of range, which
// is why Idle checks the range before attacking.
WorldEntity* UnitBrainBuilding::GetBestTarget() {
  WorldEntity* closest = FindClosestEntityInAttackRange();
  return closest == nullptr || IsStationary(closest) ? GetBestMainTarget() : closest;
}

WorldEntity* UnitBrainBuilding::GetLookingAtEntity() const {
  return GetState() == UnitState::Idle && IsLive(targetEntity) ? targetEntity : nullptr;
}

// --- Stationary units ---

UnitBrainStationary::UnitBrainStationary(Unit& drivenUnit)
    : UnitBrain(drivenUnit), timeToLive(levelDefinition.GetLifetime()) {}

void UnitBrainStationary::OnUpdateState() {
  if (timeToLive <= fint::zero) return;
  elapsedTime += GetDeltaTime();
  // With a lifetime of 2 seconds and updates of 0.5, the unit is still there at 2.0 and goes at
  // 2.5.
  if (elapsedTime > timeToLive) unit.Suicide();
}

}  // namespace GameBattle
