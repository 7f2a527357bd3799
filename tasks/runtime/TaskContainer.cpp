/*
 * Builds the tree of steps that a script definition describes and runs it as a single task. The
 * constructor validates and builds once; Reset must then be called before each run to set up the
 * status, the parameters and the required resource, so the same tree can run repeatedly. Pausing,
 * resuming and unsuccessful ends are passed down to the root group.
 */
#include "tasks/runtime/TaskContainer.h"

#include <set>

#include "engine/registry/Format.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "tasks/runtime/SubTaskGroup.h"

namespace Solvane {

namespace {

// Resolve dereferences the referenced parameter without a test, so an undeclared reference has to
// be refused here. Duplicate names are refused because a lookup would only ever find the first.
void Check(const std::vector<SubTaskArgument>& arguments, const TaskDefinition& task) {
  std::set<std::string> names;
  for (const SubTaskArgument& argument : arguments) {
    if (!argument.reference.empty() && task.parameters.Find(argument.reference) == nullptr)
      throw ArgumentException("Cant find parameter ref: [" + argument.reference + "] on parameters list.");
    if (!names.insert(argument.name).second)
      throw ArgumentException("Attempts to insert 2 parameters with the same Name: [" + argument.name + "]");
  }
}

std::unique_ptr<ISubTask> Build(const SubTaskDefinition& definition, const TaskDefinition& task) {
  if (definition.step == nullptr)
    throw ArgumentException("The task '" + task.name +
                            "' has a subtask that there isn't: " + definition.subTaskName);
  Check(definition.arguments, task);
  // The step gets its own copy of the arguments, so writing to a literal doesn't change the shared
  // definition.
  return SubTask::Make(*definition.step, definition.arguments);
}

std::unique_ptr<ISubTask> Build(const SubTaskGroupDefinition& definition, const TaskDefinition& task) {
  std::unique_ptr<SubTaskGroup> group;
  switch (definition.kind) {
    case SubTaskGroupDefinition::Kind::Consecutive:
      group = std::make_unique<ConsecutiveSubTaskGroup>(definition);
      break;
    case SubTaskGroupDefinition::Kind::Concurrent:
      group = std::make_unique<ConcurrentSubTaskGroup>(definition);
      break;
    case SubTaskGroupDefinition::Kind::Unknown:
      throw ArgumentException("A group of the task '" + task.name +
                              "' is neither consecutive nor concurrent");
  }
  // The visit picks the Build overload by the child's type, so nested groups recurse.
  for (const auto& child : definition.children)
    group->AddSubTask(std::visit([&](const auto& part) { return Build(part, task); }, child));
  return group;
}

std::string Resolve(const TaskResourceDefinition& definition, const NamedValues& parameters) {
  std::vector<Value> members;
  for (const auto& [member, value, reference] : definition.parameters)
    members.push_back(
        ReflectionHelper::GetProperty(reference.empty() ? value : *parameters.Find(reference), member));
  return Format(definition.resource, members);
}

}  // namespace

TaskContainer::TaskContainer(std::shared_ptr<const TaskDefinition> taskDefinition)
    : definition(std::move(taskDefinition)) {
  if (definition->group == nullptr)
    throw ArgumentException("The task '" + definition->name + "' has nothing to do");
  id = definition->name;
  Check(definition->resource.parameters, *definition);
  task = Build(*definition->group, *definition);
  // Comes after the whole tree is built, because a group passes the owner only to the children it
  // has at that moment.
  task->SetOwner(this);
}

void TaskContainer::Reset(const NamedValues& clientValues) {
  // The parameters belong to the status, so it is set up before they are filled.
  SetupStatus();
  cancelHook = nullptr;
  NamedValues& parameters = GetStatus()->GetParameters();
  for (const auto& [name, parameter] : definition->parameters) {
    const Value* given = clientValues.Find(name);
    // Only presence counts: an empty value from the caller still replaces the default.
    parameters[name] = given != nullptr ? *given : parameter.value;
  }
  // Has to follow the loop, since the resource name may be made from parameter values.
  if (!definition->resource.resource.empty()) Require(Resolve(definition->resource, parameters));
}

void TaskContainer::Pause() {
  AbstractTask::Pause();
  task->Pause();
}

void TaskContainer::Resume() {
  AbstractTask::Resume();
  task->Resume();
}

// A successful end needs nothing here. The hook is taken out before it is called, so a further end
// during the call can't run it twice.
void TaskContainer::OnEnd(TaskState state) {
  if (state == TaskState::Skipped) task->Skip();
  if (state != TaskState::Cancelled && state != TaskState::Failed) return;
  task->Cancel();
  if (const auto hook = std::exchange(cancelHook, nullptr)) hook();
}

std::string TaskContainer::ToString() const {
  return "TaskContainer ---> Name [" + definition->name +
         "], Parameters: [[TaskParameterList: " + Value(&GetStatus()->GetParameters()).ToString() + "]]";
}

}  // namespace Solvane
