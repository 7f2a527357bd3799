/*
 * Makes rotations from an axis, Euler angles or a view direction, turns them back into angles, and
 * blends and compares them. The formulas expect unit quaternions, and a quaternion and its
 * negative stand for the same rotation, which Slerp and Angle allow for.
 */
#include "engine/math/Quaternion.h"

#include <algorithm>
#include <numbers>

namespace GantryEngine {

namespace {
constexpr float RADIANS = std::numbers::pi_v<float> / 180;
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  // Quaternions hold half the angle: 90 degrees about up give y and w of about 0.707.
  const float half = degrees * RADIANS / 2;
  const Vector3 v = axis.GetNormalized() * std::sin(half);
  return {v.x, v.y, v.z, std::cos(half)};
}

// Rolls about forward first, then pitches about right, then yaws about up. GetEulerAngles relies
// on this order.
Quaternion Quaternion::Euler(Vector3 degrees) {
  return AngleAxis(degrees.y, Vector3::up) * AngleAxis(degrees.x, Vector3::right) *
         AngleAxis(degrees.z, Vector3::forward);
}

Quaternion Quaternion::GetNormalized() const {
  const float length = std::sqrt(x * x + y * y + z * z + w * w);
  // Too short to divide by, so the default quaternion is returned.
  return length < 1e-6F ? Quaternion{} : Quaternion{x / length, y / length, z / length, w / length};
}

Vector3 Quaternion::GetEulerAngles() const {
  // From the elements of the rotation matrix that hold single angles.
  const float sinPitch = 2 * (w * x - y * z);
  const float forwardX = 2 * (x * z + w * y);
  const float forwardZ = 1 - 2 * (x * x + y * y);
  Vector3 angles;
  // Unlike asin, atan2 stays valid when rounding pushes sinPitch slightly beyond 1.
  angles.x = std::atan2(sinPitch, std::hypot(forwardX, forwardZ));
  if (std::abs(sinPitch) < 0.99999F) {
    angles.y = std::atan2(forwardX, forwardZ);
    angles.z = std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
  } else {  // straight up or down there is no roll to tell from yaw
    // Both arguments of the usual yaw formula are near 0 here, so the whole turn goes into yaw and
    // roll stays 0.
    angles.y = std::atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
  }
  const auto degrees = [](float radians) {
    const float angle = radians / RADIANS;
    // Brings negative angles into the positive turn: -30 becomes 330.
    return angle < 0 ? angle + 360 : angle;
  };
  return {degrees(angles.x), degrees(angles.y), degrees(angles.z)};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  const Vector3 z = forward.GetNormalized();
  if (z == Vector3::zero) return {};
  Vector3 x = Vector3::Cross(up, z).GetNormalized();
  // With up zero or parallel to the direction there is no sideways axis, so another reference is
  // used, chosen not to be parallel as well.
  if (x == Vector3::zero)
    x = Vector3::Cross(std::abs(z.y) > 0.9F ? Vector3::forward : Vector3::up, z).GetNormalized();
  const Vector3 y = Vector3::Cross(z, x);
  // The branches look for a large component to divide by, since s is four times that component and
  // a small one would magnify rounding. Unturned axes have a trace of 3, so s is 4 and w is 1.
  const float trace = x.x + y.y + z.z;
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  }
  if (x.x > y.y && x.x > z.z) {
    const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
    return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  }
  if (y.y > z.z) {
    const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
    return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
  }
  const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
  return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

Quaternion Quaternion::Slerp(Quaternion from, Quaternion to, float t) {
  t = std::clamp(t, 0.0F, 1.0F);
  float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
  // Negating one end keeps its rotation but takes the shorter way round.
  if (dot < 0) {
    to = {-to.x, -to.y, -to.z, -to.w};
    dot = -dot;
  }
  float a = 1 - t;
  float b = t;
  // Closer than this the sine nears 0, so the linear weights stay, and normalizing restores the
  // length.
  if (dot < 0.9995F) {
    const float angle = std::acos(dot);
    a = std::sin(a * angle) / std::sin(angle);
    b = std::sin(b * angle) / std::sin(angle);
  }
  return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b,
                    from.w * a + to.w * b}
      .GetNormalized();
}

float Quaternion::Angle(Quaternion a, Quaternion b) {
  // The absolute value makes opposite signs count as equal. A dot of 0.7071 is 45 degrees, doubled
  // to 90; the cut-off below also keeps acos from arguments above 1.
  const float dot = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
  return dot > 0.999999F ? 0 : 2 * std::acos(dot) / RADIANS;
}

}  // namespace GantryEngine
