#pragma once

#include "engine/registry/OrderedMap.h"
#include "tasks/locks/Lock.h"

namespace Solvane {

/// A rule that starts a scripted task when its lock is open.
struct TaskTriggerDefinition {
  std::string ToString() const;

  std::string name;  // also the key of its run count
  std::string taskName;
  int priority = 0;       // the highest one starts
  bool ignorable = true;  // false makes it an instant message, which no trigger check starts
  bool onlyOnce = true;
  std::shared_ptr<const Lock> lock;  // none is always open
};
using TaskTriggerDefinitions = std::vector<std::shared_ptr<const TaskTriggerDefinition>>;

/// All triggers, by name and in the order of their file.
class TaskTriggersSettings final : public Singleton<TaskTriggersSettings> {
public:
  using Definitions = GantryEngine::OrderedMap<std::shared_ptr<const TaskTriggerDefinition>>;

  /// All triggers in their stored order.
  TaskTriggerDefinitions GetTaskTriggersDefinitions() const;
  /// The trigger with this name, or null.
  std::shared_ptr<const TaskTriggerDefinition> GetTaskTriggerDefinition(std::string_view name) const;
  const Definitions& GetDefinitions() const { return definitions; }
  void SetDefinitions(Definitions value) { definitions = std::move(value); }
  /// Adds triggers. A name that exists raises an ArgumentException; those before it stay.
  void Merge(const Definitions& more);

private:
  Definitions definitions;
};

}  // namespace Solvane
