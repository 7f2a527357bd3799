#pragma once

#include <vector>

#include "battle/rules/map/AABB.h"

namespace GameBattle {

class CanonicalSpline;

/// A grid of boxes over a track, each with the sampled segments that touch it, so that a line query looks at
/// few of them. It starts at the world's origin: battle maps have no negative coordinates.
class TrackSpaceSubdivisions {
public:
  struct Subdivision {
    AABB boundingBox;
    std::vector<int> trackSegments;  // each runs from the sample with this index to the next one
  };

  void Init(const CanonicalSpline& spline, const AABB& trackBounds);
  /// Fills the list with the boxes near the line from p0 to p1, row by row.
  void GetSubdivisionsIn(FVector2 p0, FVector2 p1, fint tolerance,
                         std::vector<const Subdivision*>& toReturn) const;

private:
  static constexpr fint SUBDIVISION_SIZE_METERS = fint::three;

  std::vector<Subdivision> subdivisions;
  int subsX = 0, subsY = 0;
  fint subsXsize, subsYsize;
};

}  // namespace GameBattle
