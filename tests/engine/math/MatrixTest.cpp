/*
 * Checks matrices and rotations by round trips and by points whose images are known. Points are
 * compared by distance, with a tolerance for rounding.
 */
#include "engine/math/Matrix.h"

using namespace GantryEngine;

namespace {

void ExpectNear(Vector3 actual, Vector3 expected) {
  EXPECT_LT(Vector3::Distance(actual, expected), 1e-3F)
      << actual.ToString() << " for " << expected.ToString();
}

TEST(Matrix, InverseUndoesSkewedAndFlatPlacements) {
  const Quaternion turn = Quaternion::Euler({20, 30, 40});
  // Uneven scales with a turn between them add up to a skew, which no single placement can
  // express, so the inverse can't be put together from position, turn and scale.
  const Matrix skewed =
      Matrix::Place({1, 2, 3}, turn, {3, 1, 0.5F}) * Matrix::Place({4, 5, 6}, turn, {1, 2, 3});
  ExpectNear(skewed.GetInverse().MultiplyPoint(skewed.MultiplyPoint({7, 8, 9})), {7, 8, 9});
  const Matrix flat = Matrix::Place({1, 2, 3}, turn, {2, 0, 4});
  // The scale of 0 along y has lost that coordinate; the inverse gives 0 for it and still restores
  // the other two.
  ExpectNear(flat.GetInverse().MultiplyPoint(flat.MultiplyPoint({7, 8, 9})), {7, 0, 9});
}

TEST(Matrix, ProjectionsPutWhatIsSeenIntoTheCube) {
  const auto project = [](const Matrix& matrix, Vector3 p) {
    const Vector4 v = matrix.Multiply({p.x, p.y, p.z, 1});
    return Vector3{v.x, v.y, v.z} / v.w;
  };
  // At 90 degrees the view is as high on either side as it is far away, and twice as wide: the
  // corner at distance 1 is (2, 1), at distance 11 (22, 11). Depth runs from -1 to 1.
  const Matrix perspective = Matrix::Perspective(90, 2, 1, 11);
  ExpectNear(project(perspective, {2, 1, 1}), {1, 1, -1});
  ExpectNear(project(perspective, {-22, 11, 11}), {-1, 1, 1});
  const Matrix orthographic = Matrix::Orthographic(5, 2, 1, 11);
  ExpectNear(project(orthographic, {10, -5, 1}), {1, -1, -1});
  ExpectNear(project(orthographic, {0, 0, 11}), {0, 0, 1});
}

TEST(Quaternion, EulerAnglesComeBack) {
  // At 90 and 270 degrees of pitch, yaw and roll turn about the same axis, so the whole turn must
  // come back as yaw.
  for (const Vector3 degrees :
       {Vector3{10, 20, 30}, {350, 200, 100}, {89, 300, 5}, {90, 40, 0}, {270, 40, 0}})
    ExpectNear(Quaternion::Euler(degrees).GetEulerAngles(), degrees);
  EXPECT_NEAR(Quaternion::Angle(Quaternion::Euler({0, 10, 0}), Quaternion::Euler({0, 350, 0})), 20, 0.01F);
  ExpectNear(Quaternion::Slerp({}, Quaternion::Euler({0, 90, 0}), 0.5F).GetEulerAngles(), {0, 45, 0});
  for (const Vector3 direction : {Vector3{1, 2, 3}, {0, 1, 0}, {0, -1, 0}, {0, 0, -1}})
    ExpectNear(Quaternion::LookRotation(direction) * Vector3::forward, direction.GetNormalized());
}

}  // namespace
