#pragma once

// What components implement to hear of the pointer: the finger that touches the display, or the mouse. An
// event goes to the nearest node, from the topmost graphic under the pointer upwards, with a component that
// handles its kind, and there to all such components. See EventSystem for when they come.

#include <optional>

#include "base/Enumeration.h"
#include "engine/math/Vector.h"

namespace GantryEngine {

class RectTransform;

struct PointerEvent {
  Vector2 position = {};  // in pixels from the lower left
  Vector2 movement = {};  // since the last frame
  Vector2 way = {};       // since the press
  Vector2 scroll = {};    // of the mouse wheel, in notches
  bool used = false;      // set by a handler to tell later ones that it consumed the event
  /// Of an up or the end of a drag: the system took the touch away, as by a pause, so it must use nothing.
  bool cancelled = false;

  /// The pointer's position in a rectangle's local space, projected through the camera of its canvas.
  std::optional<Vector2> GetPointOn(const RectTransform& rect) const;
};

enum class PointerEventKind {
  PointerEnter,
  PointerExit,
  PointerDown,
  PointerUp,
  PointerClick,
  Scroll,
  InitializePotentialDrag,
  BeginDrag,
  Drag,
  EndDrag
};
constexpr auto EnumTable(PointerEventKind) {
  using enum PointerEventKind;
  return Solvane::EnumMembers<PointerEventKind>({{"PointerEnter", PointerEnter},
                                                 {"PointerExit", PointerExit},
                                                 {"PointerDown", PointerDown},
                                                 {"PointerUp", PointerUp},
                                                 {"PointerClick", PointerClick},
                                                 {"Scroll", Scroll},
                                                 {"InitializePotentialDrag", InitializePotentialDrag},
                                                 {"BeginDrag", BeginDrag},
                                                 {"Drag", Drag},
                                                 {"EndDrag", EndDrag}});
}

class PointerEnterHandler {
public:
  static constexpr auto KIND = PointerEventKind::PointerEnter;
  virtual ~PointerEnterHandler() = default;
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};

class PointerExitHandler {
public:
  static constexpr auto KIND = PointerEventKind::PointerExit;
  virtual ~PointerExitHandler() = default;
  virtual void OnPointerExit(PointerEvent& event) = 0;
};

class PointerDownHandler {
public:
  static constexpr auto KIND = PointerEventKind::PointerDown;
  virtual ~PointerDownHandler() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};

class PointerUpHandler {
public:
  static constexpr auto KIND = PointerEventKind::PointerUp;
  virtual ~PointerUpHandler() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;
};

class PointerClickHandler {
public:
  static constexpr auto KIND = PointerEventKind::PointerClick;
  virtual ~PointerClickHandler() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;
};

class ScrollHandler {
public:
  static constexpr auto KIND = PointerEventKind::Scroll;
  virtual ~ScrollHandler() = default;
  virtual void OnScroll(PointerEvent& event) = 0;
};

class DragHandler {
public:
  static constexpr auto KIND = PointerEventKind::Drag;
  virtual ~DragHandler() = default;

  /// Whether the handler accepts a drag that starts in this direction. A refused drag goes to the next
  /// handler above.
  virtual bool TakesDrag(Vector2 /*direction*/) const { return true; }

  /// Called when the pointer goes down, before it is known whether a drag follows.
  virtual void OnInitializePotentialDrag(PointerEvent& /*event*/) {}
  virtual void OnBeginDrag(PointerEvent& /*event*/) {}
  /// Called in every frame of a drag in which the pointer moved, including the first. A handler that would
  /// drop something here marks the event as used: then the drag ends for no other finger.
  virtual void OnDrag(PointerEvent& /*event*/) {}
  virtual void OnEndDrag(PointerEvent& /*event*/) {}
};

}  // namespace GantryEngine
