#pragma once

// A grid of cells of about three metres over a track, each with the segments that end in it, so that a query
// for a crossing tests few of them. It is anchored at the world's origin and works in floats on the floor
// plane, since only the deploy previews ask it.

#include <array>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/view/Namespaces.h"
#include "engine/math/Vector.h"

namespace Game {

/// One cell of the grid.
class TrackViewSpaceSubdivision {
public:
  using Pair = std::array<Vector2, 2>;

  /// Collects the segments with an end point in the box, borders included.
  TrackViewSpaceSubdivision(const Track& track, Rect box);

  Rect GetBounds() const { return boundingBox; }
  int GetSegmentsCount() const { return static_cast<int>(segmentPoints.size()); }
  /// The end points of a segment.
  const Pair& GetSegment(int index) const { return segmentPoints[index]; }
  /// The track's unit normals at the end points of a segment.
  const Pair& GetNormal(int index) const { return segmentNormals[index]; }

private:
  Rect boundingBox;
  std::vector<Pair> segmentPoints, segmentNormals;
};

class TrackViewSpaceSubdivisions {
public:
  using Cells = std::vector<const TrackViewSpaceSubdivision*>;
  static constexpr float SUBDIVISION_SIZE_METERS = 3;

  explicit TrackViewSpaceSubdivisions(const Track& track);

  /// Fills the list, row by row, with the cells that overlap the box around two points plus a tolerance.
  const Cells& GetSubdivisionsIn(Vector2 p0, Vector2 p1, float tolerance, Cells& toReturn) const;

private:
  std::vector<TrackViewSpaceSubdivision> subdivisions;  // row by row
};

}  // namespace Game
