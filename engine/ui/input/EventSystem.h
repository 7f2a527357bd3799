#pragma once

// Tells components what the pointer does to them, once a frame and before anything else happens in it. A
// scene needs one of these.
//
// What lies under the pointer is looked up once a frame, before any event goes out; whatever the handlers
// move changes nothing for this frame. Then come
//
//   begin drag    once a press has moved farther than the threshold, and drag in every frame with a movement;
//                 when another node takes the drag, the pressed one gets its up now, and no click
//   exit, enter   when another handler is under the pointer than before; not while something is dragged
//   down          to the pressed node, and "potential drag" to the nearest drag handler, which takes the
//                 click away when it marks the event as used
//   up            to the pressed node, wherever the pointer is, then a click if the pointer is over it, then
//                 end drag
//
// A double click does what a single one does, since nobody can have aimed at what has appeared under the
// finger since the last tap. So a press within 0.4 s of a tap, at the same place but on something else than
// that tap was for, gets neither down nor click. It can still drag: what the finger then carries gets its
// down when the drag begins.
//
// What stands below a canvas group that is not interactable gets none of them, except for the end of what it
// was told the beginning of.

#include "engine/scene/SceneNode.h"
#include "engine/ui/input/KeyboardHandler.h"
#include "engine/ui/input/PointerEvent.h"

namespace GantryEngine {

class Input;

class EventSystem final : public Component {
public:
  /// The enabled event system, or none.
  static Ref<EventSystem> GetCurrent();

  /// How many pixels a press may move without becoming a drag.
  int pixelDragThreshold = 10;

  /// Whether the pointer drags something that still reacts to it.
  bool Dragging() const;
  /// The node of the topmost graphic at a point of the display, or none.
  static Ref<SceneNode> GetNodeAt(Vector2 pixel);
  /// Whether a drag that starts on a node in this direction would move anything, other than what the pointer
  /// presses.
  bool CanDrag(const Ref<SceneNode>& from, Vector2 direction) const;
  /// Whether a press on a node takes hold of the very thing that a drag would move: a card, but not a list.
  static bool CanCarry(const Ref<SceneNode>& from);
  /// Whether a drag that starts on a node would move what the pointer drags.
  bool CanJoinDrag(const Ref<SceneNode>& from) const;
  /// Whether a tap on a node clicks something inside of what the pointer drags, such as a row of a list.
  bool CanTapInDrag(const Ref<SceneNode>& from) const;
  /// Whether a press on a node at a point of the display would be withheld as the second half of a double
  /// click.
  bool WithholdsPress(const Ref<SceneNode>& from, Vector2 pixel) const;

  /// The handler that has the keyboard focus, or none.
  Ref<KeyboardHandler> GetFocused() const { return focused; }
  /// Moves the keyboard focus, and opens or closes the on-screen keyboard. A tap elsewhere clears the focus.
  void SetFocused(Ref<KeyboardHandler> value);

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<EventSystem>& c);

private:
  friend class Input;

  void Update();
  /// Ends what the pointer does now, without a click.
  void Cancel();
  void Hover(const Ref<SceneNode>& hit, PointerEvent& event);
  void Press(const Ref<SceneNode>& hit, PointerEvent& event);
  void Move(PointerEvent& event);
  void BeginDrag(PointerEvent& event);
  void Release(const Ref<SceneNode>& hit, PointerEvent& event);
  void Type(Input& input);

  Vector2 position;                // of the pointer in the last frame
  Ref<SceneNode> entered, exited;  // the handlers of enter and exit under the pointer
  Ref<SceneNode> start;            // what was hit by the press
  Vector2 startPosition;
  Ref<SceneNode> pressed;  // gets the up
  Ref<SceneNode> clicked;  // would get a click
  bool withheld = false;   // the press, until a drag begins
  Ref<SceneNode> dragged;
  Vector2 dragDirection;  // the pointer's way when the drag began
  bool drops = false;     // a release would drop something here
  struct Tap {
    Ref<SceneNode> purpose;
    Vector2 position;
    double time;  // unscaled
  };
  std::optional<Tap> lastTap;  // never a withheld one, or whoever taps on would not get through
  Ref<KeyboardHandler> focused;
};

}  // namespace GantryEngine
