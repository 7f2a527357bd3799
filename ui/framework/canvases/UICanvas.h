#pragma once

#include <vector>

#include "engine/ui/Canvas.h"
#include "ui/framework/UIBase.h"

namespace Solvane {

/// The layers of the user interface, from the bottom.
enum class UIContainerLayer { None, Screens, Popups, Tooltips, Tutorial, Messages };

/// A node that stands on a canvas: an element, or a panel that was moved out of its element.
struct UIContainer {
  UIContainerLayer layer = UIContainerLayer::None;
  Ref<Transform> transform = {};
  Ref<Camera> customCamera = {};
  Ref<UIBase> owner = {};  // of a panel
  bool fullScreen = false;
};

/// One canvas of the stack with its own camera, and the nodes of one layer that stand on it.
class UICanvas {
public:
  /// Copies the main canvas and its camera, beside it. The copy is active while it has containers.
  explicit UICanvas(const Canvas& reference);

  Canvas& GetCanvas() const { return *canvas; }
  /// The canvas's own camera, which rests while a custom camera draws.
  Camera& GetCamera() const { return *camera; }
  Transform& GetTransform() const { return canvas->GetTransform(); }
  /// The nodes on the canvas, the lowest first.
  const std::vector<UIContainer>& GetContainers() const { return containers; }
  bool IsEmpty() const { return containers.empty(); }
  UIContainerLayer GetLayer() const { return IsEmpty() ? UIContainerLayer::None : containers.back().layer; }
  /// The camera that the last container brought along, or none.
  Ref<Camera> GetCustomCamera() const { return IsEmpty() ? nullptr : containers.back().customCamera; }
  bool HasCustomCamera() const { return bool(GetCustomCamera()); }
  /// Whether the canvas covers all below it.
  bool FullScreen() const { return !IsEmpty() && containers.front().fullScreen; }
  /// Whether a node stands on the canvas; null asks for one that was destroyed.
  bool Holds(const Transform* transform) const;

  /// Numbers the canvas's cameras from a depth, and gives the next free one.
  int SetDepth(int depth);
  /// Puts a node on top of the canvas.
  void AddContainer(const UIContainer& container);
  /// Takes a node that it holds off the canvas; a panel goes back to its element.
  void RemoveContainer(const Transform* transform);
  /// Draws the canvas, or stops drawing it; its nodes stay active.
  void Show() { canvas->SetEnabled(true); }
  void Hide() { canvas->SetEnabled(false); }

private:
  Ref<Canvas> canvas;
  Ref<Camera> camera;
  std::vector<UIContainer> containers;
};

}  // namespace Solvane
