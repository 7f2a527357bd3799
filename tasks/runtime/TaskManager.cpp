/*
 * Starts tasks, advances them frame by frame and keeps tasks that need the same resource from
 * running together. Execute starts a task, or queues it while one of its resources is locked.
 * StartTask takes the locks, runs the first step and lists an unfinished run for UpdateTasks. An
 * end comes back through ProcessEndTask, which frees the resources, starts waiting tasks and then
 * calls the end callbacks. Steps and callbacks can re-enter the manager, so its loops use indexes,
 * copies or fresh searches.
 */
#include "tasks/runtime/TaskManager.h"

#include <algorithm>

#include "engine/scene/Host.h"
#include "tasks/runtime/ScopedValue.h"
#include "tasks/runtime/StateCheck.h"

namespace Solvane {

namespace {

constexpr int MAX_DEPTH = 32;

}  // namespace

void TaskManager::OnStart() {
  const auto update = [this] {
    if (!ActiveAndEnabled()) return;
    UpdateTasks(updatingTasks);
    StartPending(pending.size());  // when many ended at once, some may be left
  };
  GetHost().AddToFrame(FrameStep::Tweens, Bound(this, update));
}

std::shared_ptr<TaskStatus> TaskManager::Execute(std::shared_ptr<AbstractTask> task, std::string scope,
                                                 TaskExecutionOption option, TaskExecutionLoop loop) {
  const auto status = task->GetStatus();
  // A starter that has already completed doesn't count, so one task following another doesn't add
  // depth.
  if (runningTask != nullptr && !runningTask->GetStatus()->Completed())
    status->depth = runningTask->GetStatus()->depth + 1;
  if (HasResources(*task))
    StartTask(task, option, loop);
  else
    pending.push_back(task);
  status->scope = std::move(scope);
  return status;
}

std::shared_ptr<TaskStatus> TaskManager::Execute(std::shared_ptr<AbstractTask> task,
                                                 TaskStatus::EndCallback endCallback, std::string scope,
                                                 TaskExecutionOption option, TaskExecutionLoop loop) {
  // Added before the start, because the first step runs inside Execute and may end the task.
  task->GetStatus()->AddEndCallback(std::move(endCallback));
  return Execute(std::move(task), std::move(scope), option, loop);
}

void TaskManager::StartTask(const std::shared_ptr<AbstractTask>& task, TaskExecutionOption option,
                            TaskExecutionLoop loop) {
  // The first test limits steps nested in one call, the second chains that grow over several
  // frames. A task at depth 31 gives the one it starts depth 32, which is refused.
  if (depth == MAX_DEPTH || task->GetStatus()->depth >= MAX_DEPTH)
    throw InvalidOperationException("Tasks start each other without end: " + task->ToString());
  const auto run = std::make_shared<Run>(Run{task, task->GetStatus(), {}});
  // Locked and listed before the first step, so that tasks started by that step find the resources
  // taken, and an end within it finds the task to remove.
  lockedResources.insert(task->GetResources().begin(), task->GetResources().end());
  running.push_back(task);
  task->Start(Bound(this, [this](AbstractTask& ended) { ProcessEndTask(ended); }));
  if (option == TaskExecutionOption::StartPaused) task->Pause();
  Advance(*run);
  if (!run->status->Completed())
    (loop == TaskExecutionLoop::LateUpdate ? postUpdatingTasks : updatingTasks).push_back(run);
}

void TaskManager::UpdateTasks(Runs& runs) {
  // A step may append to the list and move its elements, hence the index and the copied pointer.
  // Completed runs are erased only after the loop, so no index shifts.
  for (std::size_t i = 0; i < runs.size(); ++i) {  // those that start meanwhile have their turn, too
    const auto run = runs[i];
    try {
      Advance(*run);
    } catch (const std::exception& error) {
      LogFailure(*run, error);
    }
  }
  std::erase_if(runs, [](const auto& run) { return run->status->Completed(); });
}

void TaskManager::Advance(Run& run) {
  if (!run.status->Running()) return;
  const ScopedValue stepping(runningTask, run.task.get());
  const ScopedValue deeper(depth, depth + 1);
  try {
    // Created on the first advance, when runningTask is already set for the task's code.
    if (!run.body) run.body = run.task->Update();
    // The step may have ended or paused the task itself, so success is reported only if it still
    // runs.
    if (!run.body->Advance() && run.status->Running()) run.task->Success();
  } catch (const std::exception& error) {
    if (!run.status->Completed()) GetLog().Guard(this, [&] { run.task->Fail(error.what()); });
    // Reaches UpdateTasks, which logs it, or the caller of StartTask if this was the first step.
    throw;
  }
}

void TaskManager::LogFailure(const Run& run, const std::exception& error) const {
  const std::string id = run.task->id.empty() ? "NULL" : run.task->id;
  if (const auto* check = dynamic_cast<const CheckStateException*>(&error))
    GetLog().Error("Error updating check state task with id '" + id + "', \nCurrent State " +
                   check->GetCurrentState() + " \n Expected State " + check->GetExpectedState());
  else
    GetLog().Error("Error updating task with id '" + id + "', Exception: " + error.what() +
                   ". \nStackTrace: " + run.task->GetStepText());
}

void TaskManager::ProcessEndTask(AbstractTask& task) {
  // A task that had ended already holds no resources, but its callbacks are called for this end, too.
  const auto status = task.GetStatus();
  // Resources are freed before the callbacks, but waiting tasks get them first.
  RemoveTask(task);
  // Copied because a callback may change the list.
  const auto callbacks = status->endCallbacks;
  for (const auto& [number, callback] : callbacks) callback(task);
  if (!status->endCallbacks.empty()) status->endCallbacks.pop_back();
}

void TaskManager::RemoveTask(const AbstractTask& task) {
  // A task that was removed earlier must not unlock its resources again, as another task may hold
  // them by now.
  if (std::erase_if(running, [&](const auto& held) { return held.get() == &task; }) == 0) return;
  for (const std::string& resource : task.GetResources()) lockedResources.erase(resource);
  // Each task that was blocked needs at least one freed resource, so two freed resources let at
  // most two tasks start.
  StartPending(task.GetResources().size());
}

bool TaskManager::HasResources(const AbstractTask& task) const {
  return std::ranges::none_of(task.GetResources(),
                              [&](const auto& resource) { return lockedResources.contains(resource); });
}

void TaskManager::StartPending(std::size_t most) {
  std::erase_if(pending, [](const auto& waiting) { return waiting->GetStatus()->Completed(); });
  // At the depth limit StartTask would throw after the task had left the queue, so the rest stays
  // queued. Each round searches from the front: the oldest startable task goes first, and blocked
  // ones don't hold up those behind them.
  for (; most > 0 && depth < MAX_DEPTH; --most) {
    const auto next =
        std::ranges::find_if(pending, [this](const auto& waiting) { return HasResources(*waiting); });
    if (next == pending.end()) return;
    const auto started = *next;
    pending.erase(next);
    GetLog().Guard(this, [&] { StartTask(started, TaskExecutionOption::None, TaskExecutionLoop::Update); });
  }
}

std::vector<std::shared_ptr<AbstractTask>> TaskManager::GetTasksByTag(const std::string& tag) const {
  auto tasks = running;
  tasks.insert(tasks.end(), pending.begin(), pending.end());
  std::erase_if(tasks, [&](const auto& task) {
    return task->GetStatus()->Completed() || !task->GetTags().contains(tag);
  });
  return tasks;
}

void TaskManager::ClearAllTasks() {
  // Emptied first, or the resources freed below would start the waiting tasks.
  pending.clear();
  while (!running.empty()) {
    const auto task = running.front();
    GetLog().Guard(this, [&] { task->Cancel(); });
    RemoveTask(*task);  // one that was already ending is still there
  }
}

void TaskManager::ClearAllScopeTasks(const std::string& scope) {
  const auto inScope = [&](const auto& task) { return task->GetStatus()->GetScope() == scope; };
  std::erase_if(pending, inScope);
  // Cancelling changes the running list, so the loop walks a copy; tasks that start meanwhile are
  // not visited.
  for (const auto& task : std::vector(running))
    if (inScope(task)) GetLog().Guard(this, [&] { task->Cancel(); });
}

}  // namespace Solvane
