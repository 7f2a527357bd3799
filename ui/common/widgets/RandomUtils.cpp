/*
 * Draws random points in circles, rings and rectangles in space. The circle functions build two
 * axes at right angles to the normal and place points by angle and distance. The rectangle
 * functions rest on the flat version around a centre, whose point is then given z = 0 or rotated
 * into place.
 */
#include "ui/common/widgets/RandomUtils.h"

#include <limits>
#include <numbers>

#include "engine/math/Random.h"
#include "engine/scene/Log.h"

namespace Game::RandomUtils {

namespace {

// Swaps two components and negates one, which makes the dot product with the input zero: (1, 2, 3)
// gives (2, -1, 0), and 2 - 2 + 0 = 0. An input along z would give zero that way, so it takes the
// x-z pair instead.
Vector3 GetOrtho(Vector3 input) {
  const auto isZero = [](float value) {
    return std::abs(value) < 8 * std::numeric_limits<float>::denorm_min();
  };
  if (!isZero(input.x) || !isZero(input.y)) return {input.y, -input.x, 0};
  if (!isZero(input.z)) return {-input.z, 0, input.x};
  GetLog().Error("GetOrtho: input Vector is zero.");
  return Vector3::zero;
}

}  // namespace

Vector3 RandomInCircle(Vector3 center, Vector3 normal, float radius, float minRadius) {
  return RandomsInCircle(1, center, normal, radius, minRadius).front();
}

std::vector<Vector3> RandomsInCircle(int count, Vector3 center, Vector3 normal, float radius,
                                     float minRadius) {
  const Vector3 u = GetOrtho(normal).GetNormalized();
  const Vector3 v = Vector3::Cross(normal, u).GetNormalized();
  std::vector<Vector3> points;
  for (int i = 0; i < count; ++i) {
    const float angle = Random::Float(0, 2 * std::numbers::pi_v<float>);
    const float distance = Random::Float(minRadius, radius);
    points.push_back(center + u * (distance * std::cos(angle)) + v * (distance * std::sin(angle)));
  }
  return points;
}

Vector3 RandomInRect(Rect rect) {
  // The z of the result is fixed, so this suits rectangles in the x-y plane.
  const Vector2 point = RandomInRect(rect.GetCenter(), {rect.width, rect.height});
  return {point.x, point.y, 0};
}

Vector2 RandomInRect(Vector2 center, Vector2 size) {
  // The draw spans twice the size and is halved: a width of 4 gives -4 to 4, then -2 to 2 around
  // the centre.
  return center + Vector2{Random::Float(-size.x, size.x), Random::Float(-size.y, size.y)} * 0.5F;
}

Vector3 RandomInRect(Quaternion orientation, Vector3 center, Vector2 size) {
  const Vector2 point = RandomInRect(Vector2{}, size);
  // The point is drawn around the origin and rotated before the centre is added, so the rectangle
  // turns about its own centre.
  return center + orientation * Vector3{point.x, point.y, 0};
}

std::vector<Vector3> RandomsInRect(int count, Quaternion orientation, Vector3 center, Vector2 size) {
  std::vector<Vector3> points;
  for (int i = 0; i < count; ++i) points.push_back(RandomInRect(orientation, center, size));
  return points;
}

}  // namespace Game::RandomUtils
