#pragma once

#include "engine/drawing/Renderer.h"
#include "engine/drawing/assets/Mesh.h"

namespace GantryEngine {

/// Holds the mesh that the renderer on the same node draws.
class MeshFilter : public Component {
public:
  static void Describe(Class<MeshFilter>& c);

  Ref<Mesh> mesh;
};

class MeshRenderer : public Renderer {
public:
  void Draw(DrawList& list) override;
  static void Describe(Class<MeshRenderer>& c);

private:
  Ref<MeshFilter> filter;
};

/// A renderer with a mesh of its own. It draws the mesh as it stands.
class SkinnedMeshRenderer : public Renderer {
public:
  void Draw(DrawList& list) override;
  static void Describe(Class<SkinnedMeshRenderer>& c);

  Ref<Mesh> mesh;
};

}  // namespace GantryEngine
