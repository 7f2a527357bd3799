#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/input/PointerEvent.h"

namespace GantryEngine {

/// Calls functions when the pointer does something to its node. Events that it has no function for go past
/// it.
class EventTrigger final : public Component,
                           public PointerEnterHandler,
                           public PointerExitHandler,
                           public PointerDownHandler,
                           public PointerUpHandler,
                           public PointerClickHandler,
                           public ScrollHandler,
                           public DragHandler {
public:
  using Callback = std::function<void(PointerEvent&)>;

  void AddListener(PointerEventKind kind, Callback callback);
  /// Whether the trigger listens to a kind of event; any of the four drag kinds counts for Drag.
  bool Handles(PointerEventKind kind) const;

  void OnPointerEnter(PointerEvent& event) override { Call(PointerEventKind::PointerEnter, event); }
  void OnPointerExit(PointerEvent& event) override { Call(PointerEventKind::PointerExit, event); }
  void OnPointerDown(PointerEvent& event) override { Call(PointerEventKind::PointerDown, event); }
  void OnPointerUp(PointerEvent& event) override { Call(PointerEventKind::PointerUp, event); }
  void OnPointerClick(PointerEvent& event) override { Call(PointerEventKind::PointerClick, event); }
  void OnScroll(PointerEvent& event) override { Call(PointerEventKind::Scroll, event); }
  void OnInitializePotentialDrag(PointerEvent& event) override {
    Call(PointerEventKind::InitializePotentialDrag, event);
  }
  void OnBeginDrag(PointerEvent& event) override { Call(PointerEventKind::BeginDrag, event); }
  void OnDrag(PointerEvent& event) override { Call(PointerEventKind::Drag, event); }
  void OnEndDrag(PointerEvent& event) override { Call(PointerEventKind::EndDrag, event); }

  static void Describe(Class<EventTrigger>& c);

private:
  void Call(PointerEventKind kind, PointerEvent& event);

  struct Entry {
    PointerEventKind kind;
    Callback callback;
  };
  std::vector<Entry> entries;
};

}  // namespace GantryEngine
