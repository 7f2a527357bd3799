#pragma once

#include "engine/ui/MeshEffect.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Replaces a graphic by the quad of its four corners, cut into a grid: a gradient after it then has vertices
/// for the colours between its ends.
class TessellationVertexEffect final : public MeshEffect {
public:
  static void Describe(Class<TessellationVertexEffect>& c);

  /// Replaces a triangle list by the cells of the grid, four vertices each, row by row from the lower left.
  void TessellateVertices(std::vector<Vertex>& vertices) const;
  /// Appends the cells of the quad that starts at an index: bottom left, top left, top right, bottom right.
  void TessellateQuad(std::vector<Vertex>& vertices, std::size_t vertexIndex) const;
  /// The vertex at the fractions `a` of the width and `b` of the height of such a quad.
  static Vertex Bilerp(const Vertex& v0, const Vertex& v1, const Vertex& v2, const Vertex& v3, float a,
                       float b);

  void ModifyMesh(CanvasMesh& mesh) override;

  int tessellationX = 5;  // columns
  int tessellationY = 1;  // rows
};

}  // namespace Solvane
