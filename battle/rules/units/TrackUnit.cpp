/*
 * Moves a unit along its lane, one step for each UpdateTrackPosition call. It tries its own speed
 * first, then that of the unit in its way, and otherwise stays where it is. The speed of the last
 * successful move is kept, because followers copy it and GetFutureTrackPosition predicts with it.
 * After the move the unit touches a track object within its reach.
 */
#include "battle/rules/units/TrackUnit.h"

#include "battle/rules/entities/TrackObject.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/units/UnitBrains.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void TrackUnit::OnInitDependencies() {
  Unit::OnInitDependencies();
  trackTransform = GetComponent<TrackTransform>();
}

void TrackUnit::OnInit(const SimulationParameters* parameters) {
  Unit::OnInit(parameters);
  // Followers and predictions may ask for the speed before the first move, so it starts at the
  // unit's own.
  lastSpeed = GetMoveSpeed();
}

std::unique_ptr<UnitBrain> TrackUnit::GetNewBrain() { return std::make_unique<UnitBrainTrackUnit>(*this); }

FVector2 TrackUnit::GetForward() const {
  const FVector2 forward = trackTransform->GetWorldPositionForward();
  return GetTrackDirection() == TrackDirection::Backward ? -forward : forward;
}

FVector2 TrackUnit::GetFutureTrackPosition(fint deltaTime) const {
  const fint sign = GetTrackDirection() == TrackDirection::Backward ? -fint::one : fint::one;
  const fint position = trackTransform->GetTrackPosition() + sign * lastSpeed * deltaTime;
  return trackTransform->GetTrack().GetInterpolatedLanePosition(trackTransform->GetTrackLane(), position);
}

// The track is a loop. On a track of 100 m, a step of 1 m from 99.5 leads to 0.5, and the same
// step backward from 0.5 leads to 99.5. It wraps once, so a step must be shorter than the track.
fint TrackUnit::GetNextPosition(fint speed) const {
  const fint length = trackTransform->GetTrack().GetLength();
  const fint position = trackTransform->GetTrackPosition();
  const fint distance = speed * GetSimulationTime().GetDeltaTime();
  if (GetTrackDirection() == TrackDirection::Backward) {
    const fint next = position - distance;
    return next < fint::zero ? next + length : next;
  }
  const fint next = position + distance;
  return next > length ? next - length : next;
}

void TrackUnit::UpdateTrackPosition() {
  const fint lane = trackTransform->GetTrackLane();
  const auto isFree = [&](fint position) {
    return trackTransform->CanMoveTo(lane, position, GetTrackDirection(), false);
  };
  fint speed = GetMoveSpeed();
  fint next = GetNextPosition(speed);
  bool moves = isFree(next);
  if (!moves) {
    // Keeps pace with the unit in its way, if that leaves room enough.
    const TrackUnit* blocker = trackTransform->GetTrack().GetFirstComponentInRadius<TrackUnit>(
        lane, next, trackTransform->GetDynamicRadius(), this);
    if (blocker != nullptr) {
      speed = blocker->lastSpeed;
      next = GetNextPosition(speed);
      moves = isFree(next);
    }
  }
  // A blocked unit leaves lastSpeed and spawning as they were.
  if (moves) {
    spawning = false;
    lastSpeed = speed;
  }
  // The transform is told to move even when the unit stays, with its present position as the goal.
  trackTransform->MoveTo(lane, moves ? next : trackTransform->GetTrackPosition(), true);
  HitTrackObjects();
}

void TrackUnit::HitTrackObjects() {
  // One object is considered in each step. If its mask shares no bit with the unit's, nothing is
  // hit.
  TrackObject* object = trackTransform->GetTrack().GetFirstComponentInRadius<TrackObject>(
      trackTransform->GetTrackLane(), trackTransform->GetTrackPosition(), PickupItemsRadius, nullptr);
  if (object != nullptr &&
      (object->GetTrackTransform().GetCollisionMask() & trackTransform->GetCollisionMask()) != 0)
    object->HitByTrackUnit(*this);
}

void TrackUnit::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  trackTransform->UpdateSimulationHash(hashStream);
  Unit::OnUpdateSimulationHash(hashStream);
}

}  // namespace GameBattle
