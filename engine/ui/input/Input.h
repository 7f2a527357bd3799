#pragma once

// What the player does with fingers, mouse and keys, frame by frame. main and tests add it to their host,
// which then hears of the application's pauses and its end, too, and is gone before the window:
//
//   AddInput(host, window);
//
// A frame ends with the first press or release that it brings; what happened after it waits for the next one.
// So no tap is lost in a slow frame, and one look at what lies under the pointer is enough for each.
//
// There is one pointer and not one for each finger, or the hand, its selected card and every widget's drag
// would have to be doubled. But people hold a phone with both hands. So fingers take turns, in the order in
// which they come down:
//
//   1  What a finger does before its turn is made up for, unless it ended more than 0.6 s ago. A drag whose
//      finger is still down waits as long as it must.
//   2  One that drags nothing makes room for the next: for a drag at once, for a tap once it has itself been
//      down for 0.3 s, and for a press that lasts once it has been down for 0.6 s. From then on it can only
//      drag: what it came down on or, once it has rested, what lies under it then, such as a popup.
//   3  While one drags, the others can only drag, too, and wait; but a short tap that ends no earlier than
//      the drag counts. Once the dragging finger rests, it makes room for a drag or a tap, unless it would
//      drop something there.
//   4  Fingers on the same thing, such as a list, drag it together: the pointer follows one that moves. One
//      that only taps something in it, such as a row, does so by rule 3, if it has lain still for 0.3 s.

#include <deque>
#include <list>
#include <optional>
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

  /// What a finger will do once it has its turn.
  enum class Plan { None, Press, Drag };

  /// A finger, or the left button of the mouse, until all is done that it does.
  struct Finger {
    int id;
    bool touch;
    double pressTime;      // unscaled
    Ref<SceneNode> under;  // what it came down on, or last rested on
    Vector2 start;         // of its present way: where it came down, lost its turn or last rested
    Vector2 position;      // now
    Plan plan = Plan::Press;
    std::optional<double> lifted = {};  // when it did
    struct Step {
      double time;
      Vector2 from;
    };
    std::deque<Step> steps = {};  // as far back as HasGone() looks

    /// Whether it has gone this far within this time, of up to 0.6 s.
    bool HasGone(float pixels, double seconds);
    /// The same, for a finger that is still down.
    bool Moves(float pixels = 10, double seconds = 0.1) { return !lifted && HasGone(pixels, seconds); }
    /// How long it has been down, in seconds.
    double GetAge() const;
  };

  void Update(Host& host);
  void Take(const WindowEvent& event);
  Finger* FindFinger(const WindowEvent& event);

  /// Ends the turn of a finger that has lifted or makes room for the next, or begins the next turn.
  void TakeTurns();
  /// Finds out what a finger without a turn will do.
  void MakePlan(Finger& finger);
  /// Whether the leader makes room for another finger.
  bool MakesRoomFor(const Finger& next) const;
  bool HasMovedFar(const Finger& finger) const;
  void Press(Finger& finger);
  /// Whoever has the turn loses it, and begins its next way where it is.
  void EndTurn();
  void Release(bool cancelled = false);

  Window& window;
  Ref<EventSystem> eventSystem;  // the one that is enabled
  std::deque<WindowEvent> waiting;
  Pointer pointer;
  bool touch = false;          // the pointer is a finger, not the mouse
  std::list<Finger> fingers;   // in the order in which they came down
  Finger* leader = nullptr;    // whose turn it is
  Finger* followed = nullptr;  // by the pointer: the leader, or one that drags the same thing
  Vector2 missed;              // of the leader's way before its turn: what the pointer has yet to make up for
  double dragTime = -1;        // when something was last dragged
  std::set<Key> heldKeys, pressedKeys;
  std::vector<WindowEvent> typed;  // keys, also repeated ones, and texts
};

inline Input& GetInput() { return GetService<Input>(); }

void AddInput(Host& host, Window& window);

}  // namespace GantryEngine
