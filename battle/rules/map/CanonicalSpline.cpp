/*
 * Turns waypoints into a closed cubic curve and answers which point and direction lie at a given
 * distance along it. Init runs in a fixed order: sampling creates the pieces and points, the
 * normals need the still open list of samples, and measuring closes the list and adds up the
 * lengths. A query wraps its distance into the loop, finds the sampled segment by binary search,
 * then interpolates on the chord or evaluates the cubic.
 */
#include "battle/rules/map/CanonicalSpline.h"

#include "battle/rules/BattleSimulationException.h"

namespace GameBattle {

namespace {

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

// The coefficients make At(0) equal p1 and At(1) equal p2, with slopes `tangent` and `endTangent`
// there. For 0, 10, 20, 30 and tensions of 0.5 both slopes are 10, so a and b become 0 and the
// piece is a straight line. The next piece starts with this end slope, which keeps the joint
// smooth.
CanonicalSpline::Cubic::Cubic(fint prev, fint p1, fint p2, fint next, fint tension1, fint tension2)
    : tangent((p2 - prev) * tension1), start(p1) {
  const fint endTangent = (next - p1) * tension2;
  a = tangent + endTangent + fint::two * p1 - fint::two * p2;
  b = -fint::two * tangent - endTangent - fint::three * p1 + fint::three * p2;
}

fint CanonicalSpline::Cubic::At(fint t) const {
  const fint t2 = t * t;
  return a * (t2 * t) + b * t2 + tangent * t + start;
}

void CanonicalSpline::Init(const std::vector<FVector2>& points, const std::vector<fint>& tensions,
                           const std::vector<fint>& tolerances) {
  // Checked before anything is rebuilt, so a throw leaves the earlier spline intact. The sampling
  // divides by these values.
  for (const fint tolerance : tolerances) {
    if (tolerance <= fint::zero)
      throw BattleSimulationException("A track waypoint's precision must be above 0, it is " +
                                      tolerance.ToString());
  }
  CreateInterpolatedPoints(points, tensions, tolerances);
  InitNormals();
  MeasureLengths();
}

void CanonicalSpline::CreateInterpolatedPoints(const std::vector<FVector2>& points,
                                               const std::vector<fint>& tensions,
                                               const std::vector<fint>& tolerances) {
  pieces.clear();
  interpolatedPoints.clear();
  interpolatedPointsOriginalIndexes.clear();
  const std::size_t waypoints = points.size();
  for (std::size_t i = 0; i < waypoints; i++) {
    // Indexes wrap to close the loop: with 6 waypoints, piece 0 has waypoint 5 before it and piece
    // 5 ends at waypoint 0. Adding `waypoints` first keeps the unsigned subtraction from going
    // below zero.
    const FVector2 prev = points[(i + waypoints - 1) % waypoints];
    const FVector2 p1 = points[i];
    const FVector2 p2 = points[(i + 1) % waypoints];
    const FVector2 next = points[(i + 2) % waypoints];
    const fint tension1 = tensions[i % tensions.size()];
    const fint tension2 = tensions[(i + 1) % tensions.size()];
    const Piece piece{Cubic(prev.x, p1.x, p2.x, next.x, tension1, tension2),
                      Cubic(prev.y, p1.y, p2.y, next.y, tension1, tension2)};
    pieces.push_back(piece);

    const fint span = FMath::Abs(p1.x - p2.x) + FMath::Abs(p1.y - p2.y);
    // The span is the sum of the x and y differences, not the curve's length, so the real spacing
    // differs from the tolerance. From (0, 0) to (3, 4) at 0.5 it gives 7 / 0.5 = 14 samples, at t
    // = 0 to 13/14; t = 1 is left to the next piece.
    const int samples = (span / tolerances[i % tolerances.size()]).ToInt();
    for (int k = 0; k < samples; k++)
      interpolatedPoints.push_back(piece.At(fint::CreateFromInt(k) / fint::CreateFromInt(samples)));
    // Resizing fills just the new entries with i, one for each sample of this piece.
    interpolatedPointsOriginalIndexes.resize(interpolatedPoints.size(), static_cast<int>(i));
  }
}

void CanonicalSpline::InitNormals() {
  interpolatedNormals.clear();
  const std::size_t count = interpolatedPoints.size();
  for (std::size_t i = 0; i < count; i++) {
    // The direction at a sample runs from its previous to its next neighbour, across the loop's
    // seam too. With the repeated closing point already in the list, a neighbour at the seam would
    // be the sample itself.
    const FVector2 along = interpolatedPoints[(i + 1) % count] - interpolatedPoints[(i + count - 1) % count];
    interpolatedNormals.push_back(along.GetNormalized().GetNormal());
  }
}

void CanonicalSpline::MeasureLengths() {
  interpolatedPointsMagnitudes.clear();
  totalLength = fint::zero;
  if (interpolatedPoints.empty()) return;
  // Closing the loop gives one more point than segments: 4 samples become 5 points and 4 lengths,
  // so index + 1 is a valid point for every segment.
  interpolatedPoints.push_back(interpolatedPoints.front());
  interpolatedNormals.push_back(interpolatedNormals.front());
  for (std::size_t i = 0; i + 1 < interpolatedPoints.size(); i++) {
    const fint length = FVector2::Distance(interpolatedPoints[i + 1], interpolatedPoints[i]);
    totalLength += length;
    interpolatedPointsMagnitudes.push_back(totalLength);
    Piece& piece = pieces[interpolatedPointsOriginalIndexes[i]];
    piece.length += length;
    // A piece's samples are consecutive, so this stays the same while its length grows: after 10
    // metres, segments of 2 and 3 give 12 - 2 and 15 - 5.
    piece.start = totalLength - piece.length;
  }
}

SplinePositionInfo CanonicalSpline::GetInterpolatedPosition(fint distance, bool accurate) const {
  if (totalLength == fint::zero) return {};
  if (distance < fint::zero || distance >= totalLength) {
    // The remainder keeps the sign of the distance, hence the correction below. On a loop of 100,
    // 250 becomes 50, and -30 stays -30 until the addition makes it 70.
    distance.raw %= totalLength.raw;
    if (distance < fint::zero) distance += totalLength;
  }
  const int index = FindClosestIndex(distance);
  return accurate ? GetAccurateInterpolatedPositionFromIndexAndLen(index, distance)
                  : GetInterpolatedPositionFromIndexAndLen(index, distance);
}

// Finds the segment that contains the distance. With segment ends at 2, 5 and 9, distance 3 gives
// index 1, and so does 5, an exact end.
int CanonicalSpline::FindClosestIndex(fint distance) const {
  // Among equal lengths the binary search's probe order decides, so changing it changes the result.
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
  return std::min(low, last);
}

SplinePositionInfo CanonicalSpline::GetInterpolatedPositionFromIndexAndLen(int index, fint distance) const {
  const fint start = GetSegmentStart(index);
  const fint t = (distance - start) / (interpolatedPointsMagnitudes[index] - start);
  const FVector2 from = interpolatedPoints[index];
  const FVector2 to = interpolatedPoints[index + 1];
  return Facing(FVector2::Lerp(from, to, t), (to - from).GetNormalized());
}

SplinePositionInfo CanonicalSpline::GetAccurateInterpolatedPositionFromIndexAndLen(int index,
                                                                                   fint distance) const {
  const Piece& piece = pieces[interpolatedPointsOriginalIndexes[index]];
  // Takes t as growing evenly with distance, which is an approximation, though the point is on the
  // curve. For a piece that starts at 10 and is 5 long, distance 12 gives t = 0.4, and the
  // direction is taken towards t = 0.6. Beyond 1 the same cubic is extended.
  const fint t = (distance - piece.start) / piece.length;
  const FVector2 position = piece.At(t);
  const FVector2 oneMetreOn = piece.At(t + fint::one / piece.length);
  return Facing(position, (oneMetreOn - position).GetNormalized());
}

}  // namespace GameBattle
