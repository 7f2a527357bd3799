#pragma once

// Screens of the UI toolkit in tests, from template texts and files.

#include "engine/resources/Instantiate.h"
#include "engine/resources/TemplateReader.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/MeshEffect.h"
#include "tests/engine/resources/ShippedResources.h"

namespace GantryEngine {

/// Copies of a graphic on eight sides of it.
class Outline final : public MeshEffect {
public:
  void ModifyMesh(CanvasMesh& mesh) override {
    const std::vector<Vertex> original = GetTriangleList(mesh);
    std::vector<Vertex> all;
    for (const Vector2 side : {Vector2{0, 1},
                               {0.7F, 0.7F},
                               {1, 0},
                               {0.7F, -0.7F},
                               {0, -1},
                               {-0.7F, -0.7F},
                               {-1, 0},
                               {-0.7F, 0.7F}}) {
      for (Vertex vertex : original) {
        vertex.position += Vector3{side.x, side.y, 0} * distance;
        vertex.color = Color32::From(color);
        all.push_back(vertex);
      }
    }
    all.insert(all.end(), original.begin(), original.end());
    SetTriangleList(mesh, std::move(all));
  }
  static void Describe(Class<Outline>& c) {
    c.Name("GantryEngine.Outline").Extends<MeshEffect>();
    c.Field<&Outline::color>("color").Field<&Outline::distance>("distance");
  }

  Color color;
  float distance = 3;
};

/// A template of the tests, woken in the persistent scene.
inline Ref<SceneNode> PlaceTestTemplate(const std::string& name) {
  static const bool registered = (Registry::Instance().Add<Outline>(), true);
  (void)registered;
  return GetScenes().Place(
      ReadTemplate({name, std::string(SOURCE_FOLDER "/tests/engine/ui/") + name + ".template"}));
}

}  // namespace GantryEngine
