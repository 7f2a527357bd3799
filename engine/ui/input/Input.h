#pragma once

// What the player does with fingers, mouse and keys, frame by frame. main and tests add it to their host,
// which then hears of the application's pauses and its end, too, and is gone before the window:
//
//   AddInput(host, window);
//
// A frame ends with the first press or release that it brings; what happened after it waits for the next one.
// So no tap is lost in a slow frame, and one look at what lies under the pointer is enough for each.
//
// There is one pointer, but people hold a phone with both hands. So
//
//   1  fingers take turns, in the order in which they come down: what the next one does waits until the one
//      before it has lifted, and is then made up for;
//   2  a finger that drags nothing loses its turn, at once to one that begins to drag, after 0.3 s to a tap,
//      and after 0.6 s to one that stays down; from then on it can only drag;
//   3  while something is dragged, taps of other fingers do nothing;
//   4  fingers on what is dragged, such as a list, share the drag: when the one that the pointer follows
//      pauses, another one that drags goes on. The drag ends when the followed one lifts and no other drags.

#include <deque>
#include <list>
#include <set>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/scene/Service.h"
#include "engine/window/Window.h"

namespace GantryEngine {

class EventSystem;
class Host;
class SceneNode;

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
    bool cancelled = false;  // released by the system, not by the player: no click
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

  /// A finger, or the left button of the mouse, until all is done that it does.
  struct Finger {
    int id;
    bool touch;
    double pressTime;      // unscaled
    Vector2 start;         // of its present way: where it came down, joined a drag or lost its turn
    Vector2 position;      // now
    Ref<SceneNode> under;  // what it came down on
    Vector2 passed;        // its position when it last moved by more than a tremble
    double moveTime = -1;  // when that was
    bool lifted = false;   // or as good as: it will do nothing more
    bool hasTurn = false;
    bool joined = false;  // in a drag that another one has begun
    // What it waits to do, until it has its turn:
    bool taps = true;
    bool drags = false;  // it has moved far enough, and there is something to drag

    void MoveTo(Vector2 place, float tremble);
    /// Whether it has moved just now.
    bool Moves() const;
    /// How long it has been down, in seconds.
    double GetAge() const;
  };

  void Update(Host& host);
  void Take(const WindowEvent& event);
  Finger* FindFinger(const WindowEvent& event);

  /// Ends the turn of a finger that has lifted or has to make room for the next, or begins the next turn.
  void TakeTurns();
  /// The finger that the pointer follows now that the leader has paused or lifted, or none.
  Finger* FindLeader();
  /// Finds out what a finger without a turn waits to do, or lets it join a drag.
  void Watch(Finger& finger);
  /// How far a press may move without becoming a drag, in pixels.
  float GetDragThreshold() const;
  bool HasMovedFar(const Finger& finger) const;
  void Press(Finger& finger);
  void Release(bool cancelled = false);

  Window& window;
  Ref<EventSystem> eventSystem;  // the one that is enabled
  std::deque<WindowEvent> waiting;
  Pointer pointer;
  bool touch = false;         // the pointer is a finger, not the mouse
  std::list<Finger> fingers;  // in the order in which they came down
  Finger* leader = nullptr;   // the one that the pointer follows while it is held
  Vector2 missed;             // of the leader's way before its turn: what the pointer has yet to make up for
  std::set<Key> heldKeys, pressedKeys;
  std::vector<WindowEvent> typed;  // keys, also repeated ones, and texts
};

inline Input& GetInput() { return GetService<Input>(); }

void AddInput(Host& host, Window& window);

}  // namespace GantryEngine
