// The battle simulation view's answers to where a dragged card may land.

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleSimulationView.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"

namespace Game {

namespace {

constexpr fint TRACK_UNIT_SEARCH_RADIUS = fint::CreateFromInt(5);
constexpr int DEPLOY_BISECTION_STEPS = 5;

// Throws instead of returning null, so the queries below can use the result without a check of
// their own.
const BattleSimulation& GetQueriedBattle() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (battle == nullptr) throw InvalidOperationException("No battle is running");
  return *battle;
}

/// The first of the nearest candidates, or null.
TrackUnit* FindNearestTrackUnit(const std::vector<TrackUnit*>& candidates, FVector2 position) {
  // Compares by distance to the position. On a tie the earlier candidate wins, and an empty list
  // gives the end iterator, which becomes null below.
  const auto nearest = std::ranges::min_element(candidates, std::less(), [&](const TrackUnit* unit) {
    return FVector2::Distance(unit->GetPosition(), position);
  });
  return nearest == candidates.end() ? nullptr : *nearest;
}

/// Bisects a line for the farthest deploy position on it that has room for a unit.
std::optional<FVector2> FindRoomAlong(const IUnitDefinition& unit, FVector2 from, FVector2 direction,
                                      fint upper) {
  // Stays empty if none of the probes has room, which the caller takes as a refusal.
  std::optional<FVector2> found;
  fint lower;
  for (int step = 0; step < DEPLOY_BISECTION_STEPS; ++step) {
    // With lower at 0 and upper at 8, probes that all have room fall at 4, 6, 7, 7.5 and 7.75. If
    // the one at 4 is full, the next is at 2. The upper end itself is not probed.
    const fint middle = (lower + upper) * fint::half;
    // The point is converted before the test, so the position returned is the very one that was
    // found to have room.
    const FVector2 candidate =
        GetQueriedBattle().ConvertWorldPositionToDeployUnitsPosition(from + direction * middle, &unit);
    if (GetQueriedBattle().GetManager()->HasRoomForUnit(candidate, unit)) {
      lower = middle;
      found = candidate;
    } else {
      upper = middle;
    }
  }
  return found;
}

/// Whether a unit, or a mere point, would touch the main track.
bool TouchesMainTrack(const IUnitDefinition* unit, FVector2 position) {
  const BattleManager& manager = *GetQueriedBattle().GetManager();
  if (unit != nullptr) return manager.IsPositionInTrack(position, *unit);
  // A bare point counts as touching up to and including one track width from the closest track
  // position. If there is no such position, the answer is false.
  const auto isNear = [&](FVector2 closest) {
    return FVector2::Distance(position, closest) <= GamePlayer::GameData::GetGameConstants().GetTrackWidth();
  };
  return manager.GetClosestTrackPosition(position, nullptr).Map(isNear).ValueOr(false);
}

}  // namespace

FVector2 BattleSimulationView::GetClosestAvailableUnitsDeployArea(FVector2 originalWorldPos,
                                                                  const IUnitDefinition* unit) const {
  return GetQueriedBattle().ConvertWorldPositionToDeployUnitsPosition(originalWorldPos, unit);
}

// The unit definition plays no part here. Track units within the search radius compete, and null
// comes back if there are none.
TrackUnit* BattleSimulationView::GetClosestAvailableTrackUnit(FVector2 originalWorldPos,
                                                              const IUnitDefinition*) const {
  std::vector<TrackUnit*> candidates;
  GetQueriedBattle().GetWorld()->GetComponentsInRadius(originalWorldPos, TRACK_UNIT_SEARCH_RADIUS,
                                                       candidates);
  return FindNearestTrackUnit(candidates, originalWorldPos);
}

// Unlike the search by radius, this one considers the team's units at whatever distance they are.
TrackUnit* BattleSimulationView::GetClosestAvailableTrackUnit(FVector2 originalWorldPos,
                                                              PlayerTeam playerTeam,
                                                              bool mustBeMothership) const {
  std::vector<TrackUnit*> candidates;
  for (Unit* unit : GetQueriedBattle().GetEntitiesManager()->GetPlayerTeamUnits(playerTeam))
    if (TrackUnit* ship = mustBeMothership ? EntityAs<MothershipUnit>(unit) : EntityAs<TrackUnit>(unit))
      candidates.push_back(ship);
  return FindNearestTrackUnit(candidates, originalWorldPos);
}

// Settles the position in stages: convert the wished point, pull it back within reach of the
// mothership, look for room closer to the ship, and finally refuse the track. Each stage works on
// the result of the one before, so their order matters. An empty result means that the card cannot
// land.
Optional<FVector2> BattleSimulationView::GetClosestAvailableNearMothershipDeployPosition(
    PlayerTeam playerTeam, FVector2 originalWorldPos, const IUnitDefinition* unit, fint radius, fint castTime,
    bool excludeTrack) const {
  const World& world = *GetQueriedBattle().GetWorld();
  FVector2 position = GetClosestAvailableUnitsDeployArea(originalWorldPos, unit);
  const TrackUnit* ship = GetClosestAvailableTrackUnit(originalWorldPos, playerTeam, true);
  if (ship == nullptr || !world.IsValidPosition(position)) return {};

  const FVector2 origin = ship->GetPosition();
  // The direction follows the wished point, not the converted one, and serves both the pull back
  // and the search for room.
  const FVector2 direction = (originalWorldPos - origin).GetNormalized();
  // The radius shrinks by the way the ship can cover during the cast and one time unit more.
  // Radius 10, speed 1 and cast time 2 leave a reach of 7.
  const fint reach = radius - ship->GetMoveSpeed() * (castTime + fint::one);
  fint distance = FVector2::Distance(origin, position);
  if (distance > reach) {
    distance = reach;
    // Conversion may move the shortened point, so its validity is checked again.
    position = GetClosestAvailableUnitsDeployArea(origin + direction * reach, unit);
    if (!world.IsValidPosition(position)) return {};
  }
  // Without a unit there is nothing to make room for. Otherwise the search starts only when the
  // spot is full, and its upper end is the distance already cut to the reach.
  if (unit != nullptr && !GetQueriedBattle().GetManager()->HasRoomForUnit(position, *unit)) {
    const auto room = FindRoomAlong(*unit, origin, direction, distance);
    if (!room) return {};
    position = *room;
  }
  // Tested last, because the stages above can still move the position.
  if (excludeTrack && TouchesMainTrack(unit, position)) return {};
  return Just(position);
}

}  // namespace Game
