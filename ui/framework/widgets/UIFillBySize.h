#pragma once

#include "engine/ui/RectTransform.h"
#include "foundation/Engine.h"

namespace Solvane {

/// A bar that fills by changing the size of its image, so that a sliced sprite keeps its ends.
class UIFillBySize final : public RectComponent {
public:
  static void Describe(Class<UIFillBySize>& c);

  /// Sizes the bar late in the frame, so that it shows the amount that was set in this one.
  void OnLateUpdate() override;

  float totalSize = 0;  // when full
  float offset = 0;     // the size when empty
  Axis fillDirection = Axis::Horizontal;
  float fillAmount = 1;  // from 0 to 1
};

}  // namespace Solvane
