#pragma once

#include "engine/math/Vector.h"
#include "engine/ui/Alignment.h"

namespace GantryEngine {

/// How one control looks. All sizes are in pixels; 0 leaves them free.
struct PanelStyle {
  Color textColor = WHITE;
  Alignment anchor = Alignment::UpperLeft;
  int fontSize = 16;
  bool bold = false;
  Color background{0, 0, 0, 0};
  float fixedWidth = 0, fixedHeight = 0;
};

/// The default styles of the controls.
struct PanelSkin {
  PanelStyle label;
  PanelStyle button{.anchor = Alignment::MiddleCenter, .background = {0.25F, 0.3F, 0.38F, 0.95F}};
  PanelStyle textField{.anchor = Alignment::MiddleLeft, .background = {0.1F, 0.12F, 0.16F, 0.95F}};
  PanelStyle box{.background = {0.5F, 0.5F, 0.5F, 0.5F}};
  PanelStyle verticalScrollbar{.background = {0, 0, 0, 0.3F}, .fixedWidth = 14};
  PanelStyle verticalScrollbarThumb{.background = {0.5F, 0.55F, 0.62F, 1}, .fixedWidth = 14};
};

}  // namespace GantryEngine
