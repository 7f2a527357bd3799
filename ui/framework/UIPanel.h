#pragma once

#include "engine/drawing/Camera.h"
#include "engine/ui/RectTransform.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Marks a direct child of a screen or popup that holds what is seen. Scripts find controls only below
/// panels.
class UIPanel : public RectComponent {
public:
  static void Describe(Class<UIPanel>& c);

  /// Called for every panel when its element is created.
  void Init() {}

  /// A panel with a camera of its own gets its own canvas; the panels after it move to canvases above that.
  Ref<Camera> customCamera;
};

}  // namespace Solvane
