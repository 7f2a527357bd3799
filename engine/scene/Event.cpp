/*
 * Keeps the shared list behind an event, in which handlers stay in the order they were added.
 */
#include "engine/scene/Event.h"

namespace GantryEngine {

EventBase::EventBase() : handlers(std::make_shared<std::vector<std::shared_ptr<Handler>>>()) {}

EventBase::~EventBase() = default;

Subscription EventBase::Subscribe(const std::shared_ptr<Handler>& handler) {
  handlers->push_back(handler);
  // The list is held weakly, so a subscription does not keep it alive. The flag is needed as well,
  // because a running Raise walks its own copy.
  return Subscription([handler, list = std::weak_ptr(handlers)] {
    handler->ended = true;
    if (const auto live = list.lock()) std::erase(*live, handler);
  });
}

void EventBase::Add(std::shared_ptr<Handler> handler, const Object* owner, std::any method) {
  std::erase_if(*handlers, [](const auto& other) { return other->owner.HasValue() && !other->owner; });
  handler->owner = owner;
  handler->method = std::move(method);
  handlers->push_back(std::move(handler));
}

}  // namespace GantryEngine
