#pragma once

#include "foundation/Engine.h"

namespace Solvane {

/// Keeps a part of a popup at its size on the display while the popup grows or shrinks.
class UIUnscaled final : public Component {
public:
  static void Describe(Class<UIUnscaled>& c);

  /// Undoes the parent's scale late in the frame, when the popup's tween has set it.
  void OnLateUpdate() override;
};

}  // namespace Solvane
