#pragma once

// The two shapes of bodies: circles and rectangles that never turn. A shape does not know where it is; every
// test is given the centres.

#include "base/Enumeration.h"
#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

enum class WorldShapeType { Rectangle = 0, Circle = 1 };
/// Templates spell the rectangle without its n.
constexpr auto EnumTable(WorldShapeType) {
  return Solvane::EnumMembers<WorldShapeType>(
      {{"Rectagle", WorldShapeType::Rectangle}, {"Circle", WorldShapeType::Circle}});
}

class WorldShape {
public:
  /// A rectangle of size zero.
  constexpr WorldShape() = default;
  explicit WorldShape(FVector2 rectangleSize);
  explicit WorldShape(fint circleRadius);

  WorldShapeType GetType() const { return type; }
  // The rectangle's size; zero for circles. The size in cells is rounded down.
  FVector2 GetRectangleSize() const { return rectangleSize; }
  IntVector2 GetRectangleSizeCell() const { return rectangleSizeCell; }
  // The circle's radius; zero for rectangles. The radius in cells is rounded up.
  fint GetCircleRadius() const { return circleRadius; }
  int GetCircleRadiusCell() const { return circleRadiusCell; }

  /// The shape with its radius, or both its sides, longer by `overshoot`.
  WorldShape WithOvershoot(fint overshoot) const;
  /// The gap between two shapes, never negative. A rectangle counts as a circle whose radius is its longer
  /// side.
  fint DistanceTo(FVector2 thisPosition, FVector2 otherPosition, const WorldShape& otherShape) const;
  bool CollidesWith(FVector2 thisPosition, FVector2 otherPosition, const WorldShape& otherShape) const;
  /// Where the segment first meets this shape; zero when it does not.
  bool Raycast(FVector2 position, FVector2 fromPosition, FVector2 toPosition, FVector2& hitPoint) const;

private:
  WorldShapeType type = WorldShapeType::Rectangle;
  FVector2 rectangleSize;
  IntVector2 rectangleSizeCell;
  fint circleRadius;
  int circleRadiusCell = 0;
};

}  // namespace DeterministicSimulation
