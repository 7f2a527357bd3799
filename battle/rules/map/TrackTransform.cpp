/*
 * Keeps an entity's lane and its distance along a track, and derives its world position and facing
 * from them. A move is first checked against solid neighbours on the same track, then stored, then
 * written to the world transform. OnInit registers the transform with its track and OnDestroy
 * takes it out again, which is how neighbours find one another. OnInitDependencies has to run
 * before OnInit, since placing the entity needs its world transform.
 */
#include "battle/rules/map/TrackTransform.h"

#include <algorithm>

#include "battle/rules/map/Track.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void TrackTransform::OnInitDependencies() {
  transform = GetComponent<WorldTransform>();
  worldEntity = GetComponent<WorldEntity>();
}

void TrackTransform::OnInit(const SimulationParameters* parameters) {
  const auto& start = ParametersAs<TrackTransformParameters>(parameters);
  track = start.track;
  trackLane = start.trackLane;
  // Turns the share of the loop into metres: 0.25 on a track of 200 metres gives 50. Nothing wraps
  // the result, so 1.25 gives 250.
  trackPosition = track->GetLength() * start.trackPositionNormalized;
  solid = start.solid;
  dynamic = start.dynamic;
  dynamicRadius = start.dynamicRadius;
  collisionMask = start.collisionMask;
  trackDirection = start.trackDirection;
  // The entity is placed before it is registered, so the track receives it with position and
  // facing already set.
  UpdateWorldTransform();
  track->AddTrackTransform(*this);
}

void TrackTransform::OnDestroy() {
  // The track is still null if OnInit never ran.
  if (track != nullptr) track->RemoveTrackTransform(*this);
}

void TrackTransform::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  hashStream.SetFieldValue("trackLane", trackLane);
  hashStream.SetFieldValue("trackPosition", trackPosition);
  hashStream.SetFieldValue("solid", solid);
  hashStream.SetFieldValue("dynamic", dynamic);
  hashStream.SetFieldValue("dynamicRadius", dynamicRadius);
  hashStream.SetFieldValue("collisionMask", collisionMask);
}

fint TrackTransform::GetTrackPositionNormalized() const { return trackPosition / track->GetLength(); }

void TrackTransform::SetTrackDirection(TrackDirection direction) {
  if (direction == trackDirection) return;
  trackDirection = direction;
  // LookAt takes a point, not a direction, hence the position plus the forward vector. The entity
  // turns on the spot.
  transform->LookAt(transform->GetPosition() + GetWorldPositionForward());
}

FVector2 TrackTransform::GetWorldPosition() const {
  return track->GetInterpolatedLanePosition(trackLane, trackPosition);
}

FVector2 TrackTransform::GetWorldPositionNormal() const {
  return AsItFlies(track->GetInterpolatedLanePositionNormal(trackLane, trackPosition));
}

FVector2 TrackTransform::GetWorldPositionForward() const {
  return AsItFlies(track->GetInterpolatedLanePositionForward(trackLane, trackPosition));
}

FVector2 TrackTransform::AsItFlies(FVector2 direction) const {
  return trackDirection == TrackDirection::Backward ? -direction : direction;
}

void TrackTransform::UpdateWorldTransform() {
  // Every ship comes here in every step, so the spline is evaluated once for position and direction.
  const SplinePositionInfo info = track->GetMainSpline().GetInterpolatedPosition(trackPosition, true);
  // The lane offset follows the track's own normal, not one flipped by AsItFlies, so turning round
  // does not throw the entity across to the other side. The move comes first because LookAt starts
  // from the position it sets.
  transform->MoveTo(info.position + info.normal * track->GetLaneOffset(trackLane), true);
  transform->LookAt(transform->GetPosition() + AsItFlies(info.forward));
}

// On false nothing has changed.
bool TrackTransform::MoveTo(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities) {
  if (!CanMoveTo(newTrackLane, newTrackPosition, ignoreDynamicEntities)) return false;
  trackLane = newTrackLane;
  trackPosition = newTrackPosition;
  UpdateWorldTransform();
  return true;
}

bool TrackTransform::CanMoveTo(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities) {
  return IsWayFree(newTrackLane, newTrackPosition, ignoreDynamicEntities,
                   [](const TrackTransform&) { return true; });
}

bool TrackTransform::CanMoveTo(fint newTrackLane, fint newTrackPosition, TrackDirection direction,
                               bool ignoreDynamicEntities) {
  return IsWayFree(newTrackLane, newTrackPosition, ignoreDynamicEntities,
                   [&](const TrackTransform& other) { return LiesAhead(other, direction); });
}

template <class Blocks>
bool TrackTransform::IsWayFree(fint newTrackLane, fint newTrackPosition, bool ignoreDynamicEntities,
                               Blocks&& blocks) {
  if (ignoreDynamicEntities || !solid) return true;
  // The search is centred on the new place and uses this transform's own radius, not that of the
  // others.
  track->GetTrackTransformsInRadius(newTrackLane, newTrackPosition, dynamicRadius, tmpTrackTransforms);
  return std::none_of(tmpTrackTransforms.begin(), tmpTrackTransforms.end(), [&](const TrackTransform* other) {
    // This transform is on the track too, so it has to skip itself. Masks block when they share a
    // bit: 3 and 2 do, 1 and 2 do not.
    return other != this && other->solid && (other->collisionMask & collisionMask) != 0 && blocks(*other);
  });
}

// Ahead is judged from the current position, not from the new one. In a tie the direction plays no
// part and just one of the pair is held up: of ids 7 and 9, 9 blocks 7 but 7 does not block 9.
bool TrackTransform::LiesAhead(const TrackTransform& other, TrackDirection direction) const {
  const fint distance = track->SignedTrackPositionsDistance(trackPosition, other.trackPosition);
  // Of two at the same position, the one created later blocks.
  if (distance == fint::zero) return GetEntity()->GetId() < other.GetEntity()->GetId();
  return direction == TrackDirection::Forward ? distance > fint::zero : distance < fint::zero;
}

}  // namespace GameBattle
