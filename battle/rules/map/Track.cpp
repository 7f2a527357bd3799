/*
 * Builds a closed loop from waypoints and answers position queries about it. OnInit checks and
 * stores the parameters, BuildTrack samples the spline and derives the search boxes from the
 * samples, and only then are the ships placed. Distances along the loop wrap at its length, while
 * lanes are the centre line's samples shifted along their normals. Searches for the nearest point
 * skip whole stretches by their boxes, and line crossings go through the grid of subdivisions.
 * Registered transforms are plain pointers that the track does not own.
 */
#include "battle/rules/map/Track.h"

#include <algorithm>

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/players/Player.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

namespace {

// Solves for the fractions t along p0-p1 and s along p2-p3 at which the lines meet; both must lie
// in 0 to 1, ends included. For (0,0)-(4,0) and (1,-1)-(1,3) the denominator is 16 and both
// fractions are 4/16, which gives (1,0).
Optional<FVector2> SegmentIntersection(FVector2 p0, FVector2 p1, FVector2 p2, FVector2 p3) {
  const FVector2 s1 = p1 - p0;
  const FVector2 s2 = p3 - p2;
  const fint denominator = -s2.x * s1.y + s1.x * s2.y;
  // Parallel segments, and those without length, give a zero denominator and count as not
  // crossing, even when they overlap.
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
  // GetClosestTrackPosition reads the first lane without a check, so an empty lane list must be
  // refused here.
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
  // Wrapping takes a remainder by the length and normalizing divides by it, so a loop of length
  // zero must not get past this point.
  if (GetLength() == fint::zero)
    throw BattleSimulationException("Track " + std::to_string(trackNumber) + " has no length");

  const std::vector<FVector2>& points = mainSpline.GetInterpolatedPoints();
  const std::size_t segments = points.size() - 1;
  bounds = AABB::Between(points.front(), points.front());
  for (const FVector2 point : points) bounds.Include(point);
  // Ten segments give the stretches 0-4, 4-8 and 8-10. Neighbours share the sample at their
  // border, so each box encloses its segments completely.
  for (std::size_t first = 0; first < segments; first += STRETCH_SEGMENTS) {
    const std::size_t end = std::min(first + STRETCH_SEGMENTS, segments);
    AABB box = AABB::Between(points[first], points[end]);
    for (std::size_t i = first; i < end; i++) box.Include(points[i]);
    stretches.push_back({box, first, end});
  }
  subdivisions.Init(mainSpline, bounds);

  // The names are built once, in the order of the waypoints, so that hashing needs no new strings;
  // waypoint 0 gets "waypoint0.position" and so on.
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

// Erasing keeps the order of the rest, on which the radius queries' results depend. A transform
// that is not registered is ignored.
void Track::RemoveTrackTransform(TrackTransform& transform) {
  const auto place = std::find(trackTransforms.begin(), trackTransforms.end(), &transform);
  if (place != trackTransforms.end()) trackTransforms.erase(place);
}

// The remainder keeps the sign of the position, so negative ones need a length added: on a loop of
// 10, 23 becomes 3 and -3 becomes 7.
fint Track::ClampedTrackPosition(fint position, fint length) {
  position.raw %= length.raw;
  return position < fint::zero ? position + length : position;
}

// On a loop of 10, going from 9 to 1 gives -8, which is beyond half a loop and becomes 2; from 1
// to 9 gives -2. At exactly half a loop the sign of the plain difference stays.
fint Track::SignedTrackPositionsDistance(fint from, fint to, fint length) {
  const fint half = length * fint::half;
  fint distance = to - from;
  distance.raw %= length.raw;
  if (distance > half) return distance - length;
  return distance < -half ? distance + length : distance;
}

// Lanes are centred on the spline: three lanes of width 2 lie at -2, 0 and 2, and two lanes at -1
// and 1.
fint Track::GetLaneOffset(fint trackLane) const {
  return laneWidth * (trackLane - fint::CreateFromInt(GetTrackLanesCount() - 1) * fint::half);
}

FVector2 Track::GetInterpolatedOffsetedLanePosition(fint laneOffset, fint trackPosition) const {
  const SplinePositionInfo info = mainSpline.GetInterpolatedPosition(trackPosition, true);
  return info.position + info.normal * laneOffset;
}

FVector2 Track::GetInterpolatedLanePositionNormal(fint, fint trackPosition) const {
  return mainSpline.GetInterpolatedPosition(trackPosition, true).normal;
}

FVector2 Track::GetInterpolatedLanePositionForward(fint, fint trackPosition) const {
  return mainSpline.GetInterpolatedPosition(trackPosition, true).forward;
}

// The lane is rounded to the nearest whole one, and a transform at exactly the radius is left out.
void Track::GetTrackTransformsInRadius(fint trackLane, fint trackPosition, fint radius,
                                       std::vector<TrackTransform*>& toReturn) const {
  toReturn.clear();
  const int lane = trackLane.Round().ToInt();
  for (TrackTransform* transform : trackTransforms)
    if (IsNear(*transform, lane, trackPosition, radius)) toReturn.push_back(transform);
}

FVector2 Track::GetSample(std::size_t index, fint laneOffset) const {
  const FVector2 point = mainSpline.GetInterpolatedPoints()[index];
  return laneOffset == fint::zero ? point : point + mainSpline.GetInterpolatedNormals()[index] * laneOffset;
}

// Compares squared distances, which order the same as real ones and need no root. On a tie the
// earlier segment wins. The result is below the number of segments, so the sample after it exists
// too.
std::size_t Track::FindClosestSegment(FVector2 worldPos, fint laneOffset) const {
  const fint sideways = FMath::Abs(laneOffset) * fint::two;  // normals are not quite of length 1
  fint best = fint::MaxValue;
  std::size_t closest = 0;
  for (const Stretch& stretch : stretches) {
    AABB box = stretch.box;
    box.Expand(sideways);
    if (box.GetSqrDistanceTo(worldPos) >= best) continue;  // and so is every segment inside
    for (std::size_t i = stretch.first; i < stretch.end; i++) {
      const FVector2 point =
          FVector2::ClosestPointToSegment(GetSample(i, laneOffset), GetSample(i + 1, laneOffset), worldPos);
      const fint distance = (point - worldPos).GetSqrMagnitude();
      if (distance >= best) continue;
      best = distance;
      closest = i;
    }
  }
  return closest;
}

TrackPosition Track::GetClosestTrackPosition(FVector2 worldPos, fint laneOffset) {
  const std::size_t segment = FindClosestSegment(worldPos, laneOffset);
  const FVector2 from = GetSample(segment, laneOffset);
  const FVector2 to = GetSample(segment + 1, laneOffset);
  TrackPosition result;
  result.track = this;
  // With no lane offset, a segment of length 1 that starts at 12 gives 12.5, wherever on it the
  // nearest point lies; worldPosition below holds that exact point.
  result.position = mainSpline.GetSegmentStart(segment) + (to - from).GetMagnitude() * fint::half;
  result.normalizedPosition = result.position / GetLength();
  result.worldPosition = FVector2::ClosestPointToSegment(from, to, worldPos);
  result.laneWidth = laneWidth;
  result.laneDirection = trackLanes.front().direction;
  return result;
}

// The grid narrows the search to segments listed in boxes near the line. A segment listed in two
// boxes is tested in both, and without a crossing the default result is returned.
TrackWorldPositionOnly Track::GetTrackIntersectionPoint(FVector2 fromWorldPos, FVector2 toWorldPos,
                                                        fint laneOffset) {
  TrackWorldPositionOnly result;
  subdivisions.GetSubdivisionsIn(fromWorldPos, toWorldPos, laneOffset, tmpSubdivisions);
  // The last box with a crossing counts, and within it the first one.
  for (const TrackSpaceSubdivisions::Subdivision* subdivision : tmpSubdivisions) {
    for (const int i : subdivision->trackSegments) {
      const Optional<FVector2> crossing = SegmentIntersection(
          fromWorldPos, toWorldPos, GetSample(i, laneOffset), GetSample(i + 1, laneOffset));
      if (!crossing.IsPresent()) continue;
      result = {this, crossing.ValueOrDefault()};
      break;
    }
  }
  return result;
}

}  // namespace GameBattle
