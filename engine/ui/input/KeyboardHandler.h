#pragma once

#include <string>

#include "engine/window/WindowEvent.h"

namespace GantryEngine {

/// Implemented by components that receive typing while they have the focus (see EventSystem).
class KeyboardHandler {
public:
  virtual ~KeyboardHandler() = default;
  virtual void OnFocusChanged(bool focused) = 0;
  virtual void OnText(const std::string& text) = 0;
  /// Called for a key press and its repeats. Escape and back clear the focus instead.
  virtual void OnKey(Key key) = 0;
};

}  // namespace GantryEngine
