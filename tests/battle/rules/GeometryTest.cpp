// The curves of the tracks, the obstacles' pushes and the attributes: what every position in a battle stands
// on.

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/entities/Attributes.h"
#include "battle/rules/map/AABB.h"
#include "battle/rules/map/CanonicalSpline.h"
#include "battle/rules/map/TrackSpaceSubdivisions.h"
#include "battle/rules/map/TrackTypes.h"
#include "battle/rules/units/FlowField.h"
#include "simulation/math/IntVectors.h"

using namespace GameBattle;

namespace {

/// A loop around (4.5, 8) from offsets in hundredths of a metre.
CanonicalSpline MakeSpline(const std::vector<IntVector2>& offsets, const std::vector<int>& precisions) {
  std::vector<FVector2> points;
  std::vector<fint> tensions;
  std::vector<fint> tolerances;
  // The offsets are taken from a centre at (4.5, 8). Each third waypoint, from the first on, gets
  // a tension of 0.5 and the others 0.66, while the list of precisions is repeated as often as the
  // waypoints need it.
  for (std::size_t i = 0; i < offsets.size(); i++) {
    points.push_back(
        {fint::CreateFromBase100(450 + offsets[i].x), fint::CreateFromBase100(800 + offsets[i].y)});
    tensions.push_back(fint::CreateFromBase100(i % 3 == 0 ? 50 : 66));
    tolerances.push_back(fint::CreateFromBase100(precisions[i % precisions.size()]));
  }
  CanonicalSpline spline;
  spline.Init(points, tensions, tolerances);
  return spline;
}

/// Folds positions and directions all along the loop, far beyond its ends, into one number.
std::uint64_t Fold(const CanonicalSpline& spline) {
  std::uint64_t fold = 0;
  // Runs from -5 to 50 metres in steps of 1237 raw units. The main loop is about 37.7 metres long,
  // so the samples pass both ends, and the uneven step keeps them off round positions.
  for (int distance = -5 * 4096; distance < 50 * 4096; distance += 1237) {
    for (const bool accurate : {true, false}) {
      const SplinePositionInfo info = spline.GetInterpolatedPosition(fint{distance}, accurate);
      // The normal is checked here and left out of the fold, since it follows from the direction.
      EXPECT_EQ(info.normal, info.forward.GetNormal());
      for (const fint value : {info.position.x, info.position.y, info.forward.x, info.forward.y})
        fold = fold * 31 + static_cast<std::uint64_t>(value.raw);
    }
  }
  return fold;
}

// The expected numbers come from an implementation of its own, in another language.
TEST(CanonicalSpline, GivesTheSamePointsEverywhere) {
  const CanonicalSpline main =
      MakeSpline({{-375, 0}, {-200, 625}, {300, 625}, {475, 0}, {300, -625}, {-200, -625}}, {78});
  EXPECT_EQ(main.GetInterpolatedPoints().size(), 53U);
  // Lengths and folds are compared in raw units without tolerance, because battles stay in step
  // only if positions agree to the last bit.
  EXPECT_EQ(main.GetTotalLength().raw, 154269);
  EXPECT_EQ(Fold(main), 0x294ca786763fe09U);

  const CanonicalSpline inner =
      MakeSpline({{-75, 0}, {-25, 250}, {125, 250}, {175, 0}, {125, -250}, {-25, -250}}, {30, 25, 30});
  EXPECT_EQ(inner.GetTotalLength().raw, 56810);
  EXPECT_EQ(Fold(inner), 0x3be37ad4129d46e8U);
}

TEST(CanonicalSpline, TakesUnusualWaypoints) {
  const CanonicalSpline thereAndBack = MakeSpline({{0, 0}, {400, 0}}, {50});
  // Two waypoints make a loop that runs out and back: 8 segments each way, so 17 points, with the
  // far end at index 8.
  EXPECT_EQ(thereAndBack.GetInterpolatedPoints().size(), 17U);
  EXPECT_EQ(thereAndBack.GetInterpolatedPosition(fint::zero, true).position,
            thereAndBack.GetInterpolatedPoints().front());
  // A single waypoint makes no curve, and asking for a position gives the default value instead of
  // failing.
  EXPECT_EQ(MakeSpline({{0, 0}}, {50}).GetInterpolatedPosition(fint::one, true), SplinePositionInfo{});
  // A tolerance of zero can never be met by dividing a curve further, so it is refused.
  EXPECT_THROW(MakeSpline({{0, 0}, {400, 0}, {400, 400}}, {0}), BattleSimulationException);
}

TEST(AABB, HoldsItsBorders) {
  // The corners are given crosswise and in raw units; Between sorts them on each axis into lowest
  // and highest.
  const AABB box = AABB::Between({fint{3}, fint{2}}, {fint{1}, fint{4}});
  EXPECT_EQ(box, (AABB{fint{1}, fint{2}, fint{3}, fint{4}}));
  EXPECT_TRUE(box.Contains({fint{3}, fint{4}}));
  // Boxes that share just the corner (3, 4) overlap, while one raw unit of distance is enough to
  // separate them.
  EXPECT_TRUE(box.Overlaps({fint{3}, fint{4}, fint{5}, fint{6}}));
  EXPECT_FALSE(box.Overlaps({fint{4}, fint{2}, fint{5}, fint{4}}));
  EXPECT_EQ(box.GetHashCode(), 62727584);
}

TEST(TrackSpaceSubdivisions, FindsEverySegmentNearALine) {
  const CanonicalSpline spline = MakeSpline({{-375, 0}, {0, 625}, {475, 0}, {0, -625}}, {78});
  // The box starts from two points of the track and then grows over all of them, so it never holds
  // a place the track does not reach.
  AABB bounds = AABB::Between(spline.GetInterpolatedPoints()[0], spline.GetInterpolatedPoints()[1]);
  for (const FVector2 point : spline.GetInterpolatedPoints()) bounds.Include(point);
  TrackSpaceSubdivisions subdivisions;
  subdivisions.Init(spline, bounds);
  std::vector<const TrackSpaceSubdivisions::Subdivision*> found;
  const auto& points = spline.GetInterpolatedPoints();
  for (std::size_t i = 0; i + 1 < points.size(); i++) {
    // Each segment of the track is used as the line to search along, with no margin, and has to
    // turn up among the segments of the boxes found.
    subdivisions.GetSubdivisionsIn(points[i], points[i + 1], fint::zero, found);
    bool listed = false;
    for (const auto* box : found)
      for (const int segment : box->trackSegments) listed |= segment == static_cast<int>(i);
    EXPECT_TRUE(listed) << i;
  }
  // The same list still holds the results of the loop, so this also checks that a search without a
  // hit clears it.
  subdivisions.GetSubdivisionsIn({-fint::hundred, -fint::hundred}, {-fint::two, -fint::two}, fint::zero,
                                 found);
  EXPECT_TRUE(found.empty());

  // A straight track has no height to divide.
  const CanonicalSpline line = MakeSpline({{0, 0}, {400, 0}}, {50});
  // Points 0 and 8 are the two ends of the straight track, both at y = 8, so the box has no
  // height. The line at x = 6 crosses it and must still find something.
  subdivisions.Init(line, AABB::Between(line.GetInterpolatedPoints()[0], line.GetInterpolatedPoints()[8]));
  subdivisions.GetSubdivisionsIn({fint::CreateFromInt(6), fint::zero},
                                 {fint::CreateFromInt(6), fint::hundred}, fint::zero, found);
  EXPECT_FALSE(found.empty());
}

TEST(FlowField, PushesAwayWithinItsInfluence) {
  const auto metres = [](int hundredths) { return fint::CreateFromBase100(hundredths); };
  // A round obstacle at (5, 5) with a radius of one metre, the layer mask 1 and the id 7, by which
  // it is removed further down.
  const FlowFieldObstacle rock{{metres(500), metres(500)}, fint::one, 1, 7};
  const auto push = [&](int x, int mask = 1) {
    return FlowField::GetFlowAt({metres(x), metres(500)}, fint::half, mask, rock);
  };
  EXPECT_EQ(push(600), FVector2::right);  // inside
  // 1.5 metres from the centre is the rock's radius plus the half metre of the one being pushed.
  // Up to there the push is full; it then fades and is gone at 2.75 metres.
  EXPECT_EQ(push(650), FVector2::right);  // touching
  EXPECT_GT(push(700).x, fint::half);
  EXPECT_LT(push(750).x, fint::quarter);
  EXPECT_EQ(push(775), FVector2::zero);
  // The masks 2 and 1 share no bit, so the rock is ignored even from inside.
  EXPECT_EQ(push(600, 2), FVector2::zero);
  EXPECT_EQ(push(500), FVector2::zero);  // nowhere is away

  FlowField field;
  field.AddObstacle(rock);
  const FVector2 start{metres(680), metres(500)};
  // Straight at it: around it, not through it and not to a stop.
  const FVector2 way = field.GetNavigationFlowAt(start, rock.position, fint::half, 1);
  // The direct way and the push point against each other here and would cancel out if simply
  // added, so the result must keep nearly its full length.
  EXPECT_GT(way.GetMagnitude(), metres(99));
  EXPECT_EQ(field.GetNavigationFlowAt(start, start, fint::half, 1), FVector2::zero);

  // With the rock gone the field is empty, so the push to the right further down comes from the
  // bounds alone.
  field.RemoveObstacleByUniqueId(7);
  const FVector2 edge{fint::zero, metres(500)};
  EXPECT_EQ(field.GetFlowAt(edge, fint::half, 1), FVector2::zero);
  field.SetBounds({metres(1000), metres(1000)});
  EXPECT_EQ(field.GetFlowAt(edge, fint::half, 1), FVector2::right);
  // A mask of zero is not held back by the bounds either.
  EXPECT_EQ(field.GetFlowAt(edge, fint::half, 0), FVector2::zero);
}

TEST(AttributeModifiers, AddUpAndStayWithinBounds) {
  using enum AttributeModifierType;
  struct Case {
    AttributeType type;
    std::vector<std::pair<int, AttributeModifierType>> modifiers;
    int expectedBase100;
  };
  // Absolute values are added up first, then the sum of the percentages is applied: 2 * (1 + 0.5 -
  // 0.3) = 2.4. Minus 150 percent stops at zero, and 17 * 2 = 34 is cut to 20. Without an absolute
  // value the type's own default is used: 100 for health, 1 for the attack delay.
  const Case cases[] = {
      {AttributeType::Health, {}, 10000},
      {AttributeType::MoveSpeed, {{2, Absolute}, {50, Percent}, {-30, Percent}}, 240},
      {AttributeType::MoveSpeed, {{2, Absolute}, {-150, Percent}}, 0},
      {AttributeType::MoveSpeed, {{9, Absolute}, {8, Absolute}, {100, Percent}}, 2000},
      {AttributeType::AttackDelay, {{50, Percent}}, 150},
      {AttributeType::MovementFrozen, {{0, Absolute}, {1, Absolute}}, 100},
  };
  for (const Case& test : cases) {
    AttributeModifiers attributes;
    for (const auto& [value, type] : test.modifiers)
      attributes.Add(AttributeModifiers{{test.type, fint::CreateFromInt(value), type}});
    EXPECT_EQ(attributes.GetValue(test.type), fint::CreateFromBase100(test.expectedBase100)) << &test - cases;
  }
}

TEST(AttributeModifiers, CountByIdentity) {
  const AttributeModifiers effect{{AttributeType::MoveSpeed, fint::two, AttributeModifierType::Absolute}};
  const AttributeModifiers twin{{AttributeType::MoveSpeed, fint::two, AttributeModifierType::Absolute}};
  AttributeModifiers unit;
  unit.Add(effect);
  // Adding the same object again does not count twice, but a twin with equal content does: 2 stays
  // 2, then becomes 4.
  unit.Add(effect);
  EXPECT_EQ(unit.GetValue(AttributeType::MoveSpeed), fint::two);
  unit.Add(twin);
  EXPECT_EQ(unit.GetValue(AttributeType::MoveSpeed), fint::CreateFromInt(4));
  unit.Remove(effect);
  // The second removal finds nothing and must not take the twin away in its place.
  unit.Remove(effect);
  EXPECT_EQ(unit.GetValue(AttributeType::MoveSpeed), fint::two);
}

TEST(TrackUtils, KnowsWhatLiesAhead) {
  const auto isInFront = [](int origin, int target) {
    return TrackUtils::IsInFront(fint::CreateFromBase100(origin), fint::CreateFromBase100(target));
  };
  // Positions are fractions of a loop, and a target is in front when the way forward is at most
  // half of it. From 0.9 to 0.1 it is 0.2 across the seam, and to 0.5 it is 0.6. Exactly half
  // still counts as in front, but the same place does not.
  EXPECT_TRUE(isInFront(90, 10));
  EXPECT_FALSE(isInFront(90, 50));
  EXPECT_TRUE(isInFront(20, 70));
  EXPECT_FALSE(isInFront(20, 20));
}

}  // namespace
