/*
 * Builds and applies transforms whose first three columns are the axes and whose fourth is the
 * position. Place makes them from parts, GetInverse undoes them, and the two projections map the
 * view along positive z into OpenGL's clip space. Products apply the right-hand matrix first.
 */
#include "engine/math/Matrix.h"

#include <numbers>

namespace GantryEngine {

Matrix Matrix::Place(Vector3 position, Quaternion rotation, Vector3 scale) {
  const Vector3 x = rotation * Vector3::right * scale.x;
  const Vector3 y = rotation * Vector3::up * scale.y;
  const Vector3 z = rotation * Vector3::forward * scale.z;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix Matrix::Perspective(float fieldOfViewDegrees, float aspect, float near, float far) {
  // Dividing by 360 halves the angle as it turns it into radians: 90 degrees give tan(π/4), so a
  // height of 1.
  const float height = 1 / std::tan(fieldOfViewDegrees * std::numbers::pi_v<float> / 360);
  const float depth = far - near;
  // The lone 1 copies z into w, for the later division by distance. With near 1 and far 3, depth
  // is (2z - 3) / z: -1 at the near plane and 1 at the far one.
  return {{height / aspect, 0, 0, 0, 0, height, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0,
           -2 * far * near / depth, 0}};
}

Matrix Matrix::Orthographic(float halfHeight, float aspect, float near, float far) {
  const float depth = far - near;
  // The same depth range, but w stays 1, so size does not shrink with distance.
  return {{1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / depth, 0, 0, 0,
           -(far + near) / depth, 1}};
}

// Takes the bottom row to be 0, 0, 0, 1, so it does not invert a Perspective matrix.
Matrix Matrix::GetInverse() const {
  const Vector3 x{m[0], m[1], m[2]};
  const Vector3 y{m[4], m[5], m[6]};
  const Vector3 z{m[8], m[9], m[10]};
  const Vector3 position{m[12], m[13], m[14]};
  // The rows of the inverse of the 3×3 part. Placements of turned, unevenly scaled parents are skewed, so the
  // axes need not be at right angles.
  Vector3 rows[3] = {Vector3::Cross(y, z), Vector3::Cross(z, x), Vector3::Cross(x, y)};
  // The determinant. Each cross product is at right angles to two axes, and dividing by this makes
  // its product with the third 1.
  const float volume = Vector3::Dot(x, rows[0]);
  if (volume != 0) {
    for (Vector3& row : rows) row = row / volume;
  } else {
    // Flat in at least one direction: each axis that has a length is undone by itself.
    const Vector3 axes[3] = {x, y, z};
    for (int i = 0; i < 3; ++i) {
      // Dividing by the squared length inverts the scale: an axis of length 2 gets a row of length
      // 1/2. With scales 2, 3 and 0, the rows have lengths 1/2, 1/3 and 0.
      const float length = axes[i].GetSqrMagnitude();
      rows[i] = length == 0 ? Vector3::zero : axes[i] / length;
    }
  }
  const auto [a, b, c] = rows;
  // The position is undone before the axes, so it passes through the inverse rows, negated.
  return {{a.x, b.x, c.x, 0, a.y, b.y, c.y, 0, a.z, b.z, c.z, 0, -Vector3::Dot(a, position),
           -Vector3::Dot(b, position), -Vector3::Dot(c, position), 1}};
}

Vector3 Matrix::MultiplyPoint(Vector3 p) const { return MultiplyDirection(p) + Vector3{m[12], m[13], m[14]}; }

// Leaves out the position, so moving a transform does not change its directions.
Vector3 Matrix::MultiplyDirection(Vector3 d) const {
  return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
          m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Vector4 Matrix::Multiply(Vector4 v) const {
  const auto row = [&](int i) { return m[i] * v.x + m[i + 4] * v.y + m[i + 8] * v.z + m[i + 12] * v.w; };
  return {row(0), row(1), row(2), row(3)};
}

Matrix operator*(const Matrix& a, const Matrix& b) {
  Matrix product;
  // Steps through the starts of the columns; each column of the product is that column of b
  // transformed by a.
  for (int column = 0; column < 16; column += 4)
    for (int row = 0; row < 4; ++row)
      product.m[column + row] = a.m[row] * b.m[column] + a.m[row + 4] * b.m[column + 1] +
                                a.m[row + 8] * b.m[column + 2] + a.m[row + 12] * b.m[column + 3];
  return product;
}

}  // namespace GantryEngine
