/*
 * Carries a track from the scene into the battle and back to the screen. Before the battle, the
 * authored waypoints, lanes and units become the parameters of a Track component in an entity
 * template. When the view is bound to the resulting entity, it reads the finished spline from that
 * Track, builds the ribbon mesh and a grid of segments, and from then on answers crossing queries
 * from the grid. Binding must come first: until then there is no ribbon to colour and each query
 * fails.
 */
#include "battle/view/map/TrackView.h"

#include <algorithm>

#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/map/Track.h"
#include "battle/rules/players/Card.h"
#include "battle/session/Battle.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/WorldView.h"
#include "engine/drawing/MeshRenderer.h"
#include "model/catalogs/Catalogs.h"

namespace Game {

namespace {

constexpr float RIBBON_HEIGHT = 0.01F;
// Ribbons lie almost on the floor, so their place in the drawing order matters more than their
// height.
constexpr int RIBBON_RENDER_QUEUE = 2999;  // just before the shadows

/// Where the segments p0→p1 and p2→p3 meet, ends included; nothing for parallel ones.
std::optional<Vector2> IntersectSegments(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3) {
  // Solves p0 + t × first = p2 + s × second; crossing both sides with one direction removes that
  // unknown. For (0,0)→(2,0) and (1,-1)→(1,1) the denominator is 4 and both t and s are 2 / 4,
  // which gives the point (1,0).
  const auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
  const Vector2 first = p1 - p0;
  const Vector2 second = p3 - p2;
  const float denominator = cross(first, second);
  // Also true for segments that overlap on one line and for a segment of no length, so these count
  // as no crossing. The test must precede the divisions.
  if (denominator == 0) return {};
  const float t = cross(second, p0 - p2) / denominator;
  const float s = cross(first, p0 - p2) / denominator;
  if (s < 0 || s > 1 || t < 0 || t > 1) return {};
  return p0 + first * t;
}

}  // namespace

void TrackLaneParametersView::Describe(Class<TrackLaneParametersView>& c) {
  using Self = TrackLaneParametersView;
  c.Name("Game.View.TracLaneParametersView").Struct().Field<&Self::team>("team");
  c.Field<&Self::canDeployUnits>("canDeployUnits").Field<&Self::direction>("direction");
}

void TrackUnitParametersView::Describe(Class<TrackUnitParametersView>& c) {
  using Self = TrackUnitParametersView;
  c.Name("Game.View.TrackUnitParametersView").Struct().Field<&Self::team>("team");
  c.Field<&Self::normalizedPosition>("normalizedPosition").Field<&Self::laneNumber>("laneNumber");
  c.Field<&Self::direction>("direction");
}

void TrackWaypointView::Describe(Class<TrackWaypointView>& c) {
  c.Name("Game.View.TrackWaypointView").Extends<Component>().Field<&TrackWaypointView::order>("order");
  c.Field<&TrackWaypointView::tension>("tension").Field<&TrackWaypointView::precision>("precision");
}

// Uses the fixed SubPrecision, not the snapSubPrecision that map objects can set for themselves.
IntVector2 TrackWaypointView::GetCellPosition() const {
  return SnappedPosition(GetTransform().GetPosition(), SubPrecision).cell;
}

FVector2 TrackWaypointView::GetWorldPosition() const {
  return SnappedPosition(GetTransform().GetPosition(), SubPrecision).world;
}

TrackWaypoint TrackWaypointView::ToTrackWaypoint() const {
  // The authored hundredths become fixed-point fractions: a tension of 100 is 1, a precision of 33
  // is 0.33.
  return {GetWorldPosition(), fint::CreateFromBase100(tension), fint::CreateFromBase100(precision)};
}

void TrackWaypointView::OnDebugDraw(Gizmos& gizmos) {
  if (!BattleEditor::GetDebugSettings().MapVisible()) return;
  gizmos.DrawCircle(WorldView::ToVector3(GetWorldPosition()), 0.25F, {0.5F, 0, 0, 0.5F});
}

void TrackView::Describe(Class<TrackView>& c) {
  c.Name("Game.View.TrackView").Extends<WorldMapObjectView>();
  c.Field<&TrackView::trackNumber>("trackNumber").Field<&TrackView::laneWidthBase100>("laneWidthBase100");
  c.Field<&TrackView::trackType>("trackType").Field<&TrackView::trackUnits>("trackUnits");
  c.Field<&TrackView::trackLanes>("trackLanes").Field<&TrackView::trackMaterial>("trackMaterial");
  c.Field<&TrackView::highlightColor>("highlightColor").Field<&TrackView::showTrack>("showTrack");
}

void TrackView::FillEntityTemplate(EntityTemplate& entityTemplate,
                                   const IBattleConfiguration& battleConfiguration,
                                   const IBattleConstants& battleConstants) {
  const GameCatalog::UnitsCatalog& units = GameCatalog::Catalogs::Instance().GetUnits();
  const auto track = std::make_shared<TrackParameters>();
  track->trackNumber = trackNumber;
  track->laneWidth = fint::CreateFromBase100(laneWidthBase100);
  track->trackType = trackType;
  // Only the address is stored, so the constants must outlive these parameters.
  track->battleConstants = &battleConstants;
  track->mainTrackUnitDefinition = units.FindUnitById(battleConfiguration.GetMainTrackUnitId());
  for (const std::string& id : battleConfiguration.GetCompanionTrackUnitIds())
    track->companionTrackUnitsDefinitions.push_back(units.FindUnitById(id));

  auto waypoints = GetNode().GetComponentsBelow<TrackWaypointView>();
  // The order field decides the course of the track, not the place in the scene tree. Waypoints
  // with equal order keep the sequence in which the node search found them.
  std::ranges::stable_sort(waypoints, {}, [](const auto& waypoint) { return waypoint->order; });
  for (const auto& waypoint : waypoints) track->waypoints.push_back(waypoint->ToTrackWaypoint());
  for (const auto& lane : trackLanes) track->trackLanes.push_back(lane.ToTrackLaneConfiguration());
  for (const auto& unit : trackUnits) track->trackUnits.push_back(unit.ToTrackUnitConfiguration());
  entityTemplate.AddComponent<Track>(track);
}

// Runs only if destroyAfterEntityInstantiation is off, as the node is destroyed otherwise. An
// entity that is null or has no Track leaves the ribbon and the grid as they were. The grid is
// built even when showTrack is off, so crossings can be found on a track that isn't drawn.
void TrackView::OnInitFromEntity() {
  const Track* track = GetEntity() != nullptr ? GetEntity()->GetComponent<Track>() : nullptr;
  if (track == nullptr) return;
  if (showTrack) AddMesh(*track);
  subdivisions.emplace(*track);
}

void TrackView::AddMesh(const Track& track) {
  const auto lanes = static_cast<float>(trackLanes.size());
  // The ribbon spans all lanes and u runs from 0 to their number, so the texture repeats once per
  // lane: two lanes of 1 m give a width of 2 m and u from 0 to 2. The mesh is refilled before the
  // check below, so a later binding updates the existing node's ribbon.
  FillMeshFromSpline(ribbon, track.GetMainSpline(), track.GetLaneWidth().ToFloat() * lanes, 0, lanes);
  if (ribbonMaterial) return;  // the node is there from an earlier binding

  const Ref<SceneNode> meshNode = SceneNode::Create("TrackMesh", &GetTransform());
  // The vertices are already battle positions, so the new node must not add a place or a turn of
  // its own.
  meshNode->GetTransform().SetPosition(Vector3::zero);
  meshNode->GetTransform().SetRotation({});
  // The filter points at this view's member, so the mesh node must not be used after the view is
  // gone.
  meshNode->AddComponent<MeshFilter>()->mesh = &ribbon;
  const auto renderer = meshNode->AddComponent<MeshRenderer>();
  renderer->SetSharedMaterial(trackMaterial);
  // Colour and render queue are changed on the renderer's own material, which leaves the shared
  // trackMaterial untouched.
  ribbonMaterial = renderer->GetMaterial();
  if (ribbonMaterial) ribbonMaterial->SetRenderQueue(RIBBON_RENDER_QUEUE);
}

void TrackView::FillMeshFromSpline(Mesh& mesh, const CanonicalSpline& spline, float width, float minUV,
                                   float maxUV) {
  // The spline's own samples are too far apart for a round outline. A whole number of tiles leaves no seam.
  constexpr int STEPS_PER_TILE = 4;
  // A length of 10.4 m rounds to 10 tiles and so 40 steps of 0.26 m; v then ends at exactly 10.
  // The minimum of one tile keeps the divisor above zero for very short splines.
  const int steps = std::max(1, spline.GetTotalLength().Round().ToInt()) * STEPS_PER_TILE;
  const auto getPoint = [&](int step) {
    const fint distance =
        spline.GetTotalLength() * fint::CreateFromInt((step + steps) % steps) / fint::CreateFromInt(steps);
    return WorldView::ToVector3(spline.GetInterpolatedPosition(distance, true).position) +
           Vector3::up * RIBBON_HEIGHT;
  };
  std::vector<Vector3> vertices;
  std::vector<Vector2> uvs;
  std::vector<std::uint32_t> triangles;
  // The last row lies on the first one but needs its own vertices, because its v is the number of
  // tiles instead of 0.
  for (int step = 0; step <= steps; ++step) {
    // The direction is taken from both neighbours, so the first and last rows get the same one and
    // the ends of the ribbon meet.
    const Vector3 ahead = getPoint(step + 1) - getPoint(step - 1);
    // A quarter turn on the floor plane, half the ribbon long. Where the track runs along +z, the
    // edge with minUV lies towards +x.
    const Vector3 side = Vector3{-ahead.z, 0, ahead.x}.GetNormalized() * (width / 2);
    const Vector3 middle = getPoint(step);
    const float v = static_cast<float>(step) / STEPS_PER_TILE;
    vertices.insert(vertices.end(), {middle - side, middle + side});
    uvs.insert(uvs.end(), {{minUV, v}, {maxUV, v}});
    const auto n = static_cast<std::uint32_t>(vertices.size());
    // n counts this row too, so n - 4 and n - 3 are the previous row and n - 2 and n - 1 this one.
    // Both triangles wind so that their normals point up; the first row has nothing to join to.
    if (step > 0) triangles.insert(triangles.end(), {n - 4, n - 3, n - 2, n - 3, n - 1, n - 2});
  }
  mesh.Clear();
  mesh.SetVertices(vertices);
  mesh.SetUVs(uvs);
  mesh.SetTriangles(std::move(triangles));
  mesh.ComputeNormals();
}

void TrackView::OnUpdate() {
  const IBattleScreen* screen = Battle::Instance().GetBattleScreen();
  // There is no ribbon material before binding or with showTrack off.
  if (!ribbonMaterial || screen == nullptr) return;
  const Card* card = screen->GetSelectedCard();
  const bool targeted = card != nullptr && card->GetDefinition().GetCardTarget() == CardTargetType::Track;
  ribbonMaterial->SetColor(targeted ? highlightColor : WHITE);
}

bool TrackView::GetTrackIntersectionPoint(Vector2 fromWorldPos, Vector2 toWorldPos, float laneOffset,
                                          Vector2& intersectionPoint) {
  // Cleared first, so that the caller gets zero on each failing path.
  intersectionPoint = {};
  if (!subdivisions) return false;
  for (const TrackViewSpaceSubdivision* cell :
       subdivisions->GetSubdivisionsIn(fromWorldPos, toWorldPos, std::abs(laneOffset), tmpSubdivisions)) {
    for (int i = 0; i < cell->GetSegmentsCount(); ++i) {
      const auto& [a, b] = cell->GetSegment(i);
      const auto& [normalA, normalB] = cell->GetNormal(i);
      // Each end moves along its own normal. Neighbouring segments share a point and its normal,
      // so they still join after the shift.
      if (const auto hit = IntersectSegments(fromWorldPos, toWorldPos, a + normalA * laneOffset,
                                             b + normalB * laneOffset)) {
        // The first hit in cell order ends the search; it need not be the one nearest to
        // fromWorldPos.
        intersectionPoint = *hit;
        return true;
      }
    }
  }
  return false;
}

}  // namespace Game
