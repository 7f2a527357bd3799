#pragma once

// Lines over the battlefield for developers, drawn anew in every frame while the game runs with -dev:
//
//   class Beacon : public Component, public GizmoOwner {
//     void OnDebugDraw(Gizmos& gizmos) override { gizmos.DrawCircle(GetTransform().GetPosition(), 2, WHITE);
//     }
//   };

#include "battle/view/Namespaces.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/assets/Vertex.h"

namespace Game {

class Gizmos;

/// Implemented by components that draw gizmos. It is called while they are active and enabled.
class GizmoOwner {
public:
  GizmoOwner();
  GizmoOwner(const GizmoOwner&) = delete;
  GizmoOwner& operator=(const GizmoOwner&) = delete;

  virtual void OnDebugDraw(Gizmos& gizmos) = 0;

protected:
  virtual ~GizmoOwner();
};

/// Draws the gizmos of all owners in the loaded scenes. Positions are in world space.
class Gizmos final : public Renderer {
public:
  static void Describe(Class<Gizmos>& c);

  void DrawLine(Vector3 from, Vector3 to, Color color);
  /// Draws the outline of a level circle.
  void DrawCircle(Vector3 center, float radius, Color color);
  void DrawWireCube(Vector3 center, Vector3 size, Color color);
  /// Fills a level rectangle; the size is along x and z.
  void DrawTile(Vector3 center, Vector2 size, Color color);

  void OnStart() override;
  void Draw(DrawList& list) override;

private:
  /// Adds the quad that reaches `side` to the left and right of a line.
  void AddBand(Vector3 from, Vector3 to, Vector3 side, Color color);

  Vector3 eye;
  std::vector<Vertex> vertices;
};

}  // namespace Game
