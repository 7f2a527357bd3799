#pragma once

#include "ui/framework/canvases/UICanvasFactory.h"

namespace Solvane {

/// Keeps the stack of canvases. Elements of one layer share a canvas as long as nothing lies on top of it; a
/// full-screen element and a panel with a camera get a new one. What a full-screen canvas covers is not
/// drawn.
class UICanvasManager {
public:
  /// The depth of the lowest canvas's camera; cameras of the world stay below it.
  static constexpr int FIRST_DEPTH = 10;

  /// Every canvas will be a copy of the main canvas.
  explicit UICanvasManager(Ref<Canvas> mainCanvas) : canvasFactory(mainCanvas) {}

  /// Puts a node on top of its layer.
  void AddUIContainer(UIContainerLayer layer, Transform& transform);
  /// Takes a node, and the panels of its element, off their canvases.
  void RemoveUIContainerByTransform(const Transform& transform);
  /// Forgets the nodes that were destroyed while they stood on a canvas; false when there were none.
  bool RemoveDestroyedContainers();
  /// The canvas that a node stands on, or null.
  const UICanvas* FindUIContainerByTransform(const Transform& transform) const { return Find(&transform); }
  /// The canvases in use, the lowest first.
  const std::vector<UICanvas*>& GetCanvases() const { return canvases; }

private:
  UICanvas* Find(const Transform* transform) const;
  UICanvas& GetCanvasForLayer(UIContainerLayer layer, bool forceNew);
  void Add(const UIContainer& container);
  void Remove(const Transform* transform);
  void UpdateCanvases();

  UICanvasFactory canvasFactory;
  std::vector<UICanvas*> canvases;
};

}  // namespace Solvane
