/*
 * Steps and blends values without keeping state; SmoothDamp's velocity lives with the caller. The
 * angle functions build on the plain ones: MoveTowardsAngle takes its turn from DeltaAngle and its
 * step from MoveTowards.
 */
#include "engine/math/Math.h"

#include <cmath>

namespace GantryEngine::Math {

Vector3 Slerp(Vector3 from, Vector3 to, float t) {
  t = Clamp01(t);
  const Vector3 start = from.GetNormalized();
  const Vector3 end = to.GetNormalized();
  // A zero vector has no direction to turn, so the blend is straight.
  if (start == Vector3::zero || end == Vector3::zero) return Vector3::Lerp(from, to, t);

  const float cosine = Vector3::Dot(start, end);
  // The part of end at right angles to start. Its length is the sine of the angle between them,
  // which atan2 below combines with the cosine.
  const Vector3 across = end - start * cosine;
  Vector3 side = across.GetNormalized();
  if (side == Vector3::zero) {
    if (cosine > 0) return Vector3::Lerp(from, to, t);
    // Opposite directions turn about the vertical, unless they are vertical themselves.
    side = Vector3::Cross(std::abs(start.y) < 0.99F ? Vector3::up : Vector3::right, start).GetNormalized();
  }
  const float angle = std::atan2(across.GetMagnitude(), cosine) * t;
  return (start * std::cos(angle) + side * std::sin(angle)) * Lerp(from.GetMagnitude(), to.GetMagnitude(), t);
}

float MoveTowards(float current, float target, float maxDelta) {
  if (std::abs(target - current) <= maxDelta) return target;
  return current + (target < current ? -maxDelta : maxDelta);
}

Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDelta) {
  const float distance = Vector3::Distance(current, target);
  // The test for 0 matters when maxDelta is negative, where the division would otherwise be by
  // zero.
  return distance <= maxDelta || distance == 0 ? target
                                               : current + (target - current) * (maxDelta / distance);
}

float DeltaAngle(float from, float to) {
  // From 350 to 10 the difference of -340 becomes 20. A half turn may come out with either sign,
  // so -180 is folded into 180.
  const float delta = std::remainder(to - from, 360.0F);
  return delta == -180 ? 180 : delta;
}

float MoveTowardsAngle(float current, float target, float maxDelta) {
  const float delta = DeltaAngle(current, target);
  // Within reach the target itself is returned, otherwise the sum is not wrapped: from 350 to 10,
  // a maxDelta of 15 gives 365 and one of 30 gives 10.
  return std::abs(delta) <= maxDelta ? target : MoveTowards(current, current + delta, maxDelta);
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
  // The exact solution of the spring's equation, so the result does not depend on the frame rate.
  const float frequency = 2 / std::max(smoothTime, 1e-4F);
  const float offset = current - target;
  const float drift = (velocity + frequency * offset) * deltaTime;
  const float decay = std::exp(-frequency * deltaTime);
  const float nextOffset = (offset + drift) * decay;
  // A change of sign means the target was passed, which a high incoming velocity can cause. The
  // value then stops on the target with no velocity left.
  const bool overshoots = offset * nextOffset < 0;
  velocity = overshoots ? 0 : (velocity - frequency * drift) * decay;
  return overshoots ? target : target + nextOffset;
}

}  // namespace GantryEngine::Math
