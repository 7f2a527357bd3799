/*
 * Sorts UI nodes onto a stack of canvases ordered by layer. Each change edits the stack first, and
 * a final pass then renumbers the camera depths and decides which canvases are drawn. The factory
 * owns the canvases and the stack holds plain pointers, so an emptied canvas leaves the stack
 * before it returns to the pool.
 */
#include "ui/framework/canvases/UICanvasManager.h"

#include <algorithm>

namespace Solvane {

void UICanvasManager::AddUIContainer(UIContainerLayer layer, Transform& transform) {
  const auto element = transform.GetNode().GetComponent<UIBase>();
  Add({.layer = layer, .transform = &transform, .fullScreen = element && element->fullScreen});
  if (element && element->GetPanels().size() > 1) {
    // Once one panel has its own camera, the panels after it move as well, to stay above it. Of
    // panels A, B with a camera and C, A stays in the element while B and C get containers.
    bool moving = false;
    for (const auto& panel : element->GetPanels()) {
      moving = moving || (panel && panel->customCamera);
      if (moving && panel) Add({layer, &panel->GetTransform(), panel->customCamera, element});
    }
  }
  UpdateCanvases();
}

void UICanvasManager::Add(const UIContainer& container) {
  GetCanvasForLayer(container.layer, container.fullScreen || container.customCamera).AddContainer(container);
}

UICanvas& UICanvasManager::GetCanvasForLayer(UIContainerLayer layer, bool forceNew) {
  if (!forceNew && !canvases.empty() && canvases.back()->GetLayer() == layer &&
      !canvases.back()->HasCustomCamera())
    return *canvases.back();
  UICanvas& canvas = canvasFactory.BuildCanvas();
  // The search goes past equal layers: with Screens and Popups in use, a new Screens canvas lands
  // between them. The caller must fill it at once, because an empty canvas reports the layer None
  // and would upset the order.
  canvases.insert(std::ranges::upper_bound(canvases, layer, {}, &UICanvas::GetLayer), &canvas);
  return canvas;
}

void UICanvasManager::RemoveUIContainerByTransform(const Transform& transform) {
  const auto element = transform.GetNode().GetComponent<UIBase>();
  Remove(&transform);
  if (element)
    for (const auto& panel : element->GetPanels())
      if (panel) Remove(&panel->GetTransform());
  UpdateCanvases();
}

bool UICanvasManager::RemoveDestroyedContainers() {
  if (Find(nullptr) == nullptr) return false;
  for (const UICanvas* canvas : canvases)
    for (const UIContainer& container : canvas->GetContainers())
      if (container.transform && container.owner.HasValue() && !container.owner)
        Destroy(&container.transform->GetNode());  // a panel that outlived its element
  while (Find(nullptr) != nullptr) Remove(nullptr);
  UpdateCanvases();
  return true;
}

void UICanvasManager::Remove(const Transform* transform) {
  UICanvas* canvas = Find(transform);
  if (canvas == nullptr) return;
  // Emptying a canvas disables its components, which may show something: by then it must have left the stack.
  const bool last = canvas->GetContainers().size() == 1;
  if (last) std::erase(canvases, canvas);
  canvas->RemoveContainer(transform);
  // Pooled last, so that code run by the emptying cannot be handed this canvas.
  if (last) canvasFactory.DestroyCanvas(*canvas);
}

UICanvas* UICanvasManager::Find(const Transform* transform) const {
  const auto found =
      std::ranges::find_if(canvases, [&](const UICanvas* canvas) { return canvas->Holds(transform); });
  return found == canvases.end() ? nullptr : *found;
}

void UICanvasManager::UpdateCanvases() {
  int depth = FIRST_DEPTH;
  for (UICanvas* canvas : canvases) depth = canvas->SetDepth(depth);
  // Going down from the top, a canvas is shown or hidden before its own flag counts. With A,
  // full-screen B and C from the bottom, C and B show and A hides.
  bool covered = false;
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
    covered ? (*canvas)->Hide() : (*canvas)->Show();
    covered = covered || (*canvas)->FullScreen();
  }
}

}  // namespace Solvane
