#pragma once

// Random points for effects. They come from the engine's random source, never from the battle's.

#include <vector>

#include "engine/math/Quaternion.h"
#include "ui/common/Namespaces.h"

namespace Game::RandomUtils {

/// A point in a circle, or with `minRadius` in a ring. Its distance is uniform, so points crowd at the
/// centre.
Vector3 RandomInCircle(Vector3 center, Vector3 normal, float radius, float minRadius = 0);
/// Several points in one circle or ring.
std::vector<Vector3> RandomsInCircle(int count, Vector3 center, Vector3 normal, float radius,
                                     float minRadius);

/// A point in a rectangle, with z = 0.
Vector3 RandomInRect(Rect rect);
/// A point in the rectangle of this size around a centre.
Vector2 RandomInRect(Vector2 center, Vector2 size);
/// A point in a rectangle that is rotated out of the x-y plane.
Vector3 RandomInRect(Quaternion orientation, Vector3 center, Vector2 size);
/// Several points in one rotated rectangle.
std::vector<Vector3> RandomsInRect(int count, Quaternion orientation, Vector3 center, Vector2 size);

}  // namespace Game::RandomUtils
