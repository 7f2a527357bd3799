/*
 * Makes a canvas with its own camera from a reference canvas, and moves containers onto and off
 * it. The canvas node is active only while it holds a container. A container with a custom camera
 * takes over from the canvas's own camera until it is removed.
 */
#include "ui/framework/canvases/UICanvas.h"

#include <algorithm>

#include "engine/resources/Instantiate.h"

namespace Solvane {

namespace {

const Transform* GetContainerNode(const UIContainer& container) { return container.transform.Get(); }

}  // namespace

UICanvas::UICanvas(const Canvas& reference)
    : canvas(Instantiate(Ref<SceneNode>(&reference.GetNode()))->GetComponent<Canvas>()),
      camera(Instantiate(reference.GetCamera())) {
  canvas->GetNode().SetName("Canvas");
  canvas->GetNode().SetActive(false);
  canvas->SetCamera(camera);
  GetTransform().SetParent(reference.GetTransform().GetParent());
  camera->GetNode().SetName("Camera");
  camera->GetTransform().SetParent(&GetTransform());
  camera->GetTransform().SetLocalPosition({0, 0, -1000});
  camera->GetNode().SetActive(true);
}

bool UICanvas::Holds(const Transform* transform) const {
  return std::ranges::find(containers, transform, GetContainerNode) != containers.end();
}

// Returns the next free depth, so canvases can be numbered in a chain: from 5, the own camera gets
// 5 and the result is 6; with a custom camera, that one gets 6 and the result is 7.
int UICanvas::SetDepth(int depth) {
  camera->depth = float(depth++);
  if (HasCustomCamera()) GetCustomCamera()->depth = float(depth++);
  return depth;
}

void UICanvas::AddContainer(const UIContainer& container) {
  containers.push_back(container);
  // Activated first, so that the node is not switched off and on again on its way here.
  canvas->GetNode().SetActive(true);
  if (container.transform) container.transform->SetParent(&GetTransform(), false);
  if (container.customCamera) {
    canvas->SetCamera(container.customCamera);
    camera->GetNode().SetActive(false);
  }
}

void UICanvas::RemoveContainer(const Transform* transform) {
  // The transform must be on this canvas, as Holds tells, because the search result is used
  // unchecked.
  const auto place = std::ranges::find(containers, transform, GetContainerNode);
  // Copied because erasing invalidates the place, while the camera and owner are still needed
  // below.
  const UIContainer container = *place;
  containers.erase(place);
  if (container.customCamera.HasValue()) {
    canvas->SetCamera(camera);
    camera->GetNode().SetActive(true);
  }
  if (IsEmpty()) canvas->GetNode().SetActive(false);
  // A container without an owner is not moved and stays under this canvas.
  if (container.transform && container.owner)
    container.transform->SetParent(&container.owner->GetTransform());
}

}  // namespace Solvane
