/*
 * Looks up tracks by type or by distance among the registered components. The getters for single
 * tracks keep their last answer and search again once it is no longer live, so a missing track is
 * searched for on each call.
 */
#include "battle/rules/map/TrackManager.h"

#include <algorithm>

namespace GameBattle {

Track* TrackManager::GetFirstTrack() {
  if (IsLive(firstTrack)) return firstTrack;
  const auto place = std::find_if(components.begin(), components.end(), IsLive<Track>);
  return firstTrack = place == components.end() ? nullptr : *place;
}

Track* TrackManager::GetMainShipsTrack() {
  if (!IsLive(mainShipsTrack)) mainShipsTrack = GetTrack(TrackType::MainShips);
  return mainShipsTrack;
}

Track* TrackManager::GetDynamicLaneTrack() {
  if (!IsLive(dynamicLanesTrack)) dynamicLanesTrack = GetTrack(TrackType::DynamicLanes);
  return dynamicLanesTrack;
}

Track* TrackManager::GetTrack(TrackType trackType) const {
  for (Track* track : components)
    if (track->GetTrackType() == trackType) return track;
  return nullptr;
}

// Asks each matching track for its own nearest point and keeps the closest by squared distance. On
// a tie the track added first wins, and without a match the result stays without a value.
Optional<TrackPosition> TrackManager::GetClosestTrackPosition(TrackType trackType, FVector2 worldPos,
                                                              fint laneOffset) const {
  Optional<TrackPosition> best;
  fint bestDistance = fint::MaxValue;
  for (Track* track : components) {
    if (trackType != TrackType::Any && track->GetTrackType() != trackType) continue;
    const TrackPosition position = track->GetClosestTrackPosition(worldPos, laneOffset);
    const fint distance = (position.worldPosition - worldPos).GetSqrMagnitude();
    if (distance >= bestDistance) continue;
    best = Solvane::Just(position);
    bestDistance = distance;
  }
  return best;
}

}  // namespace GameBattle
