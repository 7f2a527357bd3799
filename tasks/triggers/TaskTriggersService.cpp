/*
 * Filters the stored triggers by kind, earlier failure, run count and lock, and tells listeners
 * when some pass. CheckTriggers only finds out whether there is one, and a listener then asks
 * GetAvailableTaskTriggers for the sorted list; TryExecuteNotIgnorableMessages sends its list
 * along with the event.
 */
#include "tasks/triggers/TaskTriggersService.h"

#include <algorithm>

#include "engine/preferences/Preferences.h"
#include "tasks/locks/LockService.h"

namespace Solvane {

void TaskTriggersService::Init() {
  checkingAfterRuns = onTaskTriggerIdRunsChanged.Subscribe(
      [](TaskTriggersService& service, const auto& eventArgs) { service.CheckTriggers(eventArgs); });
}

void TaskTriggersService::CheckTriggers(const Value& eventArgs) {
  if (ignoreEvents || paused) return;
  if (std::ranges::any_of(TaskTriggersSettings::Instance().GetDefinitions(),
                          [&](const auto& entry) { return IsAvailable(*entry.second, eventArgs, true); }))
    taskTriggerAvailable.Raise(*this, EventArgs(new TaskTiggersServiceEventArgs{eventArgs, {}}));
}

void TaskTriggersService::TryExecuteNotIgnorableMessages(const Value& eventArgs) {
  // Neither ignoreEvents nor paused is consulted, so instant messages go out even while a
  // trigger's task runs.
  const TaskTriggerDefinitions messages = GetAvailableTaskTrigger(eventArgs, false);
  if (!messages.empty())
    instantMessageAvailable.Raise(*this, EventArgs(new TaskTiggersServiceEventArgs{eventArgs, messages}));
}

TaskTriggerDefinitions TaskTriggersService::GetAvailableTaskTrigger(const Value& eventArgs,
                                                                    bool ignorables) const {
  TaskTriggerDefinitions triggers = TaskTriggersSettings::Instance().GetTaskTriggersDefinitions();
  std::erase_if(triggers, [&](const auto& trigger) { return !IsAvailable(*trigger, eventArgs, ignorables); });
  // Ties keep their stored order: priorities 1, 5, 5 become the two fives as stored, then the 1.
  std::ranges::stable_sort(triggers, std::greater(), &TaskTriggerDefinition::priority);
  return triggers;
}

bool TaskTriggersService::IsAvailable(const TaskTriggerDefinition& trigger, const Value& eventArgs,
                                      bool ignorables) const {
  // The lock is asked last, so a trigger ruled out by its kind, a failure or an earlier run never
  // reaches its conditions.
  if (trigger.ignorable != ignorables || failed.contains(trigger.name)) return false;
  if (trigger.onlyOnce && !IsFirstRun(trigger.name)) return false;
  BasicOperationContext context;
  if (eventArgs.HasValue()) context.Put("event", eventArgs);
  return LockService::Instance().CheckLock(trigger.lock.get(), &context);
}

int TaskTriggersService::GetTaskTriggersTimesCompleted(const std::string& name) const {
  return GetPreferences().GetInt(PLAYER_PREFS_PREFIX + name);
}

void TaskTriggersService::MarkTaskTriggerAsCompleted(const std::string& name) {
  GetPreferences().SetInt(PLAYER_PREFS_PREFIX + name, GetTaskTriggersTimesCompleted(name) + 1);
  GetPreferences().Save();
  // The new count is stored by now, so checks that this event sets off see it and pass over a
  // trigger with onlyOnce.
  onTaskTriggerIdRunsChanged.Raise(*this, {});
}

void TaskTriggersService::ResetTriggers(const TaskTriggerDefinitions& triggers) {
  // Raises no event, so triggers that this makes available again wait for the next check.
  for (const auto& trigger : triggers) GetPreferences().Delete(PLAYER_PREFS_PREFIX + trigger->name);
}

}  // namespace Solvane
