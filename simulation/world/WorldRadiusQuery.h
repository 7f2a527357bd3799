#pragma once

#include <algorithm>

#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

/// The test behind World::GetTransformsInRadius, for callers that have their own candidates and need not scan
/// the whole world.
class WorldRadiusQuery {
public:
  struct Hit {
    IntVector2 cell;
    WorldTransform* transform = nullptr;

    /// Orders the results by cell, column by column, and within a cell by registration.
    bool IsBefore(const Hit& other) const {
      if (cell.x != other.cell.x) return cell.x < other.cell.x;
      if (cell.y != other.cell.y) return cell.y < other.cell.y;
      return WorldTransform::RegisteredBefore(transform, other.transform);
    }
  };

  WorldRadiusQuery(IntVector2 worldSize, FVector2 center, fint queryRadius)
      : position(center), radius(queryRadius) {
    const FVector2 extent{radius, radius};
    const IntVector2 low = WorldConversions::WorldPositionToCellPosition(position - extent);
    const IntVector2 high = WorldConversions::WorldPositionToCellPosition(position + extent);
    min = {std::max(low.x, 0), std::max(low.y, 0)};
    max = {std::min(high.x, worldSize.x - 1), std::min(high.y, worldSize.y - 1)};
  }

  /// Whether the query matches the transform; `hit` gets its sort key.
  bool Finds(WorldTransform& transform, Hit& hit) const {
    const fint sqrDistance = (transform.position - position).GetSqrMagnitude();
    if (sqrDistance > FMath::PowSqr(radius + transform.GetCircleRadius())) return false;
    const IntVector2 center = transform.GetCellPosition();
    for (const IntVector2 offset : *transform.footprint) {
      const IntVector2 cell = center + offset;
      if (cell.x < min.x || cell.x > max.x || cell.y < min.y || cell.y > max.y) continue;
      hit = {cell, &transform};
      return true;
    }
    return false;
  }

private:
  FVector2 position;
  fint radius;
  IntVector2 min, max;  // cells of the area
};

}  // namespace DeterministicSimulation
