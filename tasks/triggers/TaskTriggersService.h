#pragma once

// Answers which triggers are available, and keeps their run counts in the preferences. The game reports that
// something has changed with CheckTriggers; TaskTriggersManager listens and starts the tasks. An event's
// arguments travel as a Value, which may be none. What a lock throws reaches whoever asked.

#include <set>

#include "engine/registry/Class.h"
#include "engine/scene/Event.h"
#include "foundation/Engine.h"
#include "tasks/triggers/TaskTriggersSettings.h"

namespace Solvane {

/// A base for the arguments of game events that have a name, and perhaps a target.
class BasicEventArgs {
public:
  static constexpr const char* DefaultKey = "default";

  virtual ~BasicEventArgs() = default;
  virtual std::string GetName() const = 0;
  /// What the event is about; none by default.
  virtual Value GetTargetId() const { return {}; }
};

struct TaskTiggersServiceEventArgs {
  Value originalArgs;                      // of the event that caused the check
  TaskTriggerDefinitions instantMessages;  // empty for taskTriggerAvailable
};

struct TaskTriggerIdRunsChangedEventArgs {
  static void Describe(Class<TaskTriggerIdRunsChangedEventArgs>& c) {
    c.Name("Solvane.TaskTriggers.Events.TaskTriggerIdRunsChangedEventArgs");
  }
};

class TaskTriggersService final : public Singleton<TaskTriggersService> {
public:
  using EventArgs = std::shared_ptr<const TaskTiggersServiceEventArgs>;

  /// The prefix that turns a trigger's name into the preference key of its run count.
  static constexpr const char* PLAYER_PREFS_PREFIX = "taskTrigger-";

  /// Raised when a check finds an available trigger.
  Event<TaskTriggersService&, const EventArgs&> taskTriggerAvailable;
  /// Raised by TryExecuteNotIgnorableMessages.
  Event<TaskTriggersService&, const EventArgs&> instantMessageAvailable;
  /// Raised when a run has been counted.
  Event<TaskTriggersService&, const TaskTriggerIdRunsChangedEventArgs&> onTaskTriggerIdRunsChanged;

  /// From now on, every counted run checks the triggers.
  void Init();
  /// Raises taskTriggerAvailable if an ignorable trigger is available, unless paused or ignoring events.
  void CheckTriggers(const Value& eventArgs = {});
  void CheckPendingTaskTriggers(const Value& eventArgs) { CheckTriggers(eventArgs); }
  /// Raises instantMessageAvailable with the available triggers that are not ignorable, if there are any.
  void TryExecuteNotIgnorableMessages(const Value& eventArgs);
  /// The available ignorable triggers, highest priority first, and else in the order of their file.
  TaskTriggerDefinitions GetAvailableTaskTriggers(const Value& eventArgs) const {
    return GetAvailableTaskTrigger(eventArgs, true);
  }

  /// How often a trigger has run on this device.
  int GetTaskTriggersTimesCompleted(const std::string& name) const;
  bool IsFirstRun(const std::string& name) const { return GetTaskTriggersTimesCompleted(name) == 0; }
  /// Counts a run and saves the preferences.
  void MarkTaskTriggerAsCompleted(const std::string& name);
  /// Deletes the run counts of triggers, without saving the preferences.
  void ResetTriggers(const TaskTriggerDefinitions& triggers);

  /// Makes a trigger unavailable until ForgetFailures, since its task would only fail again.
  void MarkTaskTriggerAsFailed(const std::string& name) { failed.insert(name); }
  /// Offers the triggers again whose tasks have failed. Every loading does so.
  void ForgetFailures() { failed.clear(); }

  /// Whether checks are dropped because a trigger's task runs.
  bool IgnoreEvents() const { return ignoreEvents; }
  void SetIgnoreEvents(bool value) { ignoreEvents = value; }
  /// Whether checks are dropped until Resume.
  bool IsPaused() const { return paused; }
  void Pause() { paused = true; }
  void Resume() { paused = false; }

private:
  TaskTriggerDefinitions GetAvailableTaskTrigger(const Value& eventArgs, bool ignorables) const;
  bool IsAvailable(const TaskTriggerDefinition& trigger, const Value& eventArgs, bool ignorables) const;

  bool ignoreEvents = false;
  bool paused = false;
  std::set<std::string> failed;
  Subscription checkingAfterRuns;
};

}  // namespace Solvane
