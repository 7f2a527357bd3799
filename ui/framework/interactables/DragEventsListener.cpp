#include "ui/framework/interactables/DragEventsListener.h"

#include "engine/registry/Class.h"

namespace Solvane {

void DragEventsListener::Describe(Class<DragEventsListener>& c) {
  c.Name("Solvane.UI.DragEventsListener").Extends<Component>();
  c.Field<&DragEventsListener::interactable>("interactable")
      .Property<&DragEventsListener::Dragging>("Dragging");
}

void DragEventsListener::OnInitializePotentialDrag(PointerEvent& event) {
  if (interactable) onInitializePotentialDrag.Raise(event);
}

void DragEventsListener::OnBeginDrag(PointerEvent& event) {
  if (!interactable) return;
  dragging = true;
  onBeginDrag.Raise(event);
}

void DragEventsListener::OnDrag(PointerEvent& event) {
  if (interactable) onDrag.Raise(event);
}

void DragEventsListener::OnEndDrag(PointerEvent& event) {
  dragging = false;  // also when it was locked in the middle of the drag
  if (interactable) onEndDrag.Raise(event);
}

void DragEventsListener::OnDisable() {
  // No release would be heard. What is destroyed has nothing left to put back.
  PointerEvent event{.cancelled = true};
  if (dragging && !GetNode().MarkedForDestruction()) OnEndDrag(event);
}

}  // namespace Solvane
