// Steps that wait, and steps that steer tasks.

#include "engine/scene/Time.h"
#include "tasks/runtime/IncludeSubTask.h"
#include "tasks/runtime/IteratorSubTask.h"
#include "tasks/runtime/TaskContainer.h"
#include "tasks/runtime/TaskManager.h"
#include "tasks/subtasks/FlagTrigger.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

Routine Wait(SubTask& step) {
  const auto duration = step.GetParameterValue<float>("duration");
  // The clock stays in double until the subtraction, as a large time in float would lose the short
  // differences between frames. A duration of 0 still waits a frame, since 0 >= 0 holds; a
  // negative one ends at once.
  const double start = GetTime().GetTime();
  while (duration >= static_cast<float>(GetTime().GetTime() - start)) co_yield Frame{};
}

Routine WaitFrames(SubTask& step) {
  // Pauses once per count: 3 yields three times, and 0 or less ends without a pause.
  for (int left = step.GetParameterValue<int>("frames"); left > 0; --left) co_yield Frame{};
}

Routine WaitForTrigger(SubTask& step) {
  // Holding the shared pointer keeps the trigger alive during the wait; without a trigger the step
  // ends at once.
  const auto trigger = step.TryGetParameterValue<std::shared_ptr<FlagTrigger>>("flagTrigger");
  while (trigger != nullptr && !trigger->flag) co_yield Frame{};
}

Routine CancelTask(SubTask& step) {
  const auto task = step.TryGetParameterValue<Value>("task");
  if (!task.HasValue()) co_return;
  // The parameter may hold the status of a task or the task itself, so both types are tried.
  if (const auto* status = task.As<TaskStatus>()) status->Cancel();
  if (auto* running = task.As<AbstractTask>()) running->Cancel();
  co_yield Frame{};
}

/// The children of iterators don't know their task, so the manager is asked.
void SetTaskCancelHook(SubTask& step) {
  const auto action = step.GetParameterValue<std::function<void()>>("action");
  // The cast gives null for a running task of another type, as for no task at all, and the action
  // is then dropped.
  auto* task = dynamic_cast<TaskContainer*>(TaskManager::Instance()->GetRunningTask());
  if (task != nullptr) task->SetCancelHook(action);
}

// Gives the steps that are classes of their own one factory signature, so that they fit the same
// table as the functions.
template <class T>
std::unique_ptr<SubTask> Make(const StepRow& row, std::vector<SubTaskArgument> arguments) {
  return std::make_unique<T>(row, std::move(arguments));
}

constexpr StepRow WAIT_STEPS[] = {
    {"WaitSubTask", "duration!", Wait},
    {"WaitFramesSubTask", "frames!", WaitFrames},
    {"WaitForTriggerSubTask", "flagTrigger", WaitForTrigger},
    {"CancelTaskSubTask", "task", CancelTask},
    {"SetTaskCancelHookSubTask", "action!", SetTaskCancelHook},
    {"IncludeSubTask", "taskName! saveResult taskStatus *", Make<IncludeSubTask>},
    {"ConsecutiveIteratorSubTask", "subTaskName! iterators! parameters!", Make<ConsecutiveIteratorSubTask>},
    {"ConcurrentIteratorSubTask", "subTaskName! iterators! parameters!", Make<ConcurrentIteratorSubTask>},
};

}  // namespace

void AddWaitSteps() { AddSteps("Solvane.Tasks.Subtasks.Misc", WAIT_STEPS); }

}  // namespace Solvane
