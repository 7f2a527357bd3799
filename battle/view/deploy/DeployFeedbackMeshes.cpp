/*
 * Generates the flat meshes of the previews: a disc that is cut off at the track, and a ribbon
 * that bends along it. The base class finds the track, has the derived class fill the vertices and
 * then the triangles, and hands the mesh to the node's filter. UpdateMesh rebuilds the vertices
 * but not the triangles or colours, so the vertex count must stay as it was at the start.
 */
#include "battle/view/deploy/DeployFeedbackMeshes.h"

#include <numbers>

#include "battle/view/map/TrackView.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/registry/Class.h"
#include "engine/scene/Scenes.h"

namespace Game {

namespace {

/// How far beyond the track's middle a disc is cut off, in metres.
constexpr float CLAMP_LANE_OFFSET = 0.75F;

// Angle 0 points along z, and a quarter turn along x.
Vector3 GetSpokeEnd(float angle, float length) {
  return {length * std::sin(angle), 0, length * std::cos(angle)};
}

Vector3 FlattenToFloor(Vector3 vector) { return {vector.x, 0, vector.z}; }

/// The indices of equal pieces that follow each other in the vertices.
std::vector<std::uint32_t> RepeatIndices(std::initializer_list<std::uint32_t> piece,
                                         std::uint32_t verticesEach, std::size_t vertices) {
  std::vector<std::uint32_t> indices;
  // With the indices 0, 1, 2, 1, 3, 2, four vertices each and eight in all, the second piece gets
  // 4, 5, 6, 5, 7, 6.
  for (std::uint32_t first = 0; first < vertices; first += verticesEach)
    for (const std::uint32_t index : piece) indices.push_back(first + index);
  return indices;
}

}  // namespace

void DeployFeedbackMesh::Describe(Class<DeployFeedbackMesh>& c) {
  c.Name("Game.View.DeployFeedbackMesh")
      .Extends<Component>()
      .Field<&DeployFeedbackMesh::segments>("segments");
}

void DeployFeedbackMesh::UpdateMesh() {
  vertices.clear();
  uvs.clear();
  BuildVertices();
  mesh.SetVertices(vertices);
  mesh.SetUVs(uvs);
}

void DeployFeedbackMesh::OnStart() {
  if (const auto track = GetScenes().FindNodeWithTag("Track")) trackView = track->GetComponent<TrackView>();
  // The vertices come first: BuildTriangles takes its number of pieces from them.
  UpdateMesh();
  BuildTriangles();
  GetNode().GetComponent<MeshFilter>()->mesh = &mesh;
}

std::optional<Vector3> DeployFeedbackMesh::CrossTrack(Vector3 from, Vector3 to, float laneOffset) const {
  Vector2 hit;
  if (!trackView || !trackView->GetTrackIntersectionPoint({from.x, from.z}, {to.x, to.z}, laneOffset, hit))
    return {};
  return Vector3{hit.x, 0, hit.y};
}

// --- The disc ---

void DeployFeedbackClampedCircle::Describe(Class<DeployFeedbackClampedCircle>& c) {
  c.Name("Game.View.DeployFeedbackClampedCircle").Extends<DeployFeedbackMesh>();
  c.Field<&DeployFeedbackClampedCircle::innerColor>("innerColor");
  c.Field<&DeployFeedbackClampedCircle::centerColor>("centerColor");
  c.Field<&DeployFeedbackClampedCircle::radius>("radius");
  c.Field<&DeployFeedbackClampedCircle::border>("border");
  c.Field<&DeployFeedbackClampedCircle::borderColor>("borderColor");
  c.Field<&DeployFeedbackClampedCircle::borderIgnoreScale>("borderIgnoreScale");
}

std::optional<float> DeployFeedbackClampedCircle::GetClippedRadius(float angle) const {
  const Vector3 center = FlattenToFloor(GetTransform().GetPosition());
  const float scale = GetTransform().GetScale().x;
  // The cast uses world lengths and the result is local again: radius 2 at scale 3 casts 6 metres,
  // and a hit at 4.5 gives 1.5. No hit means a whole spoke.
  const auto hit = CrossTrack(center, center + GetSpokeEnd(angle, radius * scale), CLAMP_LANE_OFFSET);
  if (!hit || scale == 0) return {};
  return Vector3::Distance(*hit, center) / scale;
}

float DeployFeedbackClampedCircle::FindEdgeAngle(float whole, float clipped) const {
  // Bisects between a spoke that misses the track and one that hits it. Six halvings leave 1/64 of
  // a slice, and the returned end is the one that hits.
  for (int step = 0; step < 6; ++step) {
    const float middle = (whole + clipped) / 2;
    (GetClippedRadius(middle) ? clipped : whole) = middle;
  }
  return clipped;
}

void DeployFeedbackClampedCircle::MeasureSpokes() {
  // At least one spoke remains, so the slice has no zero divisor: 35 segments give 36 spokes, 10
  // degrees apart.
  const int count = std::max(segments, 0) + 1;
  const float slice = 2 * std::numbers::pi_v<float> / float(count);
  spokes.resize(count);
  for (int i = 0; i < count; ++i)
    spokes[i] = {float(i) * slice, GetClippedRadius(float(i) * slice).value_or(radius)};

  // The last whole spoke moves to where the rim meets the track, or that corner would jump from spoke to
  // spoke.
  for (int i = 0; i < count; ++i) {
    Spoke& spoke = spokes[i];
    // Whole spokes hold the radius itself, so exact comparison works. This loop changes angles
    // alone, which keeps the tests of later neighbours valid.
    if (spoke.radius != radius) continue;
    if (spokes[(i + 1) % count].radius != radius)
      spoke.angle = FindEdgeAngle(spoke.angle, spoke.angle + slice);
    else if (spokes[(i + count - 1) % count].radius != radius)
      spoke.angle = FindEdgeAngle(spoke.angle, spoke.angle - slice);
  }
}

// A slice has seven vertices: the centre and two on the rim for its filling, then four for its border.
void DeployFeedbackClampedCircle::BuildVertices() {
  MeasureSpokes();
  const float scale = GetTransform().GetScale().x;
  // A border of 0.1 at scale 2 becomes 0.05 here, and is 0.1 again once scaled.
  const float borderWidth = borderIgnoreScale && scale != 0 ? border / scale : border;
  // The centre maps to (0.5, 0.5), and the radius to a distance of 0.5 from it.
  const auto getUV = [this](Vector3 point) {
    return Vector2{point.x, point.z} * (radius > 0 ? 0.5F / radius : 0) + Vector2{0.5F, 0.5F};
  };
  // The angles are the world's. Turning the points back lets the disc hang below a ship that turns.
  const Quaternion toLocal = GetTransform().GetRotation().GetInverse();
  const auto getPoint = [&](Spoke spoke, float inset) {
    return toLocal * GetSpokeEnd(spoke.angle, std::max(spoke.radius - inset, 0.0F));
  };

  for (std::size_t i = 0; i < spokes.size(); ++i) {
    const Spoke from = spokes[i], to = spokes[(i + 1) % spokes.size()];
    // A slice that touches the track gets no inset; its border then has no width, so the cut side
    // stays plain.
    const float inset = from.radius == radius && to.radius == radius ? borderWidth : 0;
    const Vector3 first = getPoint(from, inset), second = getPoint(to, inset);
    // The inner rim points appear twice because filling and border have different colours.
    vertices.insert(vertices.end(), {{}, first, second, first, second, getPoint(from, 0), getPoint(to, 0)});
    uvs.insert(uvs.end(), {getUV({}), getUV(first), getUV(second), {}, {}, {}, {}});
  }
}

void DeployFeedbackClampedCircle::BuildTriangles() {
  const Color32 center = Color32::From(centerColor), inner = Color32::From(innerColor),
                rim = Color32::From(borderColor);
  std::vector<Color32> colors;
  for (std::size_t i = 0; i < spokes.size(); ++i)
    colors.insert(colors.end(), {center, inner, inner, rim, rim, rim, rim});
  mesh.SetColors(std::move(colors));
  // The first triangle is the filling, and the other two make the border's quad.
  mesh.SetTriangles(RepeatIndices({0, 1, 2, 5, 4, 3, 5, 6, 4}, 7, mesh.GetVertices().size()));
}

// --- The ribbon ---

void DeployFeedbackTrackCurve::Describe(Class<DeployFeedbackTrackCurve>& c) {
  c.Name("Game.View.DeployFeedbackTrackCurve").Extends<DeployFeedbackMesh>();
  c.Field<&DeployFeedbackTrackCurve::length>("length");
  c.Field<&DeployFeedbackTrackCurve::width>("width");
}

Vector3 DeployFeedbackTrackCurve::SnapToTrack(Vector3 point) const {
  if (!trackView) return point;
  const Vector3 center = FlattenToFloor(trackView->GetTransform().GetPosition());
  // A line from the track's centre through the point finds the middle of the track; without a hit
  // the point stays.
  return CrossTrack(center, center + (point - center).GetNormalized() * 100, 0).value_or(point);
}

void DeployFeedbackTrackCurve::BuildVertices() {
  const Transform& place = GetTransform();
  Vector3 point = FlattenToFloor(place.GetPosition());
  Vector3 forward = FlattenToFloor(place.GetForward()).GetNormalized();
  const auto addEdge = [&](int edge) {
    // This is the width to either side, so the ribbon is twice as wide.
    const Vector3 left = Vector3{-forward.z, 0, forward.x} * width;
    const float along = float(edge) / float(segments);
    for (const Vector3 corner : {point - left, point + left})
      vertices.push_back(FlattenToFloor(place.PointToLocal(corner)));
    uvs.insert(uvs.end(), {{0, along}, {1, along}});
  };

  for (int quad = 0; quad < segments; ++quad) {
    addEdge(quad);
    const Vector3 next = SnapToTrack(point + forward * (length / float(segments)));
    // The next quad starts from this same point and direction, so its first edge meets this one's
    // last.
    forward = (next - point).GetNormalized();
    point = next;
    addEdge(quad + 1);
  }
}

void DeployFeedbackTrackCurve::BuildTriangles() {
  mesh.SetTriangles(RepeatIndices({0, 1, 2, 1, 3, 2}, 4, mesh.GetVertices().size()));
}

}  // namespace Game
