/*
 * Runs tables of cases through the distance, collision and raycast methods of circles and
 * rectangles. The tables count in hundredths, which small helpers turn into fixed-point values, so
 * results are compared exactly and without a tolerance. Pairs are measured from both sides, so a
 * row also fails if the answer depends on which shape asks.
 */
#include "simulation/world/WorldShape.h"

namespace DeterministicSimulation {
namespace {

fint Hundredths(int value) { return fint::CreateFromBase100(value); }
FVector2 Point(int x, int y) { return {Hundredths(x), Hundredths(y)}; }
WorldShape Circle(int radius) { return WorldShape(Hundredths(radius)); }
WorldShape Rectangle(int width, int height) { return WorldShape(Point(width, height)); }

TEST(WorldShape, MeasuresAndCollidesByPair) {
  const struct {
    WorldShape shape, other;
    FVector2 otherPosition;  // the first stands at the origin
    // In the first row the centres are 500 apart (300 and 400 at a right angle), and two radii of
    // 50 leave 400. A 0 does not imply a collision, as the touching rows show.
    int distance;
    // In the corner row the rectangle's nearest corner lies at (75, 100), exactly 125 from the
    // circle's centre, and this counts as a collision, while touching a side does not.
    bool collides;
  } cases[] = {
      {Circle(50), Circle(50), Point(300, 400), 400, false},
      {Circle(50), Circle(50), Point(100, 0), 0, false},  // touching
      {Circle(50), Circle(50), Point(75, 0), 0, true},
      {Circle(50), Rectangle(100, 200), Point(400, 0), 150, false},
      {Circle(50), Rectangle(100, 200), Point(100, 0), 0, false},  // touching a side
      {Circle(50), Rectangle(100, 200), Point(75, 0), 0, true},
      {Circle(125), Rectangle(200, 200), Point(175, 200), 0, true},   // touching a corner
      {Circle(125), Rectangle(200, 200), Point(200, 200), 0, false},  // past it
      {Rectangle(100, 100), Rectangle(100, 300), Point(600, 0), 200, false},
      {Rectangle(100, 100), Rectangle(100, 300), Point(100, 0), 0, false},
      {Rectangle(100, 100), Rectangle(100, 300), Point(75, 175), 0, true},
  };
  for (const auto& row : cases) {
    // The pointer difference is the index of the row, which is printed when a check fails.
    SCOPED_TRACE(&row - cases);
    const FVector2 here = FVector2::zero;
    EXPECT_EQ(row.shape.DistanceTo(here, row.otherPosition, row.other), Hundredths(row.distance));
    EXPECT_EQ(row.other.DistanceTo(row.otherPosition, here, row.shape), Hundredths(row.distance));
    EXPECT_EQ(row.shape.CollidesWith(here, row.otherPosition, row.other), row.collides);
    EXPECT_EQ(row.other.CollidesWith(row.otherPosition, here, row.shape), row.collides);
  }
}

TEST(WorldShape, StopsRays) {
  const struct {
    // A rectangle 100 high reaches to y = 50, so the ray at 50 runs along its edge and hits. With
    // an overshoot of minus one step the same ray misses.
    WorldShape shape;
    FVector2 from, to;
    bool hits;
    FVector2 point;
  } cases[] = {
      {Circle(100), Point(-300, 0), Point(100, 0), true, Point(-100, 0)},
      {Circle(100), Point(0, 0), Point(0, 200), true, Point(0, 100)},  // from inside: the way out
      {Circle(100), Point(0, 0), Point(50, 0), false, {}},             // wholly inside
      {Circle(100), Point(-300, 0), Point(-200, 0), false, {}},
      {Circle(100), Point(50, 0), FVector2{Hundredths(50) + fint{40}, fint::zero}, false, {}},  // too short
      {Rectangle(200, 100), Point(300, 0), Point(-100, 0), true, Point(100, 0)},
      {Rectangle(200, 100), Point(25, 25), Point(25, 400), true, Point(25, 25)},      // from inside: at once
      {Rectangle(200, 100), Point(-300, 50), Point(100, 50), true, Point(-100, 50)},  // along the edge
      {Rectangle(200, 100).WithOvershoot(-fint::step), Point(-300, 50), Point(100, 50), false, {}},
      {Rectangle(200, 100), Point(-300, 0), Point(-200, 0), false, {}},
  };
  for (const auto& row : cases) {
    SCOPED_TRACE(&row - cases);
    // New for each row, because a miss must leave it equal to the default point in the table.
    FVector2 point;
    EXPECT_EQ(row.shape.Raycast(FVector2::zero, row.from, row.to, point), row.hits);
    EXPECT_EQ(point, row.point);
  }
}

}  // namespace
}  // namespace DeterministicSimulation
