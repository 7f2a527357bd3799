#include "engine/drawing/MeshRenderer.h"

#include "engine/scene/SceneNode.h"

namespace GantryEngine {

void MeshRenderer::Draw(DrawList& list) {
  if (!filter) filter = GetNode().GetComponent<MeshFilter>();
  if (Mesh* mesh = filter ? filter->mesh.Get() : nullptr) DrawMesh(list, *mesh);
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
  if (mesh) DrawMesh(list, *mesh);
}

}  // namespace GantryEngine
