#pragma once

#include <deque>
#include <vector>

#include "ui/framework/canvases/UICanvas.h"

namespace Solvane {

/// Owns every layer canvas, and reuses those that were given back, the last one first.
class UICanvasFactory {
public:
  explicit UICanvasFactory(Ref<Canvas> reference) : canvasReference(reference) {}

  /// An empty canvas, from the pool if there is one.
  UICanvas& BuildCanvas() {
    if (canvasesPool.empty()) return built.emplace_back(*canvasReference);
    UICanvas& canvas = *canvasesPool.back();
    canvasesPool.pop_back();
    return canvas;
  }
  /// Puts an empty canvas into the pool.
  void DestroyCanvas(UICanvas& canvas) { canvasesPool.push_back(&canvas); }

private:
  Ref<Canvas> canvasReference;
  std::deque<UICanvas> built;
  std::vector<UICanvas*> canvasesPool;
};

}  // namespace Solvane
