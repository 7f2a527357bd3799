/*
 * Connects mesh effects with the graphic on their node and provides the helpers that build and
 * rework triangles. An effect can unroll a mesh with GetTriangleList, change the copy and put it
 * back with SetTriangleList.
 */
#include "engine/ui/MeshEffect.h"

#include <numeric>

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Graphic.h"

namespace GantryEngine {

Ref<Graphic> MeshEffect::GetGraphic() const { return GetNode().GetComponent<Graphic>(); }

void MeshEffect::RebuildGraphic() const {
  if (const auto graphic = GetGraphic()) graphic->Rebuild();
}

void MeshEffect::Describe(Class<MeshEffect>& c) { c.Name("GantryEngine.MeshEffect").Extends<Component>(); }

std::vector<Vertex> GetTriangleList(const CanvasMesh& mesh) {
  std::vector<Vertex> list;
  list.reserve(mesh.indices.size());
  // Shared vertices are copied for each use, so a quad's 4 become 6 and its triangles can move
  // apart.
  for (const auto index : mesh.indices) list.push_back(mesh.vertices[index]);
  return list;
}

void SetTriangleList(CanvasMesh& mesh, std::vector<Vertex> vertices) {
  mesh.vertices = std::move(vertices);
  // Leftover vertices get no index: of 8, the first 6 are drawn.
  mesh.indices.resize(mesh.vertices.size() / 3 * 3);
  std::iota(mesh.indices.begin(), mesh.indices.end(), 0U);
}

void AddQuad(CanvasMesh& mesh, const Vertex (&corners)[4]) {
  // Read before the insertion, so that the indices point at the new corners.
  const auto first = std::uint32_t(mesh.vertices.size());
  mesh.vertices.insert(mesh.vertices.end(), std::begin(corners), std::end(corners));
  for (const std::uint32_t corner : {0, 1, 2, 2, 3, 0}) mesh.indices.push_back(first + corner);
}

void AddQuad(CanvasMesh& mesh, Rect place, Rect area, Color32 color) {
  const auto corner = [&](float x, float y) {
    return Vertex{{place.x + x * place.width, place.y + y * place.height, 0},
                  {area.x + x * area.width, area.y + y * area.height},
                  color};
  };
  AddQuad(mesh, {corner(0, 1), corner(1, 1), corner(1, 0), corner(0, 0)});
}

}  // namespace GantryEngine
