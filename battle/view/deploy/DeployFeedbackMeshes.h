#pragma once

// Flat shapes of the deploy previews that bend to the track, and so are meshed anew in every frame. They find
// the track by the tag "Track" of its view's node, and are plain shapes without one.

#include <optional>
#include <vector>

#include "battle/view/Namespaces.h"
#include "engine/drawing/assets/Mesh.h"
#include "engine/scene/Component.h"

namespace Game {

class TrackView;

/// Fills the mesh filter of its node.
class DeployFeedbackMesh : public Component {
public:
  static void Describe(Class<DeployFeedbackMesh>& c);

  void OnStart() override;
  void OnLateUpdate() override { UpdateMesh(); }

protected:
  /// Fills `vertices` and `uvs`, whose number never changes.
  virtual void BuildVertices() = 0;
  /// Sets what stays the same in every frame. Called once, after the first BuildVertices.
  virtual void BuildTriangles() = 0;

  /// Where a segment of the floor crosses a line beside the track, `laneOffset` metres from its middle.
  std::optional<Vector3> CrossTrack(Vector3 from, Vector3 to, float laneOffset) const;

  int segments = 16;
  Mesh mesh{"DeployFeedback"};
  Ref<TrackView> trackView;
  std::vector<Vector3> vertices;
  std::vector<Vector2> uvs;

private:
  void UpdateMesh();
};

/// A disc with a border. Where it would reach beyond the track it is cut off, and has no border.
class DeployFeedbackClampedCircle final : public DeployFeedbackMesh {
public:
  static void Describe(Class<DeployFeedbackClampedCircle>& c);

private:
  struct Spoke {
    float angle, radius;
  };

  void BuildVertices() override;
  void BuildTriangles() override;
  void MeasureSpokes();
  /// The local radius at which the track cuts the disc off in a direction, if it does.
  std::optional<float> GetClippedRadius(float angle) const;
  /// The angle between a whole spoke and a clipped one at which the rim meets the track.
  float FindEdgeAngle(float whole, float clipped) const;

  Color centerColor = WHITE, innerColor = WHITE, borderColor = WHITE;
  float radius = 0.5F, border = 0.1F;  // in local units
  bool borderIgnoreScale = false;      // the border is in metres instead

  std::vector<Spoke> spokes;
};

/// A ribbon that starts at its node, heads forward and follows the track.
class DeployFeedbackTrackCurve final : public DeployFeedbackMesh {
public:
  static void Describe(Class<DeployFeedbackTrackCurve>& c);

private:
  void BuildVertices() override;
  void BuildTriangles() override;
  /// The point of the track in the same direction from its centre.
  Vector3 SnapToTrack(Vector3 point) const;

  float length = 4;    // in metres
  float width = 0.5F;  // to either side
};

}  // namespace Game
