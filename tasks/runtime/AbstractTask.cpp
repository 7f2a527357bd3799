/*
 * Carries a task through its runs and lets others steer it through a TaskStatus. Cancel, Skip,
 * Fail and Success all lead to End, which calls the OnEnd hook, sets the final state and then
 * calls the handler given to Start. A status belongs to one run: SetupStatus replaces it for the
 * next, and the old one no longer reaches the task.
 */
#include "tasks/runtime/AbstractTask.h"

#include "engine/scene/Log.h"
#include "tasks/runtime/ScopedValue.h"

namespace Solvane {

TaskStatus::TaskStatus(AbstractTask& ofTask) : task(&ofTask) {
  // One counter serves the statuses of all tasks, so a task gets a new id with each run, starting
  // from 0.
  static int count = 0;
  id = count++;
}

void TaskStatus::Describe(Class<TaskStatus>& c) {
  c.Name("Solvane.Tasks.TaskStatus")
      .Property<&TaskStatus::GetId>("Id")
      .Property<&TaskStatus::GetScope>("Scope")
      .Property<&TaskStatus::GetState>("State")
      .Property<&TaskStatus::GetErrorMsg>("ErrorMsg")
      .Property<&TaskStatus::GetParameters>("Parameters")
      .Property<&TaskStatus::NotStarted>("NotStarted")
      .Property<&TaskStatus::Running>("Running")
      .Property<&TaskStatus::Paused>("Paused")
      .Property<&TaskStatus::Cancelled>("Cancelled")
      .Property<&TaskStatus::Skipped>("Skipped")
      .Property<&TaskStatus::Failed>("Failed")
      .Property<&TaskStatus::Succeeded>("Succeeded")
      .Property<&TaskStatus::Completed>("Completed");
}

// Comparing the task's present status with this one keeps a handle from an earlier run from
// cancelling or pausing a later run.
Ref<AbstractTask> TaskStatus::GetTask() const {
  return task && task->GetStatus().get() == this ? task : nullptr;
}

void TaskStatus::Cancel() const {
  if (const auto live = GetTask()) live->Cancel();
}
void TaskStatus::Skip() const {
  if (const auto live = GetTask()) live->Skip();
}
void TaskStatus::Pause() const {
  if (const auto live = GetTask()) live->Pause();
}
void TaskStatus::Resume() const {
  if (const auto live = GetTask()) live->Resume();
}

int TaskStatus::AddEndCallback(EndCallback callback) {
  // The counter goes up with each callback, so removing one does not free its number for another.
  endCallbacks.emplace_back(++lastCallback, std::move(callback));
  return lastCallback;
}

void TaskStatus::RemoveEndCallback(int number) {
  std::erase_if(endCallbacks, [number](const auto& entry) { return entry.first == number; });
}

// ---------------------------------------------------------------------------------------------------------------------

AbstractTask::AbstractTask() { SetupStatus(); }

void AbstractTask::SetupStatus() {
  status = std::make_shared<TaskStatus>(*this);
  resources.clear();
  tags.clear();
}

void AbstractTask::Start(TaskStatus::EndCallback endHandler) {
  onEnd = std::move(endHandler);
  // A task that was cancelled or skipped before its start keeps that final state; the handler is
  // stored all the same.
  if (status->NotStarted()) status->state = TaskState::Running;
}

void AbstractTask::Success() {
  // This rejects a paused or not yet started task too, not just one that has ended.
  if (!status->Running())
    throw InvalidOperationException("TaskStatus on " + EnumText(status->GetState()) +
                                    ": A running task cant be completed twice.");
  End(TaskState::Succeeded);
}

void AbstractTask::Fail(const std::string& message) {
  // The message is set before End so that the hook and the handler can already read it.
  status->errorMsg = message;
  End(TaskState::Failed);
}

void AbstractTask::End(TaskState state) {
  const auto held =
      weak_from_this().lock();  // so that no hook or callback frees the task, or has it used again
  // Holding this run's status keeps the flag and the final state on the right object, even if the
  // hook or handler gives the task a fresh status.
  const auto run = status;
  if (run->ending) return;  // re-entered from a hook or callback
  const ScopedValue ending(run->ending, true);
  GetLog().Guard(this, [&] { OnEnd(state); });
  run->state = state;
  // The handler is called through a copy, which stays intact if it stores another one in onEnd by
  // calling Start.
  if (const auto handler = onEnd) handler(*this);
}

void AbstractTask::Pause() {
  // Only a running task can pause, so a late call cannot overwrite a final state.
  if (status->Running()) status->state = TaskState::Paused;
}
void AbstractTask::Resume() {
  if (status->Paused()) status->state = TaskState::Running;
}

Routine Dummy::Update() { co_return; }

// GetTask is asked again each frame, since it turns null when the target is set up for another
// run, which ends the wait as well.
Routine WaitForTaskStart::Update() {
  while (targetTaskStatus->GetTask() && targetTaskStatus->NotStarted()) co_yield Frame{};
}

std::string WaitForTaskStart::ToString() const {
  const auto task = targetTaskStatus->GetTask();
  return "[WaitForTaskStart] targetTask: " + (task ? task->ToString() : "");
}

}  // namespace Solvane
