/*
 * Shows a target node when a matching event name arrives, and hides it again after a while if
 * asked to. HandleEvent restarts the target, and the routine HideLater does the delayed hiding.
 * Empty names are logged; another name, or an absent target, is ignored silently.
 */
#include "ui/framework/widgets/AnimationEventHandler.h"

#include "base/Strings.h"
#include "engine/registry/Class.h"
#include "engine/scene/Log.h"

namespace Solvane {

void AnimationEventHandler::Describe(Class<AnimationEventHandler>& c) {
  c.Name("AnimationEventHandler").Extends<Component>().Field<&AnimationEventHandler::eventName>("eventName");
  c.Field<&AnimationEventHandler::showHideTarget>("showHideTarget")
      .Field<&AnimationEventHandler::autoHide>("autoHide");
  c.Field<&AnimationEventHandler::hideSeconds>("hideSeconds");
  c.Callable<&AnimationEventHandler::HandleEvent>("HandleEvent");
}

void AnimationEventHandler::HandleEvent(const std::string& name) {
  if (name.empty()) {
    GetLog().Warning("Received HandleEvent with no eventName in '" + GetNode().GetName() + "'.");
  } else if (eventName.empty()) {
    GetLog().Warning("Received HandleEvent with eventName '" + name +
                     "' for AnimationEventHandler without eventName in '" + GetNode().GetName() + "'.");
  } else if (EqualsIgnoreCase(name, eventName) && showHideTarget) {
    // A hide left from an earlier event would cut this one short: with 0.5 seconds, an event at
    // 0.4 would be hidden after 0.1.
    StopAllRoutines();
    // Switching off first makes a target that is still showing start over.
    showHideTarget->SetActive(false);
    showHideTarget->SetActive(true);
    if (autoHide) StartRoutine(HideLater());
  }
}

Routine AnimationEventHandler::HideLater() {
  co_yield Seconds{hideSeconds};
  // The target may have been destroyed during the wait.
  if (showHideTarget) showHideTarget->SetActive(false);
}

}  // namespace Solvane
