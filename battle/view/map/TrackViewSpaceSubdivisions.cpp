/*
 * Sorts a track's spline segments into a coarse grid once, so that a later crossing query looks at
 * few of them. The grid's constructor sizes the cells from the track's bounds, and each cell then
 * picks its own segments from the whole spline. Queries only select cells by their boxes; the
 * caller tests the segments. The selected cells are pointers into the grid, so they hold only
 * until it is replaced or destroyed.
 */
#include "battle/view/map/TrackViewSpaceSubdivisions.h"

#include <algorithm>

#include "battle/rules/map/Track.h"
#include "foundation/simulation/SimulationGantry.h"

namespace Game {

TrackViewSpaceSubdivision::TrackViewSpaceSubdivision(const Track& track, Rect box) : boundingBox(box) {
  using SimulationExtensions::ToVector2;
  // The upper borders count, or the track's topmost point would lie in no cell; the margin covers rounding.
  constexpr float MARGIN = 1e-4F;
  const Rect closed{box.x, box.y, box.width + MARGIN, box.height + MARGIN};
  const std::vector<FVector2>& points = track.GetMainSpline().GetInterpolatedPoints();
  const std::vector<FVector2>& normals = track.GetMainSpline().GetInterpolatedNormals();
  // Written as i + 1 < size so that an empty list doesn't wrap the unsigned count. Points and
  // normals share an index.
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    const Pair segment{ToVector2(points[i]), ToVector2(points[i + 1])};
    // A segment with its ends in two cells is stored in both.
    if (!closed.Contains(segment[0]) && !closed.Contains(segment[1])) continue;
    segmentPoints.push_back(segment);
    segmentNormals.push_back({ToVector2(normals[i]), ToVector2(normals[i + 1])});
  }
}

TrackViewSpaceSubdivisions::TrackViewSpaceSubdivisions(const Track& track) {
  const AABB& bounds = track.GetBounds();
  const float width = bounds.GetWidth().ToFloat();
  const float height = bounds.GetHeight().ToFloat();
  // A width of 10 m gives 3 + 1 = 4 columns of 2.5 m. The added one keeps cells below 3 m and
  // avoids a division by zero for a flat track.
  const int subsX = static_cast<int>(width / SUBDIVISION_SIZE_METERS) + 1;
  const int subsY = static_cast<int>(height / SUBDIVISION_SIZE_METERS) + 1;
  const float subsXsize = width / static_cast<float>(subsX);
  const float subsYsize = height / static_cast<float>(subsY);
  for (int row = 0; row < subsY; ++row) {
    for (int column = 0; column < subsX; ++column) {
      Rect cell{static_cast<float>(column) * subsXsize, static_cast<float>(row) * subsYsize, subsXsize,
                subsYsize};
      // Columns start at zero but the width counts from xMin, so the last column is stretched to
      // the far border. Bounds from 2 to 12 give a last cell from 7.5 to 12.
      if (column == subsX - 1) cell.width = bounds.xMax.ToFloat() - cell.x;
      if (row == subsY - 1) cell.height = bounds.yMax.ToFloat() - cell.y;
      subdivisions.emplace_back(track, cell);
    }
  }
}

const TrackViewSpaceSubdivisions::Cells& TrackViewSpaceSubdivisions::GetSubdivisionsIn(
    Vector2 p0, Vector2 p1, float tolerance, Cells& toReturn) const {
  const Vector2 low{std::min(p0.x, p1.x) - tolerance, std::min(p0.y, p1.y) - tolerance};
  const Vector2 high{std::max(p0.x, p1.x) + tolerance, std::max(p0.y, p1.y) + tolerance};
  // There are some fifteen cells: testing them all is as quick as working out a range first.
  toReturn.clear();
  for (const TrackViewSpaceSubdivision& cell : subdivisions) {
    const Rect box = cell.GetBounds();
    if (high.x > box.x && low.x < box.GetXMax() && high.y > box.y && low.y < box.GetYMax())
      toReturn.push_back(&cell);
  }
  return toReturn;
}

}  // namespace Game
