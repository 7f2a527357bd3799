#pragma once

// What several tables of the game's steps need.

#include "menus/main/MainScreen.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "ui/framework/UIManager.h"

namespace Game {

/// Listens to an event until it is destroyed. As a local of a step's routine it ends with the step, also when
/// the task is cancelled.
class EventWait {
public:
  /// Waits for the event to be raised with arguments that `matches` accepts.
  template <class... A, class F>
  EventWait(Event<A...>& event, F matches)
      : subscription(event.Subscribe([this, matches](A... arguments) { over |= matches(arguments...); })) {}
  /// Waits for the event to be raised at all.
  template <class... A>
  explicit EventWait(Event<A...>& event) : EventWait(event, [](auto&...) { return true; }) {}
  EventWait(const EventWait&) = delete;
  EventWait& operator=(const EventWait&) = delete;

  /// Whether the event has come.
  bool Over() const { return over; }

private:
  bool over = false;
  Subscription subscription;
};

/// Whether a name is the wanted one; an empty wish accepts all.
inline bool MatchesOrAny(const std::string& wanted, const std::string& name) {
  return wanted.empty() || wanted == name;
}

/// An optional argument that names a member of an enumeration. Any other text fails the step.
template <NamedEnum T>
Optional<T> TryGetEnumParameter(const SubTask& step, std::string_view name) {
  const auto value = step.TryGetParameterValue<Value>(name);
  return value.HasValue() ? Just(TaskUtils::GetEnum<T>(value)) : Nothing<T>();
}

/// A tab of the active main screen, or none.
template <class T>
Ref<T> FindMainScreenTab() {
  const Ref<MainScreen> screen = FindActiveScreen<MainScreen>();
  return screen ? screen->GetMainScreenTab<T>().ValueOrDefault() : nullptr;
}

/// The controls of a step's "screen" or else its "popup"; without either, those of all screens and then of
/// all popups.
std::vector<UIInteractablesContainer*> GetInteractablesInScope(const SubTask& step);

}  // namespace Game
