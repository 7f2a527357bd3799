#pragma once

#include <algorithm>

#include "simulation/world/WorldTransform.h"

namespace DeterministicSimulation {

/// The question behind World::GetTransformsInRadius, for who has the candidates at hand and need not look at
/// everything in the world.
class WorldRadiusQuery {
public:
  struct Hit {
    IntVector2 cell;
    WorldTransform* transform = nullptr;

    /// The order of the results: that in which a walk through the cells of the area, column by column, meets
    /// the transforms.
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

  /// Whether the transform is among the results, and at what place.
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
