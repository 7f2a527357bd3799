#pragma once

// A closed loop with parallel lanes on which ships and track objects fly. It never changes once it is built;
// only the list of what stands on it does. Building it also places the motherships and their companions.

#include <array>
#include <string>
#include <vector>

#include "battle/rules/entities/WorldEntity.h"
#include "battle/rules/map/AABB.h"
#include "battle/rules/map/CanonicalSpline.h"
#include "battle/rules/map/TrackSpaceSubdivisions.h"
#include "battle/rules/map/TrackTransform.h"

namespace GameBattle {

class Track final : public SimulationBehavior {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.Track";

  const CanonicalSpline& GetMainSpline() const { return mainSpline; }
  int GetTrackNumber() const { return trackNumber; }
  fint GetLaneWidth() const { return laneWidth; }
  TrackType GetTrackType() const { return trackType; }
  const std::vector<TrackLaneConfiguration>& GetTrackLanes() const { return trackLanes; }
  int GetTrackLanesCount() const { return static_cast<int>(trackLanes.size()); }
  const AABB& GetBounds() const { return bounds; }
  fint GetLength() const { return mainSpline.GetTotalLength(); }

  /// Everything on this track, in the order of its registration.
  const std::vector<TrackTransform*>& GetTrackTransforms() const { return trackTransforms; }
  void AddTrackTransform(TrackTransform& transform);
  void RemoveTrackTransform(TrackTransform& transform);

  /// Wraps a track position into one loop.
  fint ClampedTrackPosition(fint position) const { return ClampedTrackPosition(position, GetLength()); }
  static fint ClampedTrackPosition(fint position, fint length);
  /// The distance the shorter way around; positive when `to` lies ahead.
  fint SignedTrackPositionsDistance(fint from, fint to) const {
    return SignedTrackPositionsDistance(from, to, GetLength());
  }
  static fint SignedTrackPositionsDistance(fint from, fint to, fint length);
  fint TrackPositionsDistance(fint from, fint to) const {
    return FMath::Abs(SignedTrackPositionsDistance(from, to));
  }

  /// A lane's offset from the centre line in metres, positive on the side of the normal.
  fint GetLaneOffset(fint trackLane) const;
  FVector2 GetInterpolatedOffsetedLanePosition(fint laneOffset, fint trackPosition) const;
  FVector2 GetInterpolatedLanePosition(fint trackLane, fint trackPosition) const {
    return GetInterpolatedOffsetedLanePosition(GetLaneOffset(trackLane), trackPosition);
  }
  // The track's normal at a position, which is the same on every lane.
  FVector2 GetInterpolatedLanePositionNormal(fint trackLane, fint trackPosition) const;
  FVector2 GetInterpolatedLanePositionForward(fint trackLane, fint trackPosition) const;

  /// Fills the list with the transforms on the lane within `radius`, including the caller's own.
  void GetTrackTransformsInRadius(fint trackLane, fint trackPosition, fint radius,
                                  std::vector<TrackTransform*>& toReturn) const;
  /// The first unit or object of type T within the radius, or null.
  template <class T>
  T* GetFirstComponentInRadius(fint trackLane, fint trackPosition, fint radius,
                               const T* componentToIgnore) const;

  /// The nearest point of the lane. Its track position is the middle of the sampled segment it lies on.
  TrackPosition GetClosestTrackPosition(FVector2 worldPos, fint laneOffset = fint::zero);
  /// Where the line crosses the lane.
  TrackWorldPositionOnly GetTrackIntersectionPoint(FVector2 fromWorldPos, FVector2 toWorldPos,
                                                   fint laneOffset);

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;

private:
  /// A run of segments, from `first` to before `end`, that a search can skip as a whole.
  struct Stretch {
    AABB box;
    std::size_t first, end;
  };
  static constexpr std::size_t STRETCH_SEGMENTS = 4;

  void BuildTrack();
  /// A sampled point of the loop, moved onto a lane.
  FVector2 GetSample(std::size_t index, fint laneOffset) const;
  std::size_t FindClosestSegment(FVector2 worldPos, fint laneOffset) const;
  bool IsNear(const TrackTransform& transform, int lane, fint trackPosition, fint radius) const {
    return transform.GetTrackLaneNumber() == lane &&
           TrackPositionsDistance(transform.GetTrackPosition(), trackPosition) < radius;
  }

  // Places the main ships; defined in TrackShips.cpp.
  void AddMainTrackUnits(const TrackParameters& parameters);
  void AddCompanionUnits(const TrackParameters& parameters, MothershipUnit& mothership, int playerLevel);
  fint GetCompanionPositionNormalizedOffset(int companion, const IBattleConstants& battleConstants) const;

  int trackNumber = 0;
  fint laneWidth;
  TrackType trackType = TrackType::MainShips;
  std::vector<TrackWaypoint> waypoints;
  std::vector<std::array<std::string, 3>> waypointHashNames;
  CanonicalSpline mainSpline;
  std::vector<TrackLaneConfiguration> trackLanes;
  std::vector<TrackTransform*> trackTransforms;
  AABB bounds;
  std::vector<Stretch> stretches;  // the whole loop
  TrackSpaceSubdivisions subdivisions;
  PlayersManager* playersManager = nullptr;
  std::vector<const TrackSpaceSubdivisions::Subdivision*> tmpSubdivisions;  // scratch
};

template <class T>
T* Track::GetFirstComponentInRadius(fint trackLane, fint trackPosition, fint radius,
                                    const T* componentToIgnore) const {
  const int lane = trackLane.Round().ToInt();
  for (const TrackTransform* transform : trackTransforms) {
    if (!IsNear(*transform, lane, trackPosition, radius)) continue;
    T* component = EntityAs<T>(transform->GetWorldEntity());
    if (IsLive(component) && component != componentToIgnore) return component;
  }
  return nullptr;
}

}  // namespace GameBattle
