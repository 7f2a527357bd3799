#pragma once

#include "engine/ui/MeshEffect.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Cuts the raw image of its node to a polygon.
class UIMeshMask final : public MeshEffect {
public:
  UIMeshMask() { CreateQuad(); }
  static void Describe(Class<UIMeshMask>& c);

  /// Makes the polygon the whole rectangle.
  void CreateQuad() { vertices = {{0, 1}, {1, 1}, {1, 0}, {0, 0}}; }
  /// The raw image's rectangle in the space of its node.
  Rect GetArea() const;
  /// The number of triangles that the last rebuild produced.
  int GetTrisCount() const { return trisCount; }

  void ModifyMesh(CanvasMesh& mesh) override;

  /// The polygon's outline, in fractions of the rectangle; they are also its texture coordinates.
  std::vector<Vector2> vertices;

private:
  int trisCount = 0;
};

}  // namespace Solvane
