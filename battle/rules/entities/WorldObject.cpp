/*
 * Binds a world object to its transform and world, and finds a cell beside a solid static object
 * where a given shape fits.
 */
#include "battle/rules/entities/WorldObject.h"

#include <algorithm>
#include <limits>

namespace GameBattle {

void WorldObject::OnInitDependencies() {
  transform = GetComponent<WorldTransform>();
  world = transform->GetWorld();
}

FVector2 WorldObject::GetClosestWalkablePositionToCenter(int movementLayer, FVector2 fromPosition,
                                                         const WorldShape& shape) const {
  if (transform->IsDynamic() || !transform->IsSolid()) return GetPosition();

  const IntVector2 size = transform->GetRectangleSizeCell();  // zero for circles: then no ring is tried
  const int limit = 2 * std::max(size.x, size.y);
  const IntVector2 center = transform->GetCellPosition();
  const IntVector2 from = World::WorldPositionToCellPosition(fromPosition);
  IntVector2 best = center;
  int bestDistance = std::numeric_limits<int>::max();
  // The rings grow outwards and the search ends after the first one with a free cell, which need
  // not be the nearest of all rings. A size of 3 by 2 gives limit 6, so rings 1 to 5 are tried.
  // Within a ring the cell nearest to `fromPosition` wins.
  for (int ring = 1; ring < limit && bestDistance == std::numeric_limits<int>::max(); ring++) {
    for (const IntVector2 offset :
         world->GetPointsGenerator().GetPointsInsideRectangle(size, ring - 1, ring)) {
      const IntVector2 cell = center + offset;
      const int distance = (from - cell).GetSqrMagnitude();
      if (distance >= bestDistance || !world->IsValidPosition(cell)) continue;
      if (world->GetCell(cell).Collides(movementLayer, movementLayer,
                                        World::CellPositionToWorldPositionCenter(cell), shape, true))
        continue;
      best = cell;
      bestDistance = distance;
    }
  }
  // If no ring has a free cell, this is the middle of the object's own centre cell.
  return World::CellPositionToWorldPositionCenter(best);
}

}  // namespace GameBattle
