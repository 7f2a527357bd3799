/*
 * Builds a stage node with cameras of its own and puts the copy of a template below it. ShowAlone
 * looks at the original first to tell a screen, a piece of a screen and a model apart, since this
 * decides whether the copy gets a canvas around it and which camera is added.
 */
#include "tools/robot/Showcase.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/resources/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/EventSystem.h"
#include "tools/robot/Sight.h"

namespace Robots {

using namespace GantryEngine;

namespace {

/// Keeps the cameras of the game's canvases and scenes off the display, also those that come later.
class Curtain final : public Component {
public:
  // Repeats the search at each late update, since a camera may appear or be switched on after the
  // stage was built. Only a place below the stage spares a camera.
  void OnLateUpdate() override {
    for (const auto& node : GetActiveNodes()) {
      const auto camera = node->GetComponent<Camera>();
      if (camera && !node->GetTransform().IsChildOf(GetTransform())) camera->SetEnabled(false);
    }
  }
};

// Clears only the depth, so what cameras of a lower depth drew stays: the backdrop at -100, then a
// model at 0, then canvases at 100.
Ref<Camera> AddStageCamera(SceneNode& stage, float depth) {
  const auto camera = SceneNode::Create("Camera", &stage.GetTransform())->AddComponent<Camera>();
  camera->clear = Camera::Clear::Depth;
  camera->depth = depth;
  return camera;
}

void AddCanvasCamera(SceneNode& stage, Canvas& canvas) {
  const auto camera = AddStageCamera(stage, 100);
  camera->orthographic = true;
  camera->GetTransform().SetPosition(canvas.GetTransform().GetPosition() + Vector3{0, 0, -10});
  canvas.SetCamera(camera);
}

/// Looks at a model from the front and above, from where all its meshes fit.
void AddModelCamera(SceneNode& stage, const SceneNode& model) {
  const Vector3 middle = model.GetTransform().GetPosition();
  float radius = 0;
  for (const auto& filter : model.GetComponentsBelow<MeshFilter>()) {
    if (!filter->mesh) continue;
    for (const Vector3 vertex : filter->mesh->GetVertices())
      radius = std::max(radius, (filter->GetTransform().PointToWorld(vertex) - middle).GetMagnitude());
  }
  if (radius == 0) radius = 3;  // an effect
  const auto camera = AddStageCamera(stage, 0);
  camera->GetNode().SetTag("MainCamera");
  camera->fieldOfView = 30;
  Transform& eye = camera->GetTransform();
  eye.SetEulerAngles({40, 150, 0});
  // At 7.5 radii, half of a 30 degree view spans 7.5 * tan 15 = 2 radii. If that is the height of
  // a 1080 by 1920 window, 1.1 radii remain to each side.
  eye.SetPosition(middle - eye.GetRotation() * Vector3::forward * (radius * 7.5F));
}

}  // namespace

Ref<SceneNode> ShowAlone(const Ref<SceneNode>& original) {
  const auto stage = SceneNode::Create("Stage");
  stage->AddComponent<Curtain>();
  const auto backdrop = AddStageCamera(*stage, -100);
  backdrop->clear = Camera::Clear::Color;
  backdrop->backgroundColor = {0.06F, 0.08F, 0.14F, 1};
  // With no layers to draw, this camera only fills the display with its colour.
  backdrop->drawnLayers = 0;

  const bool hasCanvas = bool(original->GetComponentBelow<Canvas>(true));
  const bool piece = !hasCanvas && original->GetComponentBelow<RectTransform>(true);
  Ref<SceneNode> holder = stage;
  if (piece) {
    holder = SceneNode::Create("Canvas", &stage->GetTransform());
    holder->AddComponent<Canvas>();
  }
  const auto copy = Instantiate(original, &holder->GetTransform());
  copy->SetActive(true);

  // A canvas that kept a camera outside the stage would vanish, as Curtain switches that camera
  // off.
  for (const auto& canvas : stage->GetComponentsBelow<Canvas>(true))
    if (!canvas->GetCamera() || !canvas->GetCamera()->GetTransform().IsChildOf(stage->GetTransform()))
      AddCanvasCamera(*stage, *canvas);
  if (!piece && !hasCanvas && !copy->GetComponentBelow<Camera>()) AddModelCamera(*stage, *copy);
  if (!EventSystem::GetCurrent()) stage->AddComponent<EventSystem>();
  return stage;
}

}  // namespace Robots
