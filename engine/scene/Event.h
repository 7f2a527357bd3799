#pragma once

// A list of handlers that are called in the order in which they were added.
//
//   Event<UIManager&, const ShowScreenEventArgs&> onShowScreen;   // the sender comes first
//   manager.onShowScreen.Add(this, &Tutorial::OnShowScreen);      // silent once this component is gone
//   button->onClick.Add(this, [this] { Close(); });              // the same for a lambda
//   subscription = manager.onShowScreen.Subscribe([this](auto&&...) { … });   // ends with the subscription
//
// The list is copied before the first call: handlers may add and remove, themselves too, and destroy the
// event. What was removed meanwhile is still called in that round; an ended subscription is not. What a
// handler throws reaches whoever raised the event.

#include <any>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/Object.h"

namespace GantryEngine {

/// Unsubscribes its handler when it is destroyed. It may outlive the event.
class [[nodiscard]] Subscription {
public:
  Subscription() = default;
  explicit Subscription(std::function<void()> unsubscribe) : end(std::move(unsubscribe)) {}
  Subscription(Subscription&& other) noexcept : end(std::exchange(other.end, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    if (this != &other) {
      End();
      end = std::exchange(other.end, nullptr);
    }
    return *this;
  }
  ~Subscription() { End(); }

  void End() {
    if (const auto call = std::exchange(end, nullptr)) call();
  }

private:
  std::function<void()> end;
};

/// The part of an event that does not depend on its arguments, so that it is compiled once.
class EventBase {
public:
  EventBase(const EventBase&) = delete;
  EventBase& operator=(const EventBase&) = delete;

  /// Removes all handlers, subscriptions included.
  void Clear() { handlers->clear(); }

protected:
  struct Handler {
    Ref<const Object> owner;  // with the method, it identifies the handler
    std::any method;
    bool ended = false;
  };

  EventBase();
  ~EventBase();

  /// Adds a handler until the returned subscription ends.
  Subscription Subscribe(const std::shared_ptr<Handler>& handler);
  /// Adds a handler with an owner, and removes those whose owners have been destroyed.
  void Add(std::shared_ptr<Handler> handler, const Object* owner, std::any method = {});

  std::shared_ptr<std::vector<std::shared_ptr<Handler>>> handlers;
};

template <class... A>
class Event : public EventBase {
public:
  /// Calls a function until the returned subscription ends.
  Subscription Subscribe(std::function<void(A...)> handler) {
    return EventBase::Subscribe(MakeHandler(std::move(handler)));
  }

  /// Calls a method of a component, node or resource as long as that lives.
  template <class T, class C>
  void Add(T* target, void (C::*method)(A...)) {
    const auto call = [object = Ref<T>(target), method](A... arguments) {
      if (T* live = object.Get()) (live->*method)(static_cast<A>(arguments)...);
    };
    EventBase::Add(MakeHandler(call), target, method);
  }

  /// Calls a function as long as its owner, a component, node or resource, lives.
  void Add(const Object* owner, std::function<void(A...)> handler) {
    auto call = [life = Ref<const Object>(owner), handler = std::move(handler)](A... arguments) {
      if (life) handler(static_cast<A>(arguments)...);
    };
    EventBase::Add(MakeHandler(std::move(call)), owner);
  }

  /// Removes the handler that was added last with this object and method.
  template <class T, class C>
  void Remove(T* target, void (C::*method)(A...)) {
    for (auto handler = handlers->end(); handler != handlers->begin();) {
      const auto* own = std::any_cast<void (C::*)(A...)>(&(*--handler)->method);
      if (own == nullptr || *own != method || (*handler)->owner != Ref<const Object>(target)) continue;
      handlers->erase(handler);
      return;
    }
  }

  void Raise(A... arguments) const {
    const auto copy = *handlers;
    for (const auto& handler : copy)
      if (!handler->ended) static_cast<const Callable&>(*handler).call(arguments...);
  }

private:
  struct Callable : Handler {
    std::function<void(A...)> call;
  };

  static std::shared_ptr<Handler> MakeHandler(std::function<void(A...)> call) {
    const auto handler = std::make_shared<Callable>();
    handler->call = std::move(call);
    return handler;
  }
};

}  // namespace GantryEngine
