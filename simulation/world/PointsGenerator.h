#pragma once

#include <map>
#include <tuple>
#include <vector>

#include "simulation/math/IntVectors.h"

namespace DeterministicSimulation {

/// Lists of cell offsets around a cell, column by column. Each is made once and shared.
class PointsGenerator {
public:
  /// A ring of cells around the lower-left corner of the centre cell; both radii in cells, inclusive.
  const std::vector<IntVector2>& GetPointsInsideRadius(int minRadius, int maxRadius);
  /// A block of cells, grown by `maxRadius` on every side, without the columns nearer than `minRadius`.
  const std::vector<IntVector2>& GetPointsInsideRectangle(IntVector2 size, int minRadius, int maxRadius);

private:
  std::map<std::pair<int, int>, std::vector<IntVector2>> cachePointsInsideRadius;
  std::map<std::tuple<int, int, int, int>, std::vector<IntVector2>> cachePointsInsideRectangle;
};

}  // namespace DeterministicSimulation
