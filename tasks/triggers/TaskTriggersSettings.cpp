/*
 * Hands out the stored triggers as a list or by name, and merges in more.
 */
#include "tasks/triggers/TaskTriggersSettings.h"

#include "tasks/script/MergeDefinitions.h"

namespace Solvane {

std::string TaskTriggerDefinition::ToString() const {
  return "Trigger: " + name + " - Task: " + taskName + " - OnlyOnce: " + (onlyOnce ? "True" : "False");
}

TaskTriggerDefinitions TaskTriggersSettings::GetTaskTriggersDefinitions() const {
  TaskTriggerDefinitions all;
  // The list is the caller's own to sort or filter, but its pointers share the stored definitions.
  for (const auto& [name, trigger] : definitions) all.push_back(trigger);
  return all;
}

std::shared_ptr<const TaskTriggerDefinition> TaskTriggersSettings::GetTaskTriggerDefinition(
    std::string_view name) const {
  // Find points at the stored shared pointer, or is null for an unknown name, hence the second
  // dereference.
  const auto* trigger = definitions.Find(name);
  return trigger != nullptr ? *trigger : nullptr;
}

void TaskTriggersSettings::Merge(const Definitions& more) { MergeDefinitions(definitions, more); }

}  // namespace Solvane
