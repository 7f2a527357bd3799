#pragma once

#include "engine/scene/Event.h"
#include "engine/ui/input/PointerEvent.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Turns drags that start on its node into events. Hiding the node ends its drag as cancelled.
class DragEventsListener : public Component, public DragHandler {
public:
  static void Describe(Class<DragEventsListener>& c);

  Event<PointerEvent&> onInitializePotentialDrag, onBeginDrag, onDrag, onEndDrag;

  bool interactable = true;  // false ignores the pointer

  /// Whether the listener is interactable and in the middle of a drag.
  bool Dragging() const { return interactable && dragging; }

  void OnInitializePotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnDisable() override;

private:
  bool dragging = false;
};

}  // namespace Solvane
