/*
 * Geometry of circles and unrotated rectangles: whether they overlap, how far apart they are and
 * where a segment meets them. The methods of WorldShape choose a helper by the type of the shapes
 * and hand it plain centres and sizes. The constructors derive the size in cells from the size in
 * metres, so a resized shape is built anew instead of being edited, which keeps the two in step.
 */
#include "simulation/world/WorldShape.h"

#include "simulation/world/WorldConversions.h"

namespace DeterministicSimulation {

namespace {

// Compares squares to avoid a root. Circles that merely touch do not collide: radii 1 and 2 at
// distance 3 give 9 < 9.
bool CircleToCircleCollision(FVector2 position1, fint radius1, FVector2 position2, fint radius2) {
  return (position2 - position1).GetSqrMagnitude() < FMath::PowSqr(radius1 + radius2);
}

// Absolute offsets fold the four quadrants into one, leaving a single corner to consider.
bool CircleToRectangleCollision(FVector2 circlePosition, fint radius, FVector2 rectanglePosition,
                                FVector2 size) {
  const FVector2 half = size.DivideByTwo();
  const fint dx = FMath::Abs(circlePosition.x - rectanglePosition.x);
  const fint dy = FMath::Abs(circlePosition.y - rectanglePosition.y);
  if (dx >= half.x + radius || dy >= half.y + radius) return false;
  // The centre is level with a side on one axis and within reach on the other, so they must
  // overlap.
  if (dx <= half.x || dy <= half.y) return true;
  // Touching a corner counts, unlike touching a side: half sizes of 2, radius 5 and offsets 5 and
  // 6 leave 3 and 4, and 9 + 16 <= 25 holds.
  return FVector2::SqrMagnitude(dx - half.x, dy - half.y) <= FMath::PowSqr(radius);  // near a corner
}

// Rectangles that share only an edge do not collide, while one of size zero strictly inside
// another does.
bool RectangleToRectangleCollision(FVector2 position1, FVector2 size1, FVector2 position2, FVector2 size2) {
  const FVector2 min1 = position1 - size1.DivideByTwo(), max1 = position1 + size1.DivideByTwo();
  const FVector2 min2 = position2 - size2.DivideByTwo(), max2 = position2 + size2.DivideByTwo();
  return min1.x < max2.x && min2.x < max1.x && min1.y < max2.y && min2.y < max1.y;
}

// Solves a*t*t + b*t + c = 0 for the points on the circle, where t runs from 0 at the start to 1
// at the end. From (0, 0) to (10, 0) with radius 1 around (5, 0), a is 100, b is -100 and c is 24;
// the discriminant is 400, so t is (100 - 20) / 200 = 0.4 and the hit is (4, 0).
bool RaycastCircle(FVector2 circlePosition, fint radius, FVector2 fromPosition, FVector2 toPosition,
                   FVector2& hitPoint) {
  const FVector2 delta = toPosition - fromPosition;
  const FVector2 fromCenter = fromPosition - circlePosition;
  const fint a = FVector2::Dot(delta, delta);
  if (a == fint::zero) return false;  // shorter than 1/64 m: its square is nothing
  const fint b = FVector2::Dot(fromCenter, delta).MultiplyByTwo();
  const fint c = FVector2::Dot(fromCenter, fromCenter) - radius * radius;
  const fint twoA = a.MultiplyByTwo();
  const fint discriminant = b * b - twoA.MultiplyByTwo() * c;
  if (discriminant < fint::zero) return false;
  const fint root = FMath::Sqrt(discriminant);
  // The entry point or, for a ray that starts inside, the exit point.
  for (const fint t : {(-b - root) / twoA, (root - b) / twoA}) {
    // This crossing lies on the line but outside the segment. A segment wholly inside the circle
    // has both crossings there and hits nothing.
    if (t < fint::zero || t > fint::one) continue;
    hitPoint = fromPosition + delta * t;
    return true;
  }
  return false;
}

/// Narrows the part of a ray that lies between two edges on one axis. False when nothing is left of it.
bool ClipRay(fint from, fint to, fint min, fint max, fint& enter, fint& leave) {
  const fint delta = to - from;
  // A ray parallel to the edges would divide by zero; it lies between them all the way or not at
  // all.
  if (delta == fint::zero) return from >= min && from <= max;
  const bool forward = delta > fint::zero;
  // Going forward the ray enters at the lower edge, going backward at the upper one. From 0 to 10
  // with edges 4 and 6 gives 0.4 to 0.6, and so does the way back.
  enter = FMath::Max(enter, ((forward ? min : max) - from) / delta);
  leave = FMath::Min(leave, ((forward ? max : min) - from) / delta);
  return leave >= enter && leave >= fint::zero;
}

bool RaycastRectangle(FVector2 rectanglePosition, FVector2 size, FVector2 fromPosition, FVector2 toPosition,
                      FVector2& hitPoint) {
  const FVector2 min = rectanglePosition - size.DivideByTwo(), max = rectanglePosition + size.DivideByTwo();
  // Both axes narrow the same interval, so what remains is the part of the ray inside the
  // rectangle on x and y together.
  fint enter = fint::zero;
  fint leave = fint::one;
  if (!ClipRay(fromPosition.x, toPosition.x, min.x, max.x, enter, leave)) return false;
  if (!ClipRay(fromPosition.y, toPosition.y, min.y, max.y, enter, leave)) return false;
  // A ray that starts inside keeps enter at zero and hits at its own start, whereas a circle
  // reports the exit point.
  hitPoint = fromPosition + (toPosition - fromPosition) * enter;
  return true;
}

}  // namespace

WorldShape::WorldShape(FVector2 size)
    : rectangleSize(size), rectangleSizeCell(WorldConversions::WorldDistanceToCellDistance(size)) {}

WorldShape::WorldShape(fint radius)
    : type(WorldShapeType::Circle),
      circleRadius(radius),
      circleRadiusCell(WorldConversions::WorldDistanceToCellDistance(radius)) {}

WorldShape WorldShape::WithOvershoot(fint overshoot) const {
  if (overshoot == fint::zero) return *this;
  if (type == WorldShapeType::Circle) return WorldShape(FMath::Max(circleRadius + overshoot, fint::zero));
  // The centre stays, so each edge moves by half the overshoot: 4 by 2 with an overshoot of 1
  // becomes 5 by 3.
  return WorldShape(rectangleSize + FVector2{overshoot, overshoot});
}

// A 2 by 4 rectangle and a circle of radius 1 with centres 10 apart are 10 - (4 + 1) = 5 apart. A
// result of zero does not prove a collision, since a rectangle's reach extends beyond its edges.
fint WorldShape::DistanceTo(FVector2 thisPosition, FVector2 otherPosition,
                            const WorldShape& otherShape) const {
  // A circle's rectangle size and a rectangle's radius are zero, so one sum serves every pair.
  const auto reach = [](const WorldShape& shape) {
    return FMath::Max(shape.rectangleSize.x, shape.rectangleSize.y) + shape.circleRadius;
  };
  const fint between = (otherPosition - thisPosition).GetMagnitude();
  return FMath::Max(between - (reach(*this) + reach(otherShape)), fint::zero);
}

bool WorldShape::CollidesWith(FVector2 thisPosition, FVector2 otherPosition,
                              const WorldShape& otherShape) const {
  const bool circle = type == WorldShapeType::Circle;
  const bool otherCircle = otherShape.type == WorldShapeType::Circle;
  if (circle && otherCircle)
    return CircleToCircleCollision(thisPosition, circleRadius, otherPosition, otherShape.circleRadius);
  if (circle)
    return CircleToRectangleCollision(thisPosition, circleRadius, otherPosition, otherShape.rectangleSize);
  // Overlap is symmetric, so the arguments are swapped to put the circle first.
  if (otherCircle)
    return CircleToRectangleCollision(otherPosition, otherShape.circleRadius, thisPosition, rectangleSize);
  return RectangleToRectangleCollision(thisPosition, rectangleSize, otherPosition, otherShape.rectangleSize);
}

bool WorldShape::Raycast(FVector2 position, FVector2 fromPosition, FVector2 toPosition,
                         FVector2& hitPoint) const {
  // The helpers set the point only on a hit, so it is cleared beforehand.
  hitPoint = FVector2::zero;
  return type == WorldShapeType::Circle
             ? RaycastCircle(position, circleRadius, fromPosition, toPosition, hitPoint)
             : RaycastRectangle(position, rectangleSize, fromPosition, toPosition, hitPoint);
}

}  // namespace DeterministicSimulation
