#pragma once

#include "engine/math/Math.h"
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
  /// The same for one value of each corner: a float, vector or colour.
  template <class T>
  static T Bilerp(T v0, T v1, T v2, T v3, float a, float b) {
    return Lerp(Lerp(v0, v3, a), Lerp(v1, v2, a), b);
  }

  void ModifyMesh(CanvasMesh& mesh) override;

  int tessellationX = 5;  // columns
  int tessellationY = 1;  // rows

private:
  static float Lerp(float from, float to, float t) { return Math::Lerp(from, to, t); }
  static Vector4 Lerp(Vector4 from, Vector4 to, float t) {
    return {Lerp(from.x, to.x, t), Lerp(from.y, to.y, t), Lerp(from.z, to.z, t), Lerp(from.w, to.w, t)};
  }
  template <class V>
  static V Lerp(V from, V to, float t) {
    return V::Lerp(from, to, t);
  }
};

}  // namespace Solvane
