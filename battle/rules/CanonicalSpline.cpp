/*
 * Turns waypoints into a closed smooth curve and answers which position and direction lie at a
 * given distance along it. Init samples a cubic between each pair of neighbouring points, then
 * derives normals and running lengths from the samples. A lookup wraps the distance into one lap,
 * finds its sample segment by binary search, and reads the place either from the straight segment
 * or from the cubic itself. All lookups depend on the tables that Init builds.
 */
#include "battle/rules/CanonicalSpline.h"

#include "battle/rules/BattleSimulationException.h"

namespace GameBattle {

namespace {

/// One coordinate of a cubic that runs from p1 to p2 with the given tangents.
struct Cubic {
  fint a, b, tangent, start;

  Cubic(fint prev, fint p1, fint p2, fint next, fint tension1, fint tension2)
      : tangent((p2 - prev) * tension1), start(p1) {
    const fint endTangent = (next - p1) * tension2;
    a = tangent + endTangent + fint::two * p1 - fint::two * p2;
    b = -fint::two * tangent - endTangent - fint::three * p1 + fint::three * p2;
  }

  fint At(fint t) const {
    const fint t2 = t * t;
    return a * (t2 * t) + b * t2 + tangent * t + start;
  }
};

SplinePositionInfo Facing(FVector2 position, FVector2 forward) {
  return {position, forward.GetNormal(), forward};
}

}  // namespace

int SplinePositionInfo::GetHashCode() const {
  return position.GetHashCode() ^ normal.GetHashCode() ^ forward.GetHashCode();
}

std::string SplinePositionInfo::ToString() const {
  return "[SplinePositionInfo: position=" + position.ToString() + ", normal=" + normal.ToString() +
         ", forward=" + forward.ToString() + "]";
}

void CanonicalSpline::Init(const std::vector<FVector2>& points, const std::vector<fint>& tensions,
                           const std::vector<fint>& tolerances) {
  // Segment divides by the tolerance. Checking before the first assignment leaves the spline as it
  // was when this throws.
  for (const fint tolerance : tolerances) {
    if (tolerance <= fint::zero)
      throw BattleSimulationException("A track waypoint's precision must be above 0, it is " +
                                      tolerance.ToString());
  }
  originalPoints = points;
  originalTensions = tensions;
  originalTolerances = tolerances;
  CreateInterpolatedPoints();
  InitNormals();

  interpolatedPointsMagnitudes.clear();
  totalLength = fint::zero;
  originalPointsMagnitudes.assign(originalPoints.size(), fint::zero);
  if (interpolatedPoints.empty()) return;
  // Repeating the first sample closes the loop and lets lookups read index + 1 for the last
  // segment. It has to follow InitNormals, which wraps around by itself and would otherwise see
  // the same point twice.
  interpolatedPoints.push_back(interpolatedPoints.front());
  interpolatedNormals.push_back(interpolatedNormals.front());
  for (std::size_t i = 0; i + 1 < interpolatedPoints.size(); i++) {
    const fint length = FVector2::Distance(interpolatedPoints[i + 1], interpolatedPoints[i]);
    totalLength += length;
    interpolatedPointsMagnitudes.push_back(totalLength);
    originalPointsMagnitudes[interpolatedPointsOriginalIndexes[i]] += length;
  }
  // Turns lengths per piece into running totals: 4, 6, 5 becomes 4, 10, 15.
  for (std::size_t i = 1; i < originalPointsMagnitudes.size(); i++)
    originalPointsMagnitudes[i] += originalPointsMagnitudes[i - 1];
}

// Neighbours wrap around the loop: with four points, piece 3 uses points 2, 3, 0 and 1. Adding
// count before subtracting 1 keeps the unsigned index from underflowing at piece 0. A shorter
// tension list is repeated.
CanonicalSpline::Piece CanonicalSpline::GetPiece(int originalIndex) const {
  const auto i = static_cast<std::size_t>(originalIndex);
  const std::size_t count = originalPoints.size();
  return {originalPoints[(i + count - 1) % count],
          originalPoints[i],
          originalPoints[(i + 1) % count],
          originalPoints[(i + 2) % count],
          originalTensions[i % originalTensions.size()],
          originalTensions[(i + 1) % originalTensions.size()]};
}

// Samples by Manhattan distance: from (0, 0) to (3, 4) with tolerance 0.5 there are 14, at t = 0,
// 1/14 up to 13/14. The end point is left to the next piece, which starts there. A span below the
// tolerance adds none.
void CanonicalSpline::Segment(const Piece& piece, fint tolerance, std::vector<FVector2>& samples) {
  const fint span = FMath::Abs(piece.p1.x - piece.p2.x) + FMath::Abs(piece.p1.y - piece.p2.y);
  const int count = (span / tolerance).ToInt();
  for (int i = 0; i < count; i++)
    samples.push_back(InterpolateSinglePoint(piece, fint::CreateFromInt(i) / fint::CreateFromInt(count)));
}

FVector2 CanonicalSpline::InterpolateSinglePoint(const Piece& piece, fint t) {
  const auto& [prev, p1, p2, next, tension1, tension2] = piece;
  return {Cubic(prev.x, p1.x, p2.x, next.x, tension1, tension2).At(t),
          Cubic(prev.y, p1.y, p2.y, next.y, tension1, tension2).At(t)};
}

void CanonicalSpline::CreateInterpolatedPoints() {
  interpolatedPoints.clear();
  interpolatedPointsOriginalIndexes.clear();
  if (originalPoints.size() < 2) return;
  for (int i = 0; i < static_cast<int>(originalPoints.size()); i++) {
    Segment(GetPiece(i), originalTolerances[static_cast<std::size_t>(i) % originalTolerances.size()],
            interpolatedPoints);
    // Only the slots added by this piece are filled with i, so each sample keeps the index of its
    // own piece.
    interpolatedPointsOriginalIndexes.resize(interpolatedPoints.size(), i);
  }
}

void CanonicalSpline::InitNormals() {
  interpolatedNormals.clear();
  const std::size_t count = interpolatedPoints.size();
  for (std::size_t i = 0; i < count; i++) {
    // The direction runs from the previous sample to the next one, which smooths the normal at the
    // sample between them.
    const FVector2 along = interpolatedPoints[(i + 1) % count] - interpolatedPoints[(i + count - 1) % count];
    interpolatedNormals.push_back(along.GetNormalized().GetNormal());
  }
}

SplinePositionInfo CanonicalSpline::GetInterpolatedPosition(fint distance, bool accurate) const {
  if (totalLength == fint::zero) return {};
  if (distance < fint::zero || distance >= totalLength) {
    // The remainder keeps the sign of the distance, hence the correction after it: on a length of
    // 10, 23 becomes 3, and -3 stays -3 and then becomes 7.
    distance.raw %= totalLength.raw;
    if (distance < fint::zero) distance += totalLength;
  }
  const int index = FindClosestIndex(distance);
  return accurate ? GetAccurateInterpolatedPositionFromIndexAndLen(index, distance)
                  : GetInterpolatedPositionFromIndexAndLen(index, distance);
}

int CanonicalSpline::FindClosestIndex(fint distance) const {
  // Which of several equal lengths is met depends on the probes, so they are part of the result.
  const int last = static_cast<int>(interpolatedPointsMagnitudes.size()) - 1;
  int low = 0;
  int high = last;
  while (low <= high) {
    const int middle = low + (high - low) / 2;
    const fint length = interpolatedPointsMagnitudes[middle];
    if (length == distance) return middle;
    if (length < distance) {
      low = middle + 1;
    } else {
      high = middle - 1;
    }
  }
  // Without an exact match, low is the first segment that ends beyond the distance: for ends 2, 5,
  // 9 and distance 3 it is 1.
  return std::min(low, last);
}

SplinePositionInfo CanonicalSpline::GetInterpolatedPositionFromIndexAndLen(int index, fint distance) const {
  const fint start = GetSegmentStart(index);
  // Share of the segment already covered: distance 3 between 2 and 5 gives 1/3.
  const fint t = (distance - start) / (interpolatedPointsMagnitudes[index] - start);
  const FVector2 from = interpolatedPoints[index];
  const FVector2 to = interpolatedPoints[index + 1];
  return Facing(FVector2::Lerp(from, to, t), (to - from).GetNormalized());
}

SplinePositionInfo CanonicalSpline::GetAccurateInterpolatedPositionFromIndexAndLen(int index,
                                                                                   fint distance) const {
  const int original = interpolatedPointsOriginalIndexes[index];
  const fint start = original == 0 ? fint::zero : originalPointsMagnitudes[original - 1];
  const fint length = originalPointsMagnitudes[original] - start;
  // Here t is the share of the whole piece, not of one sample segment: distance 7 in a piece from
  // 4 to 10 gives 0.5.
  const fint t = (distance - start) / length;
  const Piece piece = GetPiece(original);
  const FVector2 position = InterpolateSinglePoint(piece, t);
  const FVector2 oneMetreOn = InterpolateSinglePoint(piece, t + fint::one / length);
  return Facing(position, (oneMetreOn - position).GetNormalized());
}

}  // namespace GameBattle
