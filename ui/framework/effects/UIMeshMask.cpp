/*
 * Replaces a raw image's mesh with the triangles of a polygon, scaled from fractions to the
 * image's rectangle. Nothing of the incoming mesh is kept, and the colour comes from the graphic,
 * so vertex colours set by an earlier effect are lost.
 */
#include "ui/framework/effects/UIMeshMask.h"

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/RawImage.h"
#include "ui/framework/effects/Triangulator.h"

namespace Solvane {

void UIMeshMask::Describe(Class<UIMeshMask>& c) {
  c.Name("Solvane.UI.UIMeshMask").Extends<MeshEffect>().Field<&UIMeshMask::vertices>("Vertices");
}

// The node must have a RawImage.
Rect UIMeshMask::GetArea() const { return GetNode().GetComponent<RawImage>()->GetRectTransform().GetRect(); }

void UIMeshMask::ModifyMesh(CanvasMesh& mesh) {
  if (!ActiveAndEnabled() || mesh.vertices.empty()) return;
  // Fewer than three points make no triangle; the stored outline itself is reset to the full
  // rectangle.
  if (vertices.size() < 3) CreateQuad();
  const Rect area = GetArea();
  const Color32 color = Color32::From(GetGraphic()->GetColor());

  std::vector<Vertex> triangles;
  for (const int index : Triangulator(vertices).Triangulate()) {
    const Vector2 point = vertices[index];
    // In an area from x = -100 with a width of 200, a point at 0.25 lands at -50.
    triangles.push_back({{area.x + point.x * area.width, area.y + point.y * area.height, 0}, point, color});
  }
  trisCount = int(triangles.size() / 3);
  SetTriangleList(mesh, std::move(triangles));
}

}  // namespace Solvane
