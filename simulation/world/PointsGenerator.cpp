/*
 * Lists cell offsets around an origin, within a ring or an enlarged rectangle. Each list is
 * computed on the first request for its parameters and served from a cache afterwards. The order
 * is fixed, by x and then y.
 */
#include "simulation/world/PointsGenerator.h"

#include <cstdlib>

#include "simulation/world/WorldConversions.h"

namespace DeterministicSimulation {

const std::vector<IntVector2>& PointsGenerator::GetPointsInsideRadius(int minRadius, int maxRadius) {
  const auto [entry, isNew] = cachePointsInsideRadius.try_emplace({minRadius, maxRadius});
  std::vector<IntVector2>& points = entry->second;
  // An empty list counts as cached too, since the entry and not its content is tested.
  if (!isNew) return points;
  const fint min = FMath::PowSqr(WorldConversions::CellDistanceToWorldDistance(minRadius));
  const fint max = FMath::PowSqr(WorldConversions::CellDistanceToWorldDistance(maxRadius));
  for (int x = -maxRadius; x <= maxRadius; x++) {
    for (int y = -maxRadius; y <= maxRadius; y++) {
      // Compares squared distances, so no root is needed; both bounds are included.
      const fint distance = WorldConversions::CellPositionToWorldPositionCenter(x, y).GetSqrMagnitude();
      if (distance >= min && distance <= max) points.push_back({x, y});
    }
  }
  return points;
}

const std::vector<IntVector2>& PointsGenerator::GetPointsInsideRectangle(IntVector2 size, int minRadius,
                                                                         int maxRadius) {
  const auto [entry, isNew] = cachePointsInsideRectangle.try_emplace({size.x, size.y, minRadius, maxRadius});
  std::vector<IntVector2>& points = entry->second;
  if (!isNew) return points;
  // Halves round down: width 3 and maxRadius 2 give an end of 3, so x runs from -3 to 2.
  const IntVector2 end{size.x / 2 + maxRadius, size.y / 2 + maxRadius};
  for (int x = -end.x; x < end.x; x++) {
    if (std::abs(x) < minRadius) continue;
    for (int y = -end.y; y < end.y; y++) points.push_back({x, y});
  }
  return points;
}

}  // namespace DeterministicSimulation
