/*
 * Builds a looped track from waypoints and answers geometric questions about its lanes. OnInit
 * validates and copies the parameters, BuildTrack derives the spline, bounds, subdivisions and
 * hash names from them, and only then are the main units added. Lane queries shift the centre line
 * sideways along its normals. Registered transforms are kept as plain pointers and searched by the
 * radius query.
 */
#include "battle/rules/Track.h"

#include <algorithm>

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/Player.h"
#include "simulation/Simulation.h"

namespace GameBattle {

namespace {

/// Where two segments cross.
Optional<FVector2> SegmentIntersection(FVector2 p0, FVector2 p1, FVector2 p2, FVector2 p3) {
  const FVector2 s1 = p1 - p0;
  const FVector2 s2 = p3 - p2;
  // Zero for parallel segments, which count as not crossing even when they overlap. Otherwise t is
  // the share along the first segment and s along the second, and both must lie within 0 to 1. For
  // (0, 0)-(4, 0) and (1, -1)-(1, 3) the denominator is 16, s and t are 0.25, and the result is
  // (1, 0).
  const fint denominator = -s2.x * s1.y + s1.x * s2.y;
  if (denominator == fint::zero) return Solvane::Nothing<FVector2>();
  const fint s = (-s1.y * (p0.x - p2.x) + s1.x * (p0.y - p2.y)) / denominator;
  const fint t = (s2.x * (p0.y - p2.y) - s2.y * (p0.x - p2.x)) / denominator;
  if (s < fint::zero || s > fint::one || t < fint::zero || t > fint::one) return Solvane::Nothing<FVector2>();
  return Solvane::Just(p0 + s1 * t);
}

}  // namespace

void Track::OnInitDependencies() { playersManager = GetManager<PlayersManager>(); }

void Track::OnInit(const SimulationParameters* parameters) {
  const auto& track = ParametersAs<TrackParameters>(parameters);
  if (track.waypoints.size() < 2 || track.trackLanes.empty())
    throw BattleSimulationException("Track " + std::to_string(track.trackNumber) +
                                    " needs two waypoints and a lane");
  waypoints = track.waypoints;
  trackNumber = track.trackNumber;
  trackLanes = track.trackLanes;
  laneWidth = track.laneWidth;
  trackType = track.trackType;
  BuildTrack();
  AddMainTrackUnits(track);
}

void Track::BuildTrack() {
  std::vector<FVector2> positions;
  std::vector<fint> tensions;
  std::vector<fint> precisions;
  for (const TrackWaypoint& waypoint : waypoints) {
    positions.push_back(waypoint.position);
    tensions.push_back(waypoint.tension);
    precisions.push_back(waypoint.precision);
  }
  mainSpline.Init(positions, tensions, precisions);
  // Waypoints closer together than their precision yield no samples, which can leave the length at
  // 0. Such a track must not get further: GetClosestTrackPosition divides by the length, and
  // wrapping a position by a length of 0 would never end.
  if (GetLength() == fint::zero)
    throw BattleSimulationException("Track " + std::to_string(trackNumber) + " has no length");

  // The box starts inside out, so that the first point replaces all four sides. It encloses the
  // centre line, without lane offsets.
  bounds = {fint::MaxValue, fint::MaxValue, fint::MinValue, fint::MinValue};
  for (const FVector2 point : mainSpline.GetInterpolatedPoints()) {
    bounds = {FMath::Min(bounds.xMin, point.x), FMath::Min(bounds.yMin, point.y),
              FMath::Max(bounds.xMax, point.x), FMath::Max(bounds.yMax, point.y)};
  }
  subdivisions.Init(mainSpline, bounds);

  // The field names are built once here, so that hashing does not have to assemble strings.
  waypointHashNames.clear();
  for (std::size_t i = 0; i < waypoints.size(); i++) {
    const std::string name = "waypoint" + std::to_string(i);
    waypointHashNames.push_back({name + ".position", name + ".tension", name + ".precision"});
  }
}

void Track::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  for (std::size_t i = 0; i < waypoints.size(); i++) {
    hashStream.SetFieldValue(waypointHashNames[i][0], waypoints[i].position);
    hashStream.SetFieldValue(waypointHashNames[i][1], waypoints[i].tension);
    hashStream.SetFieldValue(waypointHashNames[i][2], waypoints[i].precision);
  }
}

void Track::AddTrackTransform(TrackTransform& transform) { trackTransforms.push_back(&transform); }

// Takes out the first match and keeps the order of the rest, which is also the order of radius
// query results. An unknown transform is ignored. As the list does not own its entries, a
// transform has to be removed before it is destroyed.
void Track::RemoveTrackTransform(TrackTransform& transform) {
  const auto place = std::find(trackTransforms.begin(), trackTransforms.end(), &transform);
  if (place != trackTransforms.end()) trackTransforms.erase(place);
}

// Wraps into the range from 0 up to but excluding length: with length 10, -3 becomes 7 and 10
// becomes 0. The length must be above 0, or the loops do not end.
fint Track::ClampedTrackPosition(fint position, fint length) {
  while (position < fint::zero) position += length;
  while (position >= length) position -= length;
  return position;
}

