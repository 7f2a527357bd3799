#pragma once

#include <array>

#include "engine/math/Quaternion.h"

namespace GantryEngine {

/// A 4×4 matrix, column-major as OpenGL takes it.
struct Matrix {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale);
  static Matrix Perspective(float fieldOfViewDegrees, float aspect, float near, float far);
  static Matrix Orthographic(float halfHeight, float aspect, float near, float far);

  /// The inverse of an affine transform; a scale of 0 gives zeros on its axis instead of infinities.
  Matrix GetInverse() const;
  Vector3 MultiplyPoint(Vector3 point) const;
  Vector3 MultiplyDirection(Vector3 direction) const;
  Vector4 Multiply(Vector4 v) const;

  friend Matrix operator*(const Matrix& a, const Matrix& b);
  friend bool operator==(const Matrix&, const Matrix&) = default;
};

}  // namespace GantryEngine
