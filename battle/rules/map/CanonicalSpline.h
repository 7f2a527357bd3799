#pragma once

// A closed curve through waypoints, sampled once into a polyline with its normals and lengths. Queries ask
// for a distance along the loop, which wraps around in both directions.

#include <string>
#include <vector>

#include "battle/rules/Forward.h"

namespace GameBattle {

/// A point of a spline with its directions; all zero for a spline without length.
struct SplinePositionInfo {
  FVector2 position;
  FVector2 normal;   // to the left of `forward`
  FVector2 forward;  // unit direction of growing distance

  int GetHashCode() const;
  std::string ToString() const;

  friend constexpr bool operator==(const SplinePositionInfo&, const SplinePositionInfo&) = default;
};

class CanonicalSpline {
public:
  /// Builds the spline from one tension and one precision per waypoint. A precision is the metres between
  /// samples of the piece that starts there; 0 or less throws a BattleSimulationException.
  void Init(const std::vector<FVector2>& points, const std::vector<fint>& tensions,
            const std::vector<fint>& tolerances);

  /// The point at a distance along the loop: on the curve if `accurate`, else on the chord between two
  /// samples, which is faster.
  SplinePositionInfo GetInterpolatedPosition(fint distance, bool accurate) const;

  /// The samples of the closed loop: the last repeats the first.
  const std::vector<FVector2>& GetInterpolatedPoints() const { return interpolatedPoints; }
  const std::vector<FVector2>& GetInterpolatedNormals() const { return interpolatedNormals; }
  fint GetTotalLength() const { return totalLength; }
  /// The length of the loop up to a sample.
  fint GetSegmentStart(int index) const {
    return index == 0 ? fint::zero : interpolatedPointsMagnitudes[index - 1];
  }

private:
  /// One coordinate of the cubic from one waypoint to the next.
  struct Cubic {
    fint a, b, tangent, start;

    Cubic(fint prev, fint p1, fint p2, fint next, fint tension1, fint tension2);
    fint At(fint t) const;
  };
  struct Piece {
    Cubic x, y;
    fint start{}, length{};  // along the loop

    FVector2 At(fint t) const { return {x.At(t), y.At(t)}; }
  };

  void CreateInterpolatedPoints(const std::vector<FVector2>& points, const std::vector<fint>& tensions,
                                const std::vector<fint>& tolerances);
  void InitNormals();
  void MeasureLengths();
  int FindClosestIndex(fint distance) const;
  SplinePositionInfo GetInterpolatedPositionFromIndexAndLen(int index, fint distance) const;
  SplinePositionInfo GetAccurateInterpolatedPositionFromIndexAndLen(int index, fint distance) const;

  std::vector<Piece> pieces;  // one a waypoint
  std::vector<FVector2> interpolatedPoints;
  std::vector<FVector2> interpolatedNormals;
  std::vector<fint> interpolatedPointsMagnitudes;      // the length up to the end of each sampled segment
  std::vector<int> interpolatedPointsOriginalIndexes;  // the piece that made the sample
  fint totalLength;
};

}  // namespace GameBattle