// The shorter way round the loop, negative when it leads backwards. With length 10, from 9 to 1 is
// first -8 and then 2. Exactly half a lap keeps its sign: 0 to 5 gives 5, and 5 to 0 gives -5.
fint Track::SignedTrackPositionsDistance(fint from, fint to, fint length) {
  const fint half = length * fint::half;
  fint distance = to - from;
  while (distance > half) distance -= length;
  while (distance < -half) distance += length;
  return distance;
}

// Centres the lanes on the spline: with width 2, three lanes lie at -2, 0 and 2, two lanes at -1
// and 1. Fractional lanes fall in between.
fint Track::GetLaneOffset(fint trackLane) const {
  return laneWidth * (trackLane - fint::CreateFromInt(GetTrackLanesCount() - 1) * fint::half);
}

FVector2 Track::GetInterpolatedOffsetedLanePosition(fint laneOffset, fint trackPosition) const {
  const SplinePositionInfo info = mainSpline.GetInterpolatedPosition(trackPosition, true);
  return info.position + info.normal * laneOffset;
}

// The lane is ignored, because lanes are shifted copies of the centre line and share its normal at
// a given track position.
FVector2 Track::GetInterpolatedLanePositionNormal(fint, fint trackPosition) const {
  return mainSpline.GetInterpolatedPosition(trackPosition, true).normal;
}

FVector2 Track::GetInterpolatedLanePositionForward(fint, fint trackPosition) const {
  return mainSpline.GetInterpolatedPosition(trackPosition, true).forward;
}

void Track::GetTrackTransformsInRadius(fint trackLane, fint trackPosition, fint radius,
                                       std::vector<TrackTransform*>& toReturn) const {
  toReturn.clear();
  // A fractional lane is rounded to a whole one before comparing, so 1.4 searches around lane 1.
  const int lane = trackLane.Round().ToInt();
  for (TrackTransform* transform : trackTransforms)
    if (IsNear(*transform, lane, trackPosition, radius)) toReturn.push_back(transform);
}

TrackPosition Track::GetClosestTrackPosition(FVector2 worldPos, fint laneOffset) {
  const std::vector<FVector2>& points = mainSpline.GetInterpolatedPoints();
  const std::vector<FVector2>& normals = mainSpline.GetInterpolatedNormals();
  TrackPosition result;
  fint best = fint::MaxValue;
  int bestSegment = 0;
  for (std::size_t i = 0; i + 1 < points.size(); i++) {
    // Each end is shifted by its own normal, so neighbouring segments still meet and the lane has
    // no gaps.
    const FVector2 closest = FVector2::ClosestPointToSegment(
        points[i] + normals[i] * laneOffset, points[i + 1] + normals[i + 1] * laneOffset, worldPos);
    const fint distance = (closest - worldPos).GetSqrMagnitude();
    // Squared distances are enough for comparing. On a tie the earlier segment stays.
    if (distance >= best) continue;
    best = distance;
    bestSegment = static_cast<int>(i);
    result.track = this;
    result.worldPosition = closest;
  }
  const FVector2 segment = (points[bestSegment + 1] + normals[bestSegment + 1] * laneOffset) -
                           (points[bestSegment] + normals[bestSegment] * laneOffset);
  // The track position is that of the segment's middle, whereas worldPosition is the closest point
  // itself. A segment that starts at 12 and is 2 long gives 13 wherever on it that point lies.
  result.position = mainSpline.GetSegmentStart(bestSegment) + segment.GetMagnitude() * fint::half;
  result.normalizedPosition = result.position / GetLength();
  result.laneWidth = laneWidth;
  result.laneDirection = trackLanes.front().direction;
  return result;
}

TrackWorldPositionOnly Track::GetTrackIntersectionPoint(FVector2 fromWorldPos, FVector2 toWorldPos,
                                                        fint laneOffset) {
  const std::vector<FVector2>& points = mainSpline.GetInterpolatedPoints();
  const std::vector<FVector2>& normals = mainSpline.GetInterpolatedNormals();
  TrackWorldPositionOnly result;
  // The list is a member refilled by each call, so its contents do not outlast the next query.
  subdivisions.GetSubdivisionsIn(fromWorldPos, toWorldPos, laneOffset, tmpSubdivisions);
  // The last box with a crossing counts, and within it the first one.
  for (const TrackSpaceSubdivisions::Subdivision* subdivision : tmpSubdivisions) {
    for (const int i : subdivision->trackSegments) {
      const Optional<FVector2> crossing =
          SegmentIntersection(fromWorldPos, toWorldPos, points[i] + normals[i] * laneOffset,
                              points[i + 1] + normals[i + 1] * laneOffset);
      if (!crossing.IsPresent()) continue;
      result = {this, crossing.ValueOrDefault()};
      // Leaves only the inner loop, so a later subdivision can still replace the result.
      break;
    }
  }
  return result;
}

}  // namespace GameBattle
