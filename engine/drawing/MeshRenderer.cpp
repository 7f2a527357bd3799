/*
 * Both renderers only find their mesh and pass it to DrawMesh; without a mesh they draw nothing.
 */
#include "engine/drawing/MeshRenderer.h"

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

void MeshRenderer::Draw(DrawList& list) {
  // The search is repeated at each draw until a filter is found, then the filter is kept. Its mesh
  // is read anew each time, so a changed mesh shows at the next draw.
  if (!filter) filter = GetNode().GetComponent<MeshFilter>();
  if (Mesh* mesh = filter ? filter->mesh.Get() : nullptr) DrawMesh(list, *mesh);
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
  if (mesh) DrawMesh(list, *mesh);
}

void MeshFilter::Describe(Class<MeshFilter>& c) {
  c.Name("GantryEngine.MeshFilter").Extends<Component>();
  c.Field<&MeshFilter::mesh>("mesh");
}

void MeshRenderer::Describe(Class<MeshRenderer>& c) {
  c.Name("GantryEngine.MeshRenderer").Extends<Renderer>();
}

void SkinnedMeshRenderer::Describe(Class<SkinnedMeshRenderer>& c) {
  c.Name("GantryEngine.SkinnedMeshRenderer").Extends<Renderer>();
  c.Field<&SkinnedMeshRenderer::mesh>("mesh");
}

}  // namespace GantryEngine
