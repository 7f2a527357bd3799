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

template <class... A>
class Event {
public:
  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  /// Calls a function until the returned subscription ends.
  Subscription Subscribe(std::function<void(A...)> handler) {
    const auto entry = std::make_shared<Entry>(Entry{std::move(handler), {}, {}});
    handlers->push_back(entry);
    return Subscription([entry, list = std::weak_ptr(handlers)] {
      entry->ended = true;
      if (const auto live = list.lock()) std::erase(*live, entry);
    });
  }

  /// Calls a method of a component, node or resource as long as that lives.
  template <class T, class C>
  void Add(T* target, void (C::*method)(A...)) {
    DropOrphans();
    const auto call = [object = Ref<T>(target), method](A... arguments) {
      if (T* live = object.Get()) (live->*method)(static_cast<A>(arguments)...);
    };
    handlers->push_back(std::make_shared<Entry>(Entry{call, target, method}));
  }

  /// Calls a function as long as its owner, a component, node or resource, lives.
  void Add(const Object* owner, std::function<void(A...)> handler) {
    DropOrphans();
    auto call = [life = Ref<const Object>(owner), handler = std::move(handler)](A... arguments) {
      if (life) handler(static_cast<A>(arguments)...);
    };
    handlers->push_back(std::make_shared<Entry>(Entry{std::move(call), owner, {}}));
  }

  /// Removes all handlers, subscriptions included.
  void Clear() { handlers->clear(); }

  /// Removes the handler that was added last with this object and method.
  template <class T, class C>
  void Remove(T* target, void (C::*method)(A...)) {
    for (auto entry = handlers->end(); entry != handlers->begin();) {
      const auto* own = std::any_cast<void (C::*)(A...)>(&(*--entry)->method);
      if (own == nullptr || *own != method || (*entry)->target != Ref<const Object>(target)) continue;
      handlers->erase(entry);
      return;
    }
  }

  void Raise(A... arguments) const {
    const auto copy = *handlers;
    for (const auto& entry : copy)
      if (!entry->ended) entry->call(arguments...);
  }

private:
  struct Entry {
    std::function<void(A...)> call;
    Ref<const Object> target;  // the owner; with the method, it identifies the handler
    std::any method;
    bool ended = false;
  };

  /// Removes the handlers whose owners have been destroyed.
  void DropOrphans() {
    std::erase_if(*handlers, [](const auto& entry) { return entry->target.HasValue() && !entry->target; });
  }

  std::shared_ptr<std::vector<std::shared_ptr<Entry>>> handlers =
      std::make_shared<std::vector<std::shared_ptr<Entry>>>();
};

}  // namespace GantryEngine
