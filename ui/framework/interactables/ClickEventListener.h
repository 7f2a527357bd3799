#pragma once

#include "engine/scene/Event.h"
#include "engine/ui/input/PointerEvent.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Turns presses on its node into events, and adds tap-and-hold.
class ClickEventListener : public Component,
                           public PointerClickHandler,
                           public PointerDownHandler,
                           public PointerUpHandler,
                           public PointerExitHandler {
public:
  static void Describe(Class<ClickEventListener>& c);

  /// A press that the system takes away, as by a pause, ends with an exit in place of the up.
  Event<PointerEvent&> onPointerClick, onPointerDown, onPointerUp, onPointerExit;
  /// Raised once for a press that stays on the node for `tapAndHoldThreshold` seconds.
  Event<> onTapAndHold;

  bool interactable = true;  // false ignores the pointer, but a hold ends with its touch all the same
  float tapAndHoldThreshold = 1;

  /// Whether a press went down on the listener and has not come up.
  bool Pressing() const { return pressing; }
  /// Keeps the current press from raising tap-and-hold.
  void CancelTapAndHold() { holding = false; }

  void OnPointerClick(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnUpdate() override;
  void OnDisable() override { holding = false; }  // no release would be heard

private:
  bool pressing = false;
  bool holding = false;
  float holdingElapsedTime = 0;
};

}  // namespace Solvane
