/*
 * Holds the task definitions by name and fills them from a script. Constructing a
 * TaskSettingsParser empties the settings; Parse then collects the tasks in a local map, resolves
 * their overrides there and merges the result into the singleton. As the merge comes last, an
 * exception in reading or overriding leaves no partial set behind.
 */
#include "tasks/script/TaskSettings.h"

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Log.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/MergeDefinitions.h"
#include "tasks/script/TaskReader.h"

namespace Solvane {

std::shared_ptr<const TaskDefinition> TaskSettings::GetDefinition(std::string_view name) const {
  if (const auto* definition = definitions.Find(name)) return *definition;
  throw ArgumentException("No TaskDefinition with the name [" + std::string(name) + "]");
}

void TaskSettings::Merge(const Definitions& more) { MergeDefinitions(definitions, more); }

void TaskSettings::Clear() {
  definitions = {};
  TaskConfiguredManager::Instance().ClearCache();
}

namespace {

using Tasks = OrderedMap<std::shared_ptr<TaskDefinition>>;

/// Copies into a task what it inherits from the current state of the task it overrides.
void Override(TaskDefinition& task, const Tasks& tasks) {
  // Looks only among the tasks of this parse.
  const auto* base = tasks.Find(task.overriddenTask);
  if (base == nullptr) throw Exception("Overridden task '" + task.overriddenTask + "' does not exist.");
  if (task.group != nullptr)
    throw Exception("Derived task '" + task.name + "' mustn't have defined a main subtask.");
  // A parameter that the task declares itself keeps its own default and required flag; only
  // missing ones are added.
  for (const auto& [name, parameter] : (*base)->parameters)
    if (task.parameters.Find(name) == nullptr) task.parameters[name] = parameter;
  task.group = (*base)->group;
  task.resource = (*base)->resource;
}

}  // namespace

TaskSettingsParser::TaskSettingsParser(std::string resource) : path(std::move(resource)) {
  TaskSettings::Instance().Clear();
}

Routine TaskSettingsParser::Parse() {
  const Ref<TextResource> text = GetResources().Load<TextResource>(path);
  if (!text) throw Exception("Resource " + path + " not found");
  loaded = true;

  Tasks tasks;
  TaskReader reader(text->GetText(), path);
  for (const auto& task : reader.Parse()) {
    // The first task of a name wins; later ones are logged and dropped.
    if (tasks.Find(task->name) == nullptr)
      tasks[task->name] = task;
    else
      GetLog().Error("Duplicate TaskName [" + task->name + "]");
  }
  // Goes in script order: if B overrides A and a later C overrides B, C gets A's group, because B
  // has received it by then.
  for (const auto& [name, task] : tasks)
    if (!task->overriddenTask.empty()) Override(*task, tasks);

  TaskSettings::Definitions definitions;
  // Merge takes pointers to const definitions, hence the second map. The tasks are shared, not
  // copied.
  for (const auto& [name, task] : tasks) definitions[name] = task;
  TaskSettings::Instance().Merge(definitions);
  co_yield Frame{};
}

}  // namespace Solvane
