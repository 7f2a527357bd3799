/*
 * Turns task names from the scripts into runnable tasks. Create finds the definition, takes an
 * idle instance from the pool or adds a new one, and resets it with the caller's values; Execute
 * then hands it to the TaskManager. Init fills the same pool in advance.
 */
#include "tasks/runtime/TaskConfiguredManager.h"

#include <algorithm>

#include "tasks/script/TaskSettings.h"

namespace Solvane {

std::shared_ptr<TaskStatus> TaskConfiguredManager::Execute(std::string_view name,
                                                           const NamedValues& parameters, std::string scope,
                                                           TaskExecutionOption option,
                                                           TaskExecutionLoop loop) {
  return TaskManager::Instance()->Execute(Create(name, parameters), std::move(scope), option, loop);
}

std::shared_ptr<TaskContainer> TaskConfiguredManager::Create(std::string_view name,
                                                             const NamedValues& parameters) {
  const auto definition = TaskSettings::Instance().GetDefinition(name);
  // A use count of 1 means that only the pool holds the task. The TaskManager holds running and
  // pending ones, so overlapping runs of one name get separate instances.
  const auto idle = std::ranges::find_if(
      tasks, [&](const auto& task) { return task->GetDefinition() == definition && task.use_count() == 1; });
  const auto task =
      idle != tasks.end() ? *idle : tasks.emplace_back(std::make_shared<TaskContainer>(definition));
  task->Reset(parameters);
  return task;
}

void TaskConfiguredManager::Init() {
  for (const auto& [name, definition] : TaskSettings::Instance().GetDefinitions())
    for (int i = 0; i < definition->cacheInstances; ++i)
      tasks.push_back(std::make_shared<TaskContainer>(definition));
}

}  // namespace Solvane
