#pragma once

#include <span>
#include <vector>

#include "engine/math/Vector.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Cuts a simple polygon into triangles by ear clipping. The points must outlive it.
class Triangulator {
public:
  explicit Triangulator(std::span<const Vector2> outline) : points(outline) {}

  /// Point indices, three a triangle. An outline that runs out of ears gives the triangles found until then.
  std::vector<int> Triangulate() const;
  /// The polygon's area, positive for a counter-clockwise outline.
  float CalculateShapeArea() const;
  /// Whether a point lies in a counter-clockwise triangle or on its edge.
  static bool IsInsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point);

private:
  /// Whether the corner at positions u, v and w of the remaining outline is an ear.
  bool Snip(std::size_t u, std::size_t v, std::size_t w, const std::vector<int>& remaining) const;

  std::span<const Vector2> points;
};

}  // namespace Solvane
