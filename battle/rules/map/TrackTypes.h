#pragma once

// The records that describe tracks. A track position is a length along the loop in metres, counted from the
// first waypoint; a normalized one is its share of the whole loop, 0 to 1. Lanes count from 0.

#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"
#include "simulation/kernel/SimulationTemplate.h"

namespace GameBattle {

enum class TrackType {
  MainShips = 0,     // the loop of the motherships, companions and track units
  DynamicLanes = 1,  // an inner loop that units follow around the map's centre
  Any = 2            // in queries: every track
};
constexpr auto EnumTable(TrackType) {
  return EnumMembers<TrackType>({{"MainShips", TrackType::MainShips},
                                 {"DynamicLanes", TrackType::DynamicLanes},
                                 {"Any", TrackType::Any}});
}

/// Forward is towards growing track positions.
enum class TrackDirection { Forward = 0, Backward = 1 };
constexpr auto EnumTable(TrackDirection) {
  return EnumMembers<TrackDirection>(
      {{"Forward", TrackDirection::Forward}, {"Backward", TrackDirection::Backward}});
}

struct TrackWaypoint {
  FVector2 position;
  fint tension;
  fint precision;  // metres between the samples of the piece that starts here
};

struct TrackLaneConfiguration {
  PlayerTeam playerTeam = PlayerTeam::None;
  bool canDeployUnits = true;
  TrackDirection direction = TrackDirection::Forward;
};

/// A mothership to place.
struct TrackUnitConfiguration {
  PlayerTeam playerTeam = PlayerTeam::None;
  fint normalizedPosition;
  int laneNumber = 0;
  TrackDirection direction = TrackDirection::Forward;
};

struct TrackParameters : SimulationParameters {
  int trackNumber = 0;
  fint laneWidth;
  TrackType trackType = TrackType::MainShips;
  const IBattleConstants* battleConstants = nullptr;
  const IUnitDefinition* mainTrackUnitDefinition = nullptr;
  std::vector<const IUnitDefinition*> companionTrackUnitsDefinitions;  // used in turn
  std::vector<TrackWaypoint> waypoints;
  std::vector<TrackLaneConfiguration> trackLanes;
  std::vector<TrackUnitConfiguration> trackUnits;
};

/// The closest point of a lane.
struct TrackPosition {
  Track* track = nullptr;  // null: no position was found
  fint position;
  fint normalizedPosition;
  FVector2 worldPosition;
  int laneNumber = 0;
  fint laneWidth;
  TrackDirection laneDirection = TrackDirection::Forward;
};

struct TrackWorldPositionOnly {
  Track* track = nullptr;  // none: nothing was found
  FVector2 worldPosition;
};

namespace TrackUtils {
/// Whether `target` lies in the half loop ahead of `origin`. Both are normalized.
constexpr bool IsInFront(fint origin, fint target) {
  const fint end = origin + fint::half;
  if (end <= fint::one) return target > origin && target <= end;
  return target > origin || target <= end - fint::one;
}
}  // namespace TrackUtils

}  // namespace GameBattle
