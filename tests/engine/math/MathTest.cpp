/*
 * Pins down the helpers that move a value towards a target, at the places where they could go
 * wrong: the last step, angles that wrap around, and directions that are opposite, equal or zero.
 */
#include <gtest/gtest.h>

#include "engine/math/Math.h"

using namespace GantryEngine;

namespace {

TEST(Math, MovesTowardsATargetAndStopsThere) {
  EXPECT_EQ(Math::MoveTowards(1, -5, 2), -1);
  EXPECT_EQ(Math::MoveTowards(1, 1.5F, 2), 1.5F);
  EXPECT_EQ(Math::MoveTowards(Vector3{}, Vector3{6, 0, 8}, 5), (Vector3{3, 0, 4}));
  EXPECT_EQ(Math::MoveTowards(Vector3{1, 1, 1}, Vector3{1, 1, 1}, 0), (Vector3{1, 1, 1}));
  EXPECT_EQ(Math::MoveTowardsAngle(350, 20, 5), 355);
  // The short way from 10 to 340 is 30 degrees down. The result isn't wrapped, so it is -5 and not
  // 355.
  EXPECT_EQ(Math::MoveTowardsAngle(10, 340, 15), -5);
  EXPECT_EQ(Math::MoveTowardsAngle(350, 20, 40), 20);
  EXPECT_EQ(Math::DeltaAngle(180, 0), 180);
}

TEST(Math, SlerpTurnsEvenlyAlsoWhereThereIsNoPlane) {
  struct Case {
    Vector3 from, to;
    float t;
    Vector3 expected;
  };
  // In the first case the length goes a third of the way from 1 to 4, to 2, and the direction
  // turns by 30 of 90 degrees: (2 cos 30°, 0, 2 sin 30°). The second shows that t is limited to 1.
  const Case cases[] = {
      {{1, 0, 0}, {0, 0, 4}, 1 / 3.0F, {std::sqrt(3.0F), 0, 1}},
      {{1, 0, 0}, {0, 0, 4}, 2, {0, 0, 4}},
      {Vector3::one * 0.6F, Vector3::one, 0.5F, Vector3::one * 0.8F},
      {{}, {0, 2, 0}, 0.5F, {0, 1, 0}},
      {{0, 0, 1}, {0, 0, -1}, 0.5F, {1, 0, 0}},
      {{0, 1, 0}, {0, -1, 0}, 1, {0, -1, 0}},
  };
  for (const Case& c : cases) {
    const Vector3 found = Math::Slerp(c.from, c.to, c.t);
    EXPECT_LT(Vector3::Distance(found, c.expected), 1e-4F) << found.ToString() << c.expected.ToString();
  }
}

TEST(Math, SmoothDampIsTheSameAtEveryFrameRateAndNeverOvershoots) {
  const auto follow = [](int frames, float velocity) {
    float value = 0;
    for (int i = 0; i < frames; ++i)
      value = Math::SmoothDamp(value, 1, velocity, 0.25F, 0.25F / float(frames));
    return value;
  };
  EXPECT_NEAR(follow(1, 0), 0.594F, 0.001F);  // 1 - 3 / e²
  EXPECT_NEAR(follow(30, 0), 0.594F, 0.001F);
  // So high a speed would carry the value past 1; it must stop exactly there.
  EXPECT_EQ(follow(30, 100), 1);
}

}  // namespace
