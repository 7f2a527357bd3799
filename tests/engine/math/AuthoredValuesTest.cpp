/*
 * Evaluates curves and gradients at their keys, between them and beyond their ends, and when they
 * have no keys at all.
 */
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

using namespace GantryEngine;

namespace {

TEST(Curve, FollowsItsTangentsAndHoldsItsEnds) {
  const Curve straight = Curve::Straight();
  for (const float t : {0.0F, 0.25F, 0.9F, 1.0F}) EXPECT_FLOAT_EQ(straight.Evaluate(t), t);
  const Curve easeOut{{{1, 10, 0, 0}, {3, 20, 0, 0}, {4, 0, 0, 0}}};
  EXPECT_EQ(easeOut.Evaluate(0), 10);
  // A quarter of the way from key 1 to key 3. With flat tangents the blend is 3s² - 2s³ = 0.1875 -
  // 0.03125 = 0.15625.
  EXPECT_FLOAT_EQ(easeOut.Evaluate(1.5F), 10 + 10 * 0.15625F);
  EXPECT_EQ(easeOut.Evaluate(3), 20);
  EXPECT_EQ(easeOut.Evaluate(9), 0);
  EXPECT_EQ(Curve{}.Evaluate(0.5F), 0);
}

TEST(Gradient, BlendsBetweenKeys) {
  const Gradient gradient{{{0.5F, {0, 0, 0, 1}}, {1, {1, 0.5F, 0, 0}}}};
  EXPECT_EQ(gradient.Evaluate(-1), (Color{0, 0, 0, 1}));
  EXPECT_EQ(gradient.Evaluate(0.75F), (Color{0.5F, 0.25F, 0, 0.5F}));
  EXPECT_EQ(gradient.Evaluate(1), (Color{1, 0.5F, 0, 0}));
  EXPECT_EQ(Gradient{}.Evaluate(0), WHITE);
}

}  // namespace
