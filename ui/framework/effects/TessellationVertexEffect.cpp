/*
 * Rebuilds a graphic's mesh as a regular grid of quads. The triangle list is reduced to four
 * corner vertices, the cells are interpolated between them and appended behind them, and the
 * corners are then dropped. What remains is read in groups of four and written back as quads, so
 * the vertex order within a cell matters at each step. Detail inside the original outline is lost.
 */
#include "ui/framework/effects/TessellationVertexEffect.h"

#include "engine/registry/Class.h"
#include "ui/framework/effects/MeshBounds.h"

namespace Solvane {

namespace {

/// The vertex at a corner of the bounds, the last of several. A round or rotated shape has none there, and
/// gives its nearest one.
Vertex FindCornerVertex(const std::vector<Vertex>& vertices, Vector2 corner) {
  const auto distance = [corner](const Vertex& vertex) {
    return (Vector2{vertex.position.x, vertex.position.y} - corner).GetSqrMagnitude();
  };
  // Searching backwards makes the first minimum found the last one in the list, which settles ties
  // between vertices at the same place.
  return *std::min_element(vertices.rbegin(), vertices.rend(),
                           [&](const Vertex& a, const Vertex& b) { return distance(a) < distance(b); });
}

}  // namespace

void TessellationVertexEffect::Describe(Class<TessellationVertexEffect>& c) {
  c.Name("Solvane.UI.TessellationVertexEffect").Extends<MeshEffect>();
  c.Field<&TessellationVertexEffect::tessellationX>("TesselationX");
  c.Field<&TessellationVertexEffect::tessellationY>("TesselationY");
}

void TessellationVertexEffect::ModifyMesh(CanvasMesh& mesh) {
  if (!ActiveAndEnabled()) return;
  std::vector<Vertex> cells = GetTriangleList(mesh);
  TessellateVertices(cells);
  // The old triangles are cleared first, because AddQuad adds to what the mesh holds. An empty
  // mesh stays empty.
  SetTriangleList(mesh, {});
  for (std::size_t i = 0; i < cells.size(); i += 4)
    AddQuad(mesh, {cells[i], cells[i + 1], cells[i + 2], cells[i + 3]});
}

void TessellationVertexEffect::TessellateVertices(std::vector<Vertex>& vertices) const {
  if (vertices.empty()) return;
  const Rect bounds = GetMeshBounds(vertices);
  // The corners go in as bottom left, top left, top right, bottom right, the order that
  // TessellateQuad and Bilerp expect.
  vertices = {FindCornerVertex(vertices, {bounds.x, bounds.y}),
              FindCornerVertex(vertices, {bounds.x, bounds.GetYMax()}),
              FindCornerVertex(vertices, {bounds.GetXMax(), bounds.GetYMax()}),
              FindCornerVertex(vertices, {bounds.GetXMax(), bounds.y})};
  TessellateQuad(vertices, 0);
  vertices.erase(vertices.begin(), vertices.begin() + 4);
}

void TessellationVertexEffect::TessellateQuad(std::vector<Vertex>& vertices, std::size_t vertexIndex) const {
  // Copies, not references: the inserts below can reallocate the list.
  const Vertex v0 = vertices.at(vertexIndex), v1 = vertices.at(vertexIndex + 1);
  const Vertex v2 = vertices.at(vertexIndex + 2), v3 = vertices.at(vertexIndex + 3);
  const auto at = [&](int column, int row) {
    return Bilerp(v0, v1, v2, v3, float(column) / float(tessellationX), float(row) / float(tessellationY));
  };
  // With 5 columns and 1 row this appends 5 cells, or 20 vertices; column 2 lies at 2 / 5 = 0.4 of
  // the width. Neighbouring cells repeat the vertices of their shared edge. A count of zero or
  // less appends nothing, and so never divides by zero.
  for (int y = 0; y < tessellationY; ++y)
    for (int x = 0; x < tessellationX; ++x)
      vertices.insert(vertices.end(), {at(x, y), at(x, y + 1), at(x + 1, y + 1), at(x + 1, y)});
}

Vertex TessellationVertexEffect::Bilerp(const Vertex& v0, const Vertex& v1, const Vertex& v2,
                                        const Vertex& v3, float a, float b) {
  const auto blend = [&](auto read) { return Bilerp(read(v0), read(v1), read(v2), read(v3), a, b); };
  return {blend([](const Vertex& v) { return v.position; }), blend([](const Vertex& v) { return v.uv; }),
          Color32::From(blend([](const Vertex& v) { return v.color.ToColor(); }))};
}

}  // namespace Solvane
