/*
 * Cuts a track's extent into a grid and finds the boxes near a line. Init must run before the
 * first query, which relies on its box counts and sizes. A query turns the line's bounding box
 * into ranges of columns and rows and returns pointers into the grid's own list, so they do not
 * outlive another Init.
 */
#include "battle/rules/map/TrackSpaceSubdivisions.h"

#include <algorithm>

#include "battle/rules/map/CanonicalSpline.h"

namespace GameBattle {

void TrackSpaceSubdivisions::Init(const CanonicalSpline& spline, const AABB& trackBounds) {
  const fint width = trackBounds.GetWidth();
  const fint height = trackBounds.GetHeight();
  // The extra one keeps the count at least 1 even for a width of zero; a width of 6 gives three
  // columns of 2 metres.
  subsX = (width / SUBDIVISION_SIZE_METERS).ToInt() + 1;
  subsY = (height / SUBDIVISION_SIZE_METERS).ToInt() + 1;
  subsXsize = width / fint::CreateFromInt(subsX);
  subsYsize = height / fint::CreateFromInt(subsY);
  const auto edge = [](fint size, int index, int count) {
    return size * fint::CreateFromInt(index) / fint::CreateFromInt(count);
  };
  const std::vector<FVector2>& points = spline.GetInterpolatedPoints();

  subdivisions.clear();
  for (int row = 0; row < subsY; row++) {
    for (int column = 0; column < subsX; column++) {
      Subdivision subdivision;
      subdivision.boundingBox = {edge(width, column, subsX), edge(height, row, subsY),
                                 column == subsX - 1 ? trackBounds.xMax : edge(width, column + 1, subsX),
                                 row == subsY - 1 ? trackBounds.yMax : edge(height, row + 1, subsY)};
      for (std::size_t i = 0; i + 1 < points.size(); i++) {
        // One end inside is enough, so a segment across a border is listed in both boxes.
        if (subdivision.boundingBox.Contains(points[i]) || subdivision.boundingBox.Contains(points[i + 1]))
          subdivision.trackSegments.push_back(static_cast<int>(i));
      }
      subdivisions.push_back(std::move(subdivision));
    }
  }
}

void TrackSpaceSubdivisions::GetSubdivisionsIn(FVector2 p0, FVector2 p1, fint tolerance,
                                               std::vector<const Subdivision*>& toReturn) const {
  toReturn.clear();
  AABB query = AABB::Between(p0, p1);
  query.Expand(tolerance);
  struct Range {
    int first, last;
  };
  // With three boxes of size 2, a query from 2.5 to 4.5 gives first 1 and last 3, which is cut to
  // 2. Rounding up may take in one box too many; the overlap test below drops it.
  const auto covered = [](fint min, fint max, fint size, int count) {
    if (size == fint::zero) return Range{0, 0};  // a straight track
    const int first = std::max((min / size).Floor().ToInt(), 0);
    const int last = (max / size).Ceil().ToInt();
    return last < count ? Range{first, last} : Range{std::min(first, count - 1), count - 1};
  };
  const Range columns = covered(query.xMin, query.xMax, subsXsize, subsX);
  const Range rows = covered(query.yMin, query.yMax, subsYsize, subsY);
  for (int row = rows.first; row <= rows.last; row++) {
    for (int column = columns.first; column <= columns.last; column++) {
      // Init adds the boxes row by row, which this index relies on.
      const Subdivision& subdivision = subdivisions[column + subsX * row];
      if (subdivision.boundingBox.Overlaps(query)) toReturn.push_back(&subdivision);
    }
  }
}

}  // namespace GameBattle
