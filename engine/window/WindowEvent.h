#pragma once

#include <string>

#include "engine/math/Vector.h"

namespace GantryEngine {

/// A key code, independent of the keyboard layout. Letters, digits and signs are their lower-case character:
/// Key{'w'}.
enum class Key : int {
  None = 0,
  Backspace = 8,
  Tab = 9,
  Enter = 13,
  Escape = 27,
  Space = 32,
  Delete = 127,
  Left = 1000,
  Right,
  Up,
  Down,
  Home,
  End,
  PageUp,
  PageDown,
  Shift,
  Control,
  Alt,
  Back,  // the phone's own
};

struct WindowEvent {
  enum class Kind {
    PointerDown,
    PointerMove,
    PointerUp,
    Scroll,
    KeyDown,  // repeats while the key is held
    KeyUp,
    Text,    // typed, as the keyboard layout and its helpers give it
    Resize,  // ask the window for its size
    Pause,   // the application goes to the background
    Resume,
    Quit,
  };

  Kind kind;
  /// 0 is the mouse's left button or the first finger; the right and middle buttons are -1 and -2.
  int pointer = 0;
  bool touch = false;     // from a finger, not the mouse
  Vector2 position = {};  // of the pointer, in pixels from the lower left; of Scroll: where it happened
  Vector2 scroll = {};    // in notches, positive to the right and up
  Key key = Key::None;
  std::string text = {};  // UTF-8
};

}  // namespace GantryEngine
