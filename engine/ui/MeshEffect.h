#pragma once

// Components that change the triangles of the graphic on their node. An image has four vertices with the
// triangles 0-1-2 and 2-3-0, and so has each letter of a text: top left, top right, bottom right, bottom
// left.

#include <vector>

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

class Graphic;

class MeshEffect : public Component {
public:
  /// Alters the graphic's mesh. Active effects are called in the order of the components.
  virtual void ModifyMesh(CanvasMesh& mesh) = 0;

  void OnEnable() override { RebuildGraphic(); }
  void OnDisable() override { RebuildGraphic(); }
  static void Describe(Class<MeshEffect>& c);

protected:
  /// The graphic on this node, or none.
  Ref<Graphic> GetGraphic() const;
  /// Invalidates the graphic's mesh; call it when the effect has changed.
  void RebuildGraphic() const;
};

/// The mesh as an unindexed triangle list, three vertices each.
std::vector<Vertex> GetTriangleList(const CanvasMesh& mesh);
void SetTriangleList(CanvasMesh& mesh, std::vector<Vertex> vertices);
/// Adds four vertices with the triangles 0-1-2 and 2-3-0.
void AddQuad(CanvasMesh& mesh, const Vertex (&corners)[4]);
/// Adds an upright rectangle that shows a part of a texture.
void AddQuad(CanvasMesh& mesh, Rect place, Rect area, Color32 color);

}  // namespace GantryEngine
