#pragma once

#include "battle/rules/map/Track.h"
#include "simulation/kernel/SimulationComponentManagerTemplate.h"

namespace GameBattle {

/// The registry of the battle's tracks, in the order they were added.
class TrackManager final : public SimulationComponentManagerTemplate<Track> {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.TrackManager";

  const std::vector<Track*>& GetTracks() const { return components; }
  // These getters return null when there is no such track.
  Track* GetFirstTrack();
  Track* GetMainShipsTrack();
  Track* GetDynamicLaneTrack();
  /// The first track of exactly this type; `Any` finds none.
  Track* GetTrack(TrackType trackType) const;
  /// The nearest lane point of the tracks of a type.
  Optional<TrackPosition> GetClosestTrackPosition(TrackType trackType, FVector2 worldPos,
                                                  fint laneOffset) const;

private:
  // Cached on first use, and looked up again once destroyed.
  Track* firstTrack = nullptr;
  Track* mainShipsTrack = nullptr;
  Track* dynamicLanesTrack = nullptr;
};

}  // namespace GameBattle
