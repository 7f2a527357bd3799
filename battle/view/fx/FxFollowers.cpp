/*
 * Ties effect nodes to other nodes by position, by stretching between two ends, or by orientation.
 * The stretching components share one path: SetSourceTarget stores the ends and calls the virtual
 * UpdatePosition, which also runs in each late update. The laser hooks into that path by animating
 * the length multiplier while it grows and the source position while it ends.
 */
#include "battle/view/fx/FxFollowers.h"

#include "engine/math/Math.h"
#include "engine/registry/Value.h"
#include "engine/scene/Time.h"

namespace Game {

void SceneNodeFollower::Describe(Class<SceneNodeFollower>& c) {
  c.Name("Game.View.SceneNodeFollower").Extends<Component>();
  c.Field<&SceneNodeFollower::transformToFollow>("transformToFollow");
}

void SceneNodeFollower::OnLateUpdate() {
  if (transformToFollow) GetTransform().SetPosition(transformToFollow->GetPosition());
}

void FxSceneNodeFollower::Describe(Class<FxSceneNodeFollower>& c) {
  c.Name("Game.View.FxSceneNodeFollower").Extends<SceneNodeFollower>();
}

void FxSourceTarget::Describe(Class<FxSourceTarget>& c) {
  c.Name("Game.View.FxSourceTarget").Extends<Component>();
  c.Field<&FxSourceTarget::scaleDelta>("scaleDelta");
  c.Field<&FxSourceTarget::scaleMultiplier>("scaleMultiplier");
  c.Field<&FxSourceTarget::sourceToFollow>("sourceToFollow");
  c.Field<&FxSourceTarget::targetToFollow>("targetToFollow");
  c.Field<&FxSourceTarget::targetPosition>("targetPosition");
}

void FxSourceTarget::SetSourceTarget(Ref<Transform> source, Vector3 target) {
  // Stored before the call below, which places the node at once and, given no target transform,
  // reads this position.
  targetPosition = target;
  SetSourceTarget(source, Ref<Transform>());
}

void FxSourceTarget::SetSourceTarget(Ref<Transform> source, Ref<Transform> target) {
  sourceToFollow = source;
  targetToFollow = target;
  UpdatePosition();
}

void FxSourceTarget::UpdatePosition() {
  // When the source no longer exists, the node keeps its last place and scale.
  if (!sourceToFollow) return;
  const Vector3 source = GetSourcePosition();
  const Vector3 target = GetTargetPosition();
  Transform& place = GetTransform();
  place.SetPosition(source);
  place.LookAt(target);
  const Vector3 scale = place.GetLocalScale();
  // Only z follows the distance: at distance 6, with multiplier 0.5 and delta 1, it becomes 4.
  place.SetLocalScale({scale.x, scale.y, Vector3::Distance(source, target) * scaleMultiplier + scaleDelta});
}

Vector3 FxSourceTarget::GetTargetPosition() const {
  return targetToFollow ? targetToFollow->GetPosition() : targetPosition;
}

void FxLaser::Describe(Class<FxLaser>& c) { c.Name("Game.View.FxLaser").Extends<FxSourceTarget>(); }

void FxLaser::SetSourceTarget(Ref<Transform> source, Vector3 target, float seconds) {
  scaleTime = seconds;
  scaleMultiplier = 0;
  elapsedTime = 0;
  // The base class calls the overridden UpdatePosition, so the current frame's time already
  // counts: with 0.5 seconds and a delta time of 0.02 the beam starts at multiplier 0.04.
  FxSourceTarget::SetSourceTarget(source, target);
}

void FxLaser::EndShooting() {
  // The start is frozen here, so the slide onto the target no longer depends on where the source
  // moves.
  if (sourceToFollow) endingSourcePosition = GetSourcePosition();
  ending = true;
  elapsedTime = 0;
}

void FxLaser::UpdatePosition() {
  elapsedTime += GetTime().GetDeltaTime();
  // Growth stops when the end begins; a beam ended at multiplier 0.5 keeps it while its start
  // slides in.
  if (!ending && scaleMultiplier < 1) scaleMultiplier = GetProgress();
  FxSourceTarget::UpdatePosition();
}

Vector3 FxLaser::GetSourcePosition() const {
  if (!ending) return FxSourceTarget::GetSourcePosition();
  return Vector3::Lerp(endingSourcePosition, GetTargetPosition(), GetProgress());
}

// A time of zero counts as finished, which avoids the division and gives the full length at once.
float FxLaser::GetProgress() const { return scaleTime > 0 ? Math::Clamp01(elapsedTime / scaleTime) : 1; }

void FxLookAtTarget::Describe(Class<FxLookAtTarget>& c) {
  c.Name("Game.View.FxLookAtTarget").Extends<Component>();
  c.Field<&FxLookAtTarget::target>("target").Field<&FxLookAtTarget::targetPosition>("targetPosition");
}

void FxLookAtTarget::OnLateUpdate() {
  // The position is copied each time, so the node goes on looking at the last known place after
  // the transform is gone.
  if (target) targetPosition = target->GetPosition();
  if (targetPosition != Vector3::zero) GetTransform().LookAt(targetPosition);
}

}  // namespace Game
