#pragma once

// A track of a map scene. As a map object it turns its waypoints, lanes and units into the rules' track. Once
// it is bound to the simulation's track, it draws that as a ribbon and tells where lines cross it.

#include <optional>

#include "battle/rules/map/TrackTypes.h"
#include "battle/view/map/TrackViewSpaceSubdivisions.h"
#include "battle/view/map/WorldMapObjectView.h"
#include "engine/drawing/assets/Material.h"
#include "engine/drawing/assets/Mesh.h"

namespace GameBattle {
class CanonicalSpline;
}

namespace Game {

struct TrackLaneParametersView {
  PlayerTeam team = PlayerTeam::None;
  bool canDeployUnits = true;
  TrackDirection direction = TrackDirection::Forward;

  static void Describe(Class<TrackLaneParametersView>& c);
  TrackLaneConfiguration ToTrackLaneConfiguration() const { return {team, canDeployUnits, direction}; }
};

/// An authored starting place of a mothership.
struct TrackUnitParametersView {
  PlayerTeam team = PlayerTeam::None;
  int normalizedPosition = 0;  // percent of the track's length
  int laneNumber = 0;
  TrackDirection direction = TrackDirection::Forward;

  static void Describe(Class<TrackUnitParametersView>& c);
  TrackUnitConfiguration ToTrackUnitConfiguration() const {
    return {team, fint::CreateFromBase100(normalizedPosition), laneNumber, direction};
  }
};

/// A point that the track passes, on a node below the TrackView.
class TrackWaypointView final : public Component, public GizmoOwner {
public:
  static constexpr int SubPrecision = 2;

  static void Describe(Class<TrackWaypointView>& c);

  /// The waypoint's cell on its own grid of a quarter of a metre.
  IntVector2 GetCellPosition() const;
  /// The waypoint's position in the battle, the lower corner of that cell.
  FVector2 GetWorldPosition() const;
  TrackWaypoint ToTrackWaypoint() const;

  void OnDebugDraw(Gizmos& gizmos) override;

  int order = 0;

private:
  int tension = 100, precision = 33;  // hundredths
};

class TrackView final : public WorldMapObjectView {
public:
  static void Describe(Class<TrackView>& c);

  /// Finds a point where a line on the floor crosses the track, moved by `laneOffset` along its normals. Of
  /// several it gives any, and zero when there is none.
  bool GetTrackIntersectionPoint(Vector2 fromWorldPos, Vector2 toWorldPos, float laneOffset,
                                 Vector2& intersectionPoint);
  /// Fills a mesh with a flat ribbon along a spline; u runs across it, and v counts metres along it.
  static void FillMeshFromSpline(Mesh& mesh, const CanonicalSpline& spline, float width, float minUV,
                                 float maxUV);

  /// Highlights the ribbon while the selected card is played on the track.
  void OnUpdate() override;

  TrackType trackType = TrackType::MainShips;

protected:
  void FillEntityTemplate(EntityTemplate& entityTemplate, const IBattleConfiguration& battleConfiguration,
                          const IBattleConstants& battleConstants) override;
  void OnInitFromEntity() override;

private:
  void AddMesh(const Track& track);

  int trackNumber = 0;
  int laneWidthBase100 = 100;
  std::vector<TrackUnitParametersView> trackUnits{{PlayerTeam::Team1, 0, 0, TrackDirection::Forward},
                                                  {PlayerTeam::Team2, 50, 1, TrackDirection::Backward}};
  std::vector<TrackLaneParametersView> trackLanes{{PlayerTeam::None, true, TrackDirection::Forward},
                                                  {PlayerTeam::None, true, TrackDirection::Backward}};
  Ref<Material> trackMaterial;
  Color highlightColor{0, 1, 0, 1};
  bool showTrack = true;

  Mesh ribbon{"TrackMesh"};
  Ref<Material> ribbonMaterial;  // the renderer's own
  std::optional<TrackViewSpaceSubdivisions> subdivisions;
  TrackViewSpaceSubdivisions::Cells tmpSubdivisions;
};

}  // namespace Game
