/*
 * Draws an outline by putting shifted, recoloured copies of a graphic's triangles beneath the
 * originals. The triangle list is read in groups of six vertices, one per glyph, and each copy
 * takes the whole group or one triangle of it, depending on its direction. The setters ask for a
 * rebuild, in which the mesh is made anew.
 */
#include "ui/framework/effects/UIStroke.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/registry/Class.h"

namespace Solvane {

namespace {

/// A glyph arrives as top left, top right, bottom right, bottom right, bottom left, top left.
constexpr std::size_t GLYPH_VERTICES = 6;

/// The vertices of each glyph that one outline copy takes. The eight main directions copy whole glyphs; the
/// copies between them only the half that sticks out on their side.
std::span<const int> GetStrokeVertices(int copy, int copies) {
  static constexpr int whole[] = {0, 1, 2, 3, 4, 5};
  static constexpr int halvesClockwise[4][3] = {{0, 1, 2}, {1, 4, 2}, {3, 4, 5}, {0, 1, 4}};
  // The test for fewer than 16 must come first, since 4 / 8 is 0 and would be a division by zero.
  // Of 16 copies the even ones are whole, of 24 every third.
  if (copies < 16 || copy % (copies / 8) == 0) return whole;
  // Picks the quarter of the circle, clockwise from the top: copy 5 of 16 gives 5 * 4 / 16 = 1,
  // the lower right, and so the triangle at that corner.
  return halvesClockwise[copy * 4 / copies];
}

}  // namespace

void UIStroke::Describe(Class<UIStroke>& c) {
  c.Name("Solvane.UI.UIStroke").Extends<MeshEffect>();
  c.Field<&UIStroke::effectColor>("_effectColor").Field<&UIStroke::effectDistance>("_effectDistance");
  c.Field<&UIStroke::useGraphicAlpha>("_useGraphicAlpha").Field<&UIStroke::smoothness>("_smoothness");
}

void UIStroke::SetEffectColor(Color value) {
  effectColor = value;
  RebuildGraphic();
}

void UIStroke::SetEffectDistance(float value) {
  // Clamped before the comparison, so asking for 700 when the distance is already 600 rebuilds
  // nothing.
  value = std::clamp(value, 0.0F, MaxDistance);
  if (std::exchange(effectDistance, value) != value) RebuildGraphic();
}

void UIStroke::SetUseGraphicAlpha(bool value) {
  useGraphicAlpha = value;
  RebuildGraphic();
}

void UIStroke::SetSmoothness(SmoothnessPrecision value) {
  if (std::exchange(smoothness, value) != value) RebuildGraphic();
}

void UIStroke::ModifyMesh(CanvasMesh& mesh) {
  if (!ActiveAndEnabled() || mesh.vertices.empty()) return;
  const std::vector<Vertex> original = GetTriangleList(mesh);
  const Color32 color = Color32::From(effectColor);
  const int copies = static_cast<int>(smoothness);

  std::vector<Vertex> output;
  // An upper bound, as half copies add fewer vertices.
  output.reserve(original.size() * (copies + 1));
  for (int copy = 0; copy < copies; ++copy) {
    const float angle = 6.2831855F / float(copies) * float(copy);
    // Sine for x and cosine for y start the circle at the top and run it clockwise, as
    // GetStrokeVertices assumes.
    const Vector3 offset = Vector3{std::sin(angle), std::cos(angle), 0} * effectDistance;
    const auto corners = GetStrokeVertices(copy, copies);
    for (std::size_t glyph = 0; glyph + GLYPH_VERTICES <= original.size(); glyph += GLYPH_VERTICES) {
      for (const int corner : corners) {
        Vertex vertex = original[glyph + corner];
        // Alphas of 128 and 128 give 128 * 128 / 255 = 64.
        const auto alpha = std::uint8_t(useGraphicAlpha ? vertex.color.a * color.a / 255 : color.a);
        vertex.position += offset;
        vertex.color = {color.r, color.g, color.b, alpha};
        output.push_back(vertex);
      }
    }
  }
  // The originals come last so that they are drawn over the outline.
  output.insert(output.end(), original.begin(), original.end());
  SetTriangleList(mesh, std::move(output));
}

}  // namespace Solvane
