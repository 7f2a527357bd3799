/*
 * Splits a polygon into triangles by cutting off one convex corner at a time. The outline is first
 * put into counter-clockwise order, which the corner and containment tests rely on, and the
 * cutting then works on a shrinking list of point indices, so the points themselves are never
 * changed.
 */
#include "ui/framework/effects/Triangulator.h"

#include <algorithm>
#include <numeric>

namespace Solvane {

namespace {

float CrossProduct(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

}  // namespace

std::vector<int> Triangulator::Triangulate() const {
  std::vector<int> remaining(points.size());
  std::iota(remaining.begin(), remaining.end(), 0);
  if (!(CalculateShapeArea() > 0)) std::ranges::reverse(remaining);

  std::vector<int> indices;
  // For an empty outline this wraps around, but the loop below is then not entered.
  std::size_t v = remaining.size() - 1;
  std::size_t misses = 0;
  while (remaining.size() >= 3) {
    const std::size_t count = remaining.size();
    const std::size_t u = v % count;
    v = (u + 1) % count;
    const std::size_t w = (v + 1) % count;
    if (Snip(u, v, w, remaining)) {
      indices.insert(indices.end(), {remaining[u], remaining[v], remaining[w]});
      remaining.erase(remaining.begin() + std::ptrdiff_t(v));
      misses = 0;
    } else if (++misses == count) {
      return indices;
    }
  }
  // Reversing the whole list also turns each triangle clockwise: 3, 0, 1, 1, 2, 3 becomes 3, 2, 1,
  // 1, 0, 3.
  std::ranges::reverse(indices);
  return indices;
}

float Triangulator::CalculateShapeArea() const {
  float sum = 0;
  // Sums over the edges, the first of which joins the last point to point 0. The unit square sums
  // to 2 and gives 1.
  for (std::size_t i = 0; i < points.size(); ++i)
    sum += CrossProduct(points[(i + points.size() - 1) % points.size()], points[i]);
  return sum * 0.5F;
}

bool Triangulator::Snip(std::size_t u, std::size_t v, std::size_t w,
                        const std::vector<int>& remaining) const {
  const Vector2 a = points[remaining[u]], b = points[remaining[v]], c = points[remaining[w]];
  // Reflex corners and corners on a straight line are no ears.
  if (!(CrossProduct(b - a, c - a) > 0)) return false;
  for (std::size_t p = 0; p < remaining.size(); ++p)
    if (p != u && p != v && p != w && IsInsideTriangle(a, b, c, points[remaining[p]])) return false;
  return true;
}

bool Triangulator::IsInsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point) {
  return CrossProduct(c - b, point - b) >= 0 && CrossProduct(a - c, point - c) >= 0 &&
         CrossProduct(b - a, point - a) >= 0;
}

}  // namespace Solvane
