#pragma once

#include <algorithm>
#include <vector>

#include "engine/drawing/assets/Vertex.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The smallest upright rectangle around some vertices; an empty one when there are none.
inline Rect GetMeshBounds(const std::vector<Vertex>& vertices) {
  if (vertices.empty()) return {};
  Vector3 low = vertices.front().position, high = low;
  for (const Vertex& vertex : vertices) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace Solvane
