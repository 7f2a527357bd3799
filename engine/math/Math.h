#pragma once

// Interpolation and steady movement of floats, angles and vectors. Angles are in degrees.

#include <algorithm>

#include "engine/math/Vector.h"

namespace GantryEngine::Math {

constexpr float Clamp01(float value) { return std::clamp(value, 0.0F, 1.0F); }

/// Linear interpolation of floats or vectors that goes on beyond both ends.
template <class T>
constexpr T LerpUnclamped(T from, T to, float t) {
  return from + (to - from) * t;
}
/// Linear interpolation; `t` is clamped to 0…1.
constexpr float Lerp(float from, float to, float t) { return LerpUnclamped(from, to, Clamp01(t)); }
/// Spherical interpolation: the direction turns evenly and the length changes linearly. `t` is clamped to
/// 0…1.
Vector3 Slerp(Vector3 from, Vector3 to, float t);

/// Moves a value towards a target by at most `maxDelta`, and lands on it exactly.
float MoveTowards(float current, float target, float maxDelta);
Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDelta);

/// The shortest turn from one angle to another, above -180 and up to 180.
float DeltaAngle(float from, float to);
/// Like MoveTowards for angles, the shorter way round.
float MoveTowardsAngle(float current, float target, float maxDelta);

/// Follows a target like a critically damped spring, without overshooting, in about `smoothTime` seconds. The
/// caller keeps `velocity` from frame to frame.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);

}  // namespace GantryEngine::Math
