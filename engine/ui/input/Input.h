#pragma once

// What the player does with fingers, mouse and keys, frame by frame. main and tests add it to their host,
// which then hears of the application's pauses and its end, too, and is gone before the window:
//
//   AddInput(host, window);
//
// A frame ends with the first press or release that it brings; what happened after it waits for the next one.
// So no tap is lost in a slow frame, and one look at what lies under the pointer is enough for each.
//
// One finger counts, the one that came down last: a thumb that rests on the display is in nobody's way. Only
// while something is dragged do other fingers change nothing; once that has ended, one that moves begins a
// drag from where it came down. A finger that is replaced at once still clicks, as in quick tapping with two
// thumbs; one that has rested does not.

#include <deque>
#include <map>
#include <set>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/scene/Service.h"
#include "engine/window/Window.h"

namespace GantryEngine {

class EventSystem;
class Host;

class Input {
public:
  explicit Input(Window& window) : window(window) {}

  struct Pointer {
    Vector2 position;      // in pixels from the lower left
    Vector2 scroll;        // of the mouse wheel in this frame, in notches
    bool present = false;  // false once a finger is lifted
    bool held = false;     // the finger is down, or the left button of the mouse
    bool pressed = false;  // in this frame
    bool released = false;
    bool cancelled = false;  // released by a pause or a second finger, not by the player: no click
  };
  const Pointer& GetPointer() const { return pointer; }

  bool KeyHeld(Key key) const { return heldKeys.contains(key); }
  /// Whether a key went down in this frame.
  bool KeyPressed(Key key) const { return pressedKeys.contains(key); }
  /// Whether escape or a phone's back key was pressed in this frame, and not consumed by a text input.
  bool EscapePressed() const { return KeyPressed(Key::Escape) || KeyPressed(Key::Back); }

private:
  friend class EventSystem;
  friend void AddInput(Host& host, Window& window);

  void Update(Host& host);
  /// Applies an event; false when it has to wait for the next frame.
  bool Take(const WindowEvent& event);
  bool Press(const WindowEvent& event);
  /// Presses where a finger came down during another's drag, if its move is far enough to be a drag itself.
  bool PressWithWaitingFinger(const WindowEvent& move);
  void Release(bool cancelled = false);

  Window& window;
  Ref<EventSystem> eventSystem;  // the one that is enabled
  std::deque<WindowEvent> waiting;
  Pointer pointer;
  int finger = 0;                         // the id of the pointer being tracked
  double pressTime = 0;                   // unscaled
  bool touch = false;                     // it is a finger, not the mouse
  std::map<int, Vector2> waitingFingers;  // ids of those that came down during a drag, and where
  std::set<Key> heldKeys, pressedKeys;
  std::vector<WindowEvent> typed;  // keys, also repeated ones, and texts
};

inline Input& GetInput() { return GetService<Input>(); }

void AddInput(Host& host, Window& window);

}  // namespace GantryEngine
