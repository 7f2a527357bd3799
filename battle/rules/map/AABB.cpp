/*
 * Folds the four sides into one hash, using unsigned arithmetic so that overflow wraps.
 */
#include "battle/rules/map/AABB.h"

namespace GameBattle {

int AABB::GetHashCode() const {
  std::uint32_t hash = 0;
  for (const fint side : {xMin, xMax, yMin, yMax})
    hash = hash * 397 ^ static_cast<std::uint32_t>(side.GetHashCode());
  return static_cast<int>(hash);
}

}  // namespace GameBattle
