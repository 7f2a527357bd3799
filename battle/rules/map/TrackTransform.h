#pragma once

#include <vector>

#include "battle/rules/map/TrackTypes.h"
#include "simulation/world/WorldTransform.h"

namespace GameBattle {

struct TrackTransformParameters : SimulationParameters {
  Track* track = nullptr;
  fint trackPositionNormalized;  // may lie outside 0 to 1
  fint trackLane;                // fractions lie between two lanes
  TrackDirection trackDirection = TrackDirection::Forward;
  bool solid = true;    // takes part in blocking
  bool dynamic = true;  // only goes into the hash
  fint dynamicRadius = fint::one;
  int collisionMask = Mask(CollisionMaskType::Ground);
};

/// A listener without callbacks so far.
class TrackTransformListener {
public:
  virtual ~TrackTransformListener() = default;
};

/// Where an entity is on its track. Keeps the world transform on the matching point of the lane, facing the
/// way the entity flies, and knows what ahead of it blocks its way.
class TrackTransform final : public SimulationComponent {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.TrackTransform";

  TrackTransformListener* trackTransformListener = nullptr;

  Track& GetTrack() const { return *track; }
  fint GetTrackLane() const { return trackLane; }
  int GetTrackLaneNumber() const { return trackLane.Round().ToInt(); }
  /// The position along the track in metres, not wrapped into one loop.
  fint GetTrackPosition() const { return trackPosition; }
  fint GetTrackPositionNormalized() const;
  TrackDirection GetTrackDirection() const { return trackDirection; }
  void SetTrackDirection(TrackDirection direction);
  bool IsSolid() const { return solid; }
  bool IsDynamic() const { return dynamic; }
  fint GetDynamicRadius() const { return dynamicRadius; }
  int GetCollisionMask() const { return collisionMask; }
  /// The unit or object that flies here, or none.
  WorldEntity* GetWorldEntity() const { return worldEntity; }

  FVector2 GetWorldPosition() const;
  // The track's normal here, for the direction in which the entity flies.
  FVector2 GetWorldPositionNormal() const;
  FVector2 GetWorldPositionForward() const;

  /// Moves to the new place unless something blocks it.
  bool MoveTo(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities);
  bool CanMoveTo(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities);
  /// Whether the new place is free; only transforms ahead in that direction block.
  bool CanMoveTo(fint newTrackLane, fint newTrackPosition, TrackDirection direction,
                 bool ignoreDynamicEntities);

protected:
  void OnInitDependencies() override;
  void OnInit(const SimulationParameters* parameters) override;
  void OnDestroy() override;
  void OnUpdateSimulationHash(ISimulationHashStream& hashStream) override;

private:
  FVector2 AsItFlies(FVector2 direction) const;
  void UpdateWorldTransform();
  /// Whether nothing near the new place blocks this transform.
  template <class Blocks>
  bool IsWayFree(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities, Blocks&& blocks);
  bool LiesAhead(const TrackTransform& other, TrackDirection direction) const;

  Track* track = nullptr;
  fint trackLane;
  fint trackPosition;
  bool solid = true;
  bool dynamic = true;
  fint dynamicRadius;
  int collisionMask = 0;
  TrackDirection trackDirection = TrackDirection::Forward;
  WorldTransform* transform = nullptr;
  WorldEntity* worldEntity = nullptr;
  std::vector<TrackTransform*> tmpTrackTransforms;  // scratch
};

}  // namespace GameBattle
