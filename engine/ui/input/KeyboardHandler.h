#pragma once

#include <string>

#include "engine/window/WindowEvent.h"

namespace GantryEngine {

/// What the player types into while it has the focus (see EventSystem).
class KeyboardHandler {
public:
  virtual ~KeyboardHandler() = default;
  virtual void OnFocusChanged(bool focused) = 0;
  virtual void OnText(const std::string& text) = 0;
  /// Again and again while the key is held. Escape and back end the focus instead.
  virtual void OnKey(Key key) = 0;
};

}  // namespace GantryEngine
