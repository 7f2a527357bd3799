/*
 * Passes pointer events on to subscribers while interactable, and times each press in the update
 * to raise tap-and-hold. A press starts the timer, and release, exit, disabling or a cancel stops
 * it.
 */
#include "ui/framework/interactables/ClickEventListener.h"

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"

namespace Solvane {

void ClickEventListener::Describe(Class<ClickEventListener>& c) {
  c.Name("Solvane.UI.ClickEventListener").Extends<Component>();
  c.Field<&ClickEventListener::interactable>("interactable");
  c.Field<&ClickEventListener::tapAndHoldThreshold>("tapAndHoldThreshold");
  c.Property<&ClickEventListener::Pressing>("Pressing");
}

void ClickEventListener::OnPointerClick(PointerEvent& event) {
  if (interactable) onPointerClick.Raise(event);
}

void ClickEventListener::OnPointerDown(PointerEvent& event) {
  if (!interactable) return;
  // Set before the event, so that a handler can already call CancelTapAndHold.
  pressing = holding = true;
  holdingElapsedTime = 0;
  onPointerDown.Raise(event);
}

void ClickEventListener::OnPointerUp(PointerEvent& event) {
  holding = false;
  if (!interactable) return;
  pressing = false;
  (event.cancelled ? onPointerExit : onPointerUp).Raise(event);
}

void ClickEventListener::OnPointerExit(PointerEvent& event) {
  // Only the hold ends here: the press has not come up, so Pressing stays true. Coming back does
  // not restart the timer.
  holding = false;
  if (interactable) onPointerExit.Raise(event);
}

void ClickEventListener::OnUpdate() {
  // Turning interactable off pauses the timer and does not reset it.
  if (!interactable || !holding) return;
  holdingElapsedTime += GetTime().GetDeltaTime();
  if (holdingElapsedTime < tapAndHoldThreshold) return;
  // Cleared first, so that one press raises the event once. With a threshold of 1 and frames of
  // 0.4 seconds, the third frame raises it, at 1.2.
  holding = false;
  onTapAndHold.Raise();
}

}  // namespace Solvane
