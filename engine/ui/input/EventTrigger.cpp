/*
 * Keeps callbacks by event kind and runs the matching ones in the order they were added.
 */
#include "engine/ui/input/EventTrigger.h"

#include "engine/registry/Class.h"

namespace GantryEngine {

void EventTrigger::AddListener(PointerEventKind kind, Callback callback) {
  entries.push_back({kind, std::move(callback)});
}

bool EventTrigger::Handles(PointerEventKind kind) const {
  return std::ranges::any_of(entries, [kind](const Entry& entry) {
    // The drag kinds have to stay last in the enumeration: a lone EndDrag listener also makes this
    // a handler of Drag.
    return entry.kind == kind ||
           (kind == PointerEventKind::Drag && entry.kind >= PointerEventKind::InitializePotentialDrag);
  });
}

// A listener added meanwhile first hears the next event.
void EventTrigger::Call(PointerEventKind kind, PointerEvent& event) {
  const auto copy = entries;  // which a callback may add to
  for (const Entry& entry : copy)
    if (entry.kind == kind) entry.callback(event);
}

void EventTrigger::Describe(Class<EventTrigger>& c) {
  c.Name("GantryEngine.EventTrigger").Extends<Component>();
}

}  // namespace GantryEngine
