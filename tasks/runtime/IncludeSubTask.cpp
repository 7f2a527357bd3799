/*
 * Starts another configured task from within a step and follows it to its end. Execute checks the
 * arguments and starts the task in the owner's scope; Update waits, turns a failure into an
 * exception and may copy the results back. Meanwhile taskStatus lets Tell forward pause, resume,
 * cancel and skip to the included task.
 */
#include "tasks/runtime/IncludeSubTask.h"

#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskSettings.h"

namespace Solvane {

std::shared_ptr<TaskStatus> IncludeSubTask::Execute() {
  const std::string name = GetParameterValue<std::string>("taskName");
  NamedValues values;
  for (const SubTaskArgument& argument : GetArguments())
    values[argument.name] = TryGetParameterValue<Value>(argument.name);

  for (const auto& [parameter, definition] : TaskSettings::Instance().GetDefinition(name)->parameters) {
    const Value* given = values.Find(parameter);
    // An argument that is present but has no value counts as missing too; the message then adds
    // "value ".
    if (definition.required && (given == nullptr || !given->HasValue()))
      throw ArgumentException("The required param with name:[" + parameter + "] was not provieded " +
                              (given == nullptr ? "" : "value ") + "by the client: [" + name + "] ");
  }
  const std::string scope = GetOwner() == nullptr ? "" : GetOwner()->GetStatus()->GetScope();
  return TaskConfiguredManager::Instance().Execute(name, values, scope);
}

Routine IncludeSubTask::Update() {
  taskStatus = nullptr;
  // Fetched before Execute, because the included task may already end the including one while
  // Execute runs.
  const auto including = GetRunningStatus();
  const auto status = Execute();
  // The included task's first step may have ended the including task before that end could be forwarded.
  if (including->Completed()) {
    // During Execute taskStatus was still null, so Tell could forward nothing and the end is
    // passed on here. A skip stays a skip; any other end becomes a cancel.
    if (!status->Completed()) including->Skipped() ? status->Skip() : status->Cancel();
    co_return;
  }
  taskStatus = status;
  TrySetParameterValue("taskStatus", status);
  while (status->Running()) co_yield Frame{};
  taskStatus = nullptr;
  // Only a failure is raised. After a cancelled or skipped task this step carries on normally.
  if (status->Failed()) throw Exception(status->GetErrorMsg());
  if (!TryGetParameterValue("saveResult", false)) co_return;
  for (const auto& [name, value] : status->GetParameters()) TrySetParameterValue(name, value);
}

void IncludeSubTask::Tell(void (TaskStatus::*what)() const) {
  // The copy keeps the status alive if the call leads to taskStatus being cleared.
  const auto status = taskStatus;
  if (status != nullptr && !status->Completed()) (status.get()->*what)();
}

void IncludeSubTask::Pause() { Tell(&TaskStatus::Pause); }
void IncludeSubTask::Resume() { Tell(&TaskStatus::Resume); }
void IncludeSubTask::Cancel() { Tell(&TaskStatus::Cancel); }
void IncludeSubTask::Skip() { Tell(&TaskStatus::Skip); }

}  // namespace Solvane
