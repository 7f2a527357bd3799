/*
 * Recolours the vertices of a mesh by their place within its bounds, and leaves positions and
 * triangles alone. Each vertex's distance from the left or bottom edge becomes a gradient time,
 * and the colour found there is blended with the vertex's own.
 */
#include "ui/framework/effects/UIGradient.h"

#include "engine/registry/Class.h"
#include "ui/framework/effects/MeshBounds.h"

namespace Solvane {

void UIGradient::Describe(Class<UIGradient>& c) {
  c.Name("Solvane.UI.UIGradient").Extends<MeshEffect>();
  c.Field<&UIGradient::gradientType>("_gradientType").Field<&UIGradient::blendMode>("_blendMode");
  c.Field<&UIGradient::offset>("_offset").Field<&UIGradient::effectGradient>("_effectGradient");
}

Color UIGradient::BlendColor(Color vertex, Color gradient) const {
  if (blendMode == Blend::Multiply) return vertex * gradient;
  // Alpha is added too, and the sums are not limited here.
  if (blendMode == Blend::Add)
    return {vertex.r + gradient.r, vertex.g + gradient.g, vertex.b + gradient.b, vertex.a + gradient.a};
  return gradient;
}

void UIGradient::ModifyMesh(CanvasMesh& mesh) {
  const bool vertical = gradientType == Type::Vertical;
  if (!ActiveAndEnabled() || (!vertical && gradientType != Type::Horizontal)) return;
  const Rect bounds = GetMeshBounds(mesh.vertices);
  const float extent = vertical ? bounds.height : bounds.width;
  for (Vertex& vertex : mesh.vertices) {
    const float distance = vertical ? vertex.position.y - bounds.y : vertex.position.x - bounds.x;
    // From x = -100 with a width of 200, a vertex at 50 has the time 0.75, or 0.5 with an offset
    // of 0.25. A mesh without extent uses 0 in place of a division by zero.
    const float time = (extent > 0 ? distance / extent : 0) - offset;
    vertex.color = Color32::From(BlendColor(vertex.color.ToColor(), effectGradient.Evaluate(time)));
  }
}

}  // namespace Solvane
