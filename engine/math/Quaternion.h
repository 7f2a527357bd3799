#pragma once

#include "engine/math/Vector.h"

namespace GantryEngine {

/// A rotation. Euler angles are degrees about x, y and z, applied in the order z, x, y; a yaw (y) of 90 turns
/// forward to +x.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static Quaternion Euler(Vector3 degrees);
  static Quaternion AngleAxis(float degrees, Vector3 axis);
  /// The rotation that turns forward to a direction; the identity for a zero direction.
  static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::up);
  static Quaternion Slerp(Quaternion from, Quaternion to, float t);
  /// Degrees between two rotations.
  static float Angle(Quaternion a, Quaternion b);

  /// The Euler angles, each in [0, 360).
  Vector3 GetEulerAngles() const;
  constexpr Quaternion GetInverse() const { return {-x, -y, -z, w}; }
  Quaternion GetNormalized() const;

  /// Combines two rotations: first `b`, then `a`.
  friend constexpr Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  friend constexpr Vector3 operator*(Quaternion q, Vector3 v) {
    const Vector3 u{q.x, q.y, q.z};
    const Vector3 t = Vector3::Cross(u, v) * 2;
    return v + t * q.w + Vector3::Cross(u, t);
  }
  friend constexpr bool operator==(Quaternion, Quaternion) = default;
};

}  // namespace GantryEngine
