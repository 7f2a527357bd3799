/*
 * Passes pointer events from this node to a target component elsewhere. OnCreate makes sure that
 * the node has a click listener, then connects four of its events to the matching handler
 * interfaces of the target.
 */
#include "ui/common/widgets/ButtonHitarea.h"

#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "ui/framework/interactables/ClickEventListener.h"

namespace Game {

namespace {

// Connects nothing when the target does not implement Handler, so a target may support just some
// of the four interfaces. Handler is deduced from the method pointer.
template <class Handler>
void ForwardPointerEvent(Event<PointerEvent&>& event, const Ref<Component>& target,
                         void (Handler::*method)(PointerEvent&)) {
  if (const Ref<Handler> handler = target.As<Handler>())
    event.Add(target.Get(), [handler, method](PointerEvent& pointer) { (*handler.*method)(pointer); });
}

}  // namespace

void ButtonHitarea::Describe(Class<ButtonHitarea>& c) {
  c.Name("Game.UI.ButtonHitarea").Extends<Component>().Field<&ButtonHitarea::target>("target");
}

void ButtonHitarea::OnCreate() {
  if (!target) return GetLog().Error("No target defined for ButtonHitarea.");
  GetNode().SetName("ButtonHitarea(" + target->GetNode().GetName() + ")");
  // A listener already on the node is reused, so its other subscribers keep working.
  auto listener = GetNode().GetComponent<ClickEventListener>();
  if (!listener) listener = GetNode().AddComponent<ClickEventListener>();
  ForwardPointerEvent(listener->onPointerClick, target, &PointerClickHandler::OnPointerClick);
  ForwardPointerEvent(listener->onPointerDown, target, &PointerDownHandler::OnPointerDown);
  ForwardPointerEvent(listener->onPointerUp, target, &PointerUpHandler::OnPointerUp);
  ForwardPointerEvent(listener->onPointerExit, target, &PointerExitHandler::OnPointerExit);
}

}  // namespace Game
