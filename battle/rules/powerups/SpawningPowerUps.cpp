/*
 * Puts new units or a moving track object into the battle when a power-up is used. Both power-ups
 * look up a mothership first: CanUse reports whether there is one, and OnUse fetches it again and
 * does nothing without it. The unit spawner takes the facing from the opposing ship, while the
 * track spawner takes the track, lane and starting point from the target team's ship. The building
 * itself is left to UnitFactory and TrackObjectFactory.
 */
#include "battle/rules/powerups/SpawningPowerUps.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/TrackObject.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

bool PowerUpSpawnUnit::CanUse(const PowerUpUseInfo& useInfo) {
  return UnitUtils::GetOpposingMothership(*useInfo.simulation, useInfo.GetCasterTeam()).IsPresent();
}

void PowerUpSpawnUnit::OnUse(const PowerUpUseInfo& useInfo) {
  const MothershipUnit* opponent =
      UnitUtils::GetOpposingMothership(*useInfo.simulation, useInfo.GetCasterTeam()).ValueOrDefault();
  if (opponent == nullptr) return;
  const std::string& unitId = GetDefinition().GetUnitId();
  const IUnitDefinition* unit =
      useInfo.simulation->GetManager<BattleContext>()->GetUnitsCatalog().FindUnitById(unitId);
  // BuildUnit throws for a unit type without a brain, so such a unit is caught here and logged,
  // and the battle goes on.
  if (unit == nullptr || !UnitFactory::CanBuildUnit(*unit)) {
    useInfo.simulation->GetLog().Error("A power-up cannot spawn the unit '" + unitId + "'");
    return;
  }
  const IUnitLevelDefinition& unitLevel = *unit->GetLevelDefinition(GetLevelDefinition().GetLevel());
  const fint rotation = UnitUtils::GetUnitLookAtAngle(opponent, useInfo.targetPosition);
  // Each unit gets the same requested position, and BuildUnit looks for a free place whenever that
  // one collides. An amount of zero spawns nothing.
  for (int i = 0; i < GetDefinition().GetAmount(); i++) {
    UnitFactory::BuildUnit(*useInfo.simulation, useInfo.GetCasterTeam(), useInfo.targetPosition, rotation,
                           *unit, unitLevel, fint::zero);
  }
}

bool PowerUpSpawnMovableTrackObject::CanUse(const PowerUpUseInfo& useInfo) {
  return UnitUtils::GetMothership(*useInfo.simulation, useInfo.GetTargetTeam(*this)).IsPresent();
}

void PowerUpSpawnMovableTrackObject::OnUse(const PowerUpUseInfo& useInfo) {
  const MothershipUnit* mothership =
      UnitUtils::GetMothership(*useInfo.simulation, useInfo.GetTargetTeam(*this)).ValueOrDefault();
  if (mothership == nullptr) return;
  const TrackTransform& ship = mothership->GetTrackTransform();
  Track& track = ship.GetTrack();

  // It starts behind the ship, just out of its reach, and then two metres towards the target's side.
  const fint outOfReach = TrackUnit::PickupItemsRadius + fint::step;
  const fint behind = track.ClampedTrackPosition(ship.GetTrackDirection() == TrackDirection::Backward
                                                     ? ship.GetTrackPosition() + outOfReach
                                                     : ship.GetTrackPosition() - outOfReach);
  const bool forward =
      TrackUtils::IsInFront(ship.GetTrackPositionNormalized(),
                            track.GetClosestTrackPosition(useInfo.targetPosition).normalizedPosition);
  // For a ship flying forward at 10 m, behind is just under 9.5 m, so the object starts near 11.5
  // m or 7.5 m. Both are outside the half metre in which the ship would pick it up at once.
  const fint start = behind + (forward ? fint::two : -fint::two);
  const fint speed = GetDefinition().GetSpeed();
  const IPowerUpLevelDefinition& level = *GetDefinition().GetLevelDefinition(GetLevelDefinition().GetLevel());
  // The factory takes a fraction of the track's length, so the metres are divided. The sign of the
  // speed carries the direction of flight.
  TrackObjectFactory::BuildMovableTrackObject(
      track, GetDefinition().GetTrackObjectId(), start / track.GetLength(), ship.GetTrackLaneNumber(),
      useInfo.GetCasterTeam(), level.GetDamage(), level.GetMainShipsDamage(), forward ? speed : -speed);
}

}  // namespace GameBattle
