/*
 * Lets the base image build its mesh, then squeezes that mesh towards the left or upper edge and
 * appends a reflection for each mirrored axis. With both axes on, the second pass also mirrors the
 * first one's result, so 4 vertices become 16.
 */
#include "ui/framework/effects/UIImageExtended.h"

#include "engine/registry/Class.h"
#include "ui/framework/effects/MeshBounds.h"

namespace Solvane {

namespace {

/// Halves a mesh towards one of its edges and adds its reflection about the centre.
void MirrorMesh(CanvasMesh& mesh, float Vector3::*axis, float edge, float centre) {
  // Taken before the list grows: it ends the loop at the original vertices and is the distance
  // from each vertex to its reflection.
  const auto count = std::uint32_t(mesh.vertices.size());
  for (std::uint32_t i = 0; i < count; ++i) {
    float& coordinate = mesh.vertices[i].position.*axis;
    // For bounds from 0 to 100, a vertex at 100 moves to 50 and its reflection also lies at 50, so
    // the halves meet. One at 0 stays, and its reflection goes to 100.
    coordinate = (coordinate + edge) / 2;
    // A copy, because adding to the list may invalidate references into it, `coordinate` included.
    Vertex reflection = mesh.vertices[i];
    reflection.position.*axis = 2 * centre - coordinate;
    mesh.vertices.push_back(reflection);
  }
  const std::size_t indexCount = mesh.indices.size();
  for (std::size_t i = 0; i < indexCount; ++i) mesh.indices.push_back(mesh.indices[i] + count);
}

}  // namespace

void UIImageExtended::Describe(Class<UIImageExtended>& c) {
  c.Name("Solvane.UI.UIImageExtended").Extends<Image>();
  c.Field<&UIImageExtended::mirrorHorizontal>("m_MirrorHorizontal");
  c.Field<&UIImageExtended::mirrorVertical>("m_MirrorVeritical");
}

void UIImageExtended::BuildMesh(CanvasMesh& built) {
  Image::BuildMesh(built);
  UpdateMirror(built);
}

void UIImageExtended::UpdateMirror(CanvasMesh& mesh) const {
  const Rect bounds = GetMeshBounds(mesh.vertices);
  if (mirrorHorizontal) MirrorMesh(mesh, &Vector3::x, bounds.x, bounds.GetCenter().x);
  if (mirrorVertical) MirrorMesh(mesh, &Vector3::y, bounds.GetYMax(), bounds.GetCenter().y);
}

}  // namespace Solvane
