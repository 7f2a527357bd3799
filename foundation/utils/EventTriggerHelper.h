/*
 * Registers pointer callbacks on scene nodes. The overload for nodes uses the EventTrigger that is
 * there and adds one only when it is missing, so repeated calls share it; the overload for
 * components forwards to the component's node.
 */
#pragma once

#include "engine/scene/SceneNode.h"
#include "engine/ui/input/EventTrigger.h"
#include "foundation/Engine.h"

namespace Solvane::EventTriggerHelper {

inline void AddEventTriggerListener(SceneNode& target, PointerEventKind eventID,
                                    EventTrigger::Callback callback) {
  auto trigger = target.GetComponent<EventTrigger>();
  if (!trigger) trigger = target.AddComponent<EventTrigger>();
  trigger->AddListener(eventID, std::move(callback));
}
inline void AddEventTriggerListener(const Component& target, PointerEventKind eventID,
                                    EventTrigger::Callback callback) {
  AddEventTriggerListener(target.GetNode(), eventID, std::move(callback));
}

}  // namespace Solvane::EventTriggerHelper
