/*
 * Combines the four bounds with XOR, so swapping the axes gives the same hash.
 */
#include "battle/rules/AABB.h"

namespace GameBattle {

int AABB::GetHashCode() const {
  return xMin.GetHashCode() ^ yMin.GetHashCode() ^ xMax.GetHashCode() ^ yMax.GetHashCode();
}

}  // namespace GameBattle
