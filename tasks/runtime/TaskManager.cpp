#include "tasks/runtime/TaskManager.h"

#include <algorithm>

#include "tasks/runtime/ScopedValue.h"
#include "tasks/runtime/StateCheck.h"

namespace Solvane {

namespace {

constexpr int MAX_DEPTH = 32;

}  // namespace

std::shared_ptr<TaskStatus> TaskManager::Execute(std::shared_ptr<AbstractTask> task, std::string scope,
                                                 TaskExecutionOption option, TaskExecutionLoop loop) {
  const auto status = task->GetStatus();
  if (HasResources(*task))
    StartTask(task, option, loop);
  else
    pending.push_back(task);
  status->scope = std::move(scope);
  return status;
}

void TaskManager::StartTask(const std::shared_ptr<AbstractTask>& task, TaskExecutionOption option,
                            TaskExecutionLoop loop) {
  if (depth == MAX_DEPTH)
    throw InvalidOperationException("Tasks start each other without end: " + task->ToString());
  const auto run = std::make_shared<Run>(Run{task, task->GetStatus(), {}});
  lockedResources.insert(task->GetResources().begin(), task->GetResources().end());
  running.push_back(task);
  task->Start(Bound(this, [this](AbstractTask& ended) { ProcessEndTask(ended); }));
  if (option == TaskExecutionOption::StartPaused) task->Pause();
  Advance(*run);
  if (!run->status->Completed())
    (loop == TaskExecutionLoop::LateUpdate ? postUpdatingTasks : updatingTasks).push_back(run);
}

void TaskManager::UpdateTasks(Runs& runs) {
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
    if (!run.body) run.body = run.task->Update();
    if (!run.body->Advance() && run.status->Running()) run.task->Success();
  } catch (const std::exception& error) {
    if (!run.status->Completed()) GetLog().Guard(this, [&] { run.task->Fail(error.what()); });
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
  // One that had ended already holds nothing any more, but its callbacks hear of this end, too.
  const auto status = task.GetStatus();
  if (std::erase_if(running, [&](const auto& held) { return held.get() == &task; }) > 0)
    UnlockResources(task);
  const auto callbacks = status->endCallbacks;
  for (const auto& [number, callback] : callbacks) callback(task);
  if (!status->endCallbacks.empty()) status->endCallbacks.pop_back();
}

bool TaskManager::HasResources(const AbstractTask& task) const {
  return std::ranges::none_of(task.GetResources(),
                              [&](const auto& resource) { return lockedResources.contains(resource); });
}

void TaskManager::UnlockResources(const AbstractTask& task) {
  for (const std::string& resource : task.GetResources()) lockedResources.erase(resource);
  std::erase_if(pending, [](const auto& waiting) { return waiting->GetStatus()->Completed(); });
  for (const std::string& resource : task.GetResources()) {
    const auto next = std::ranges::find_if(pending, [&](const auto& waiting) {
      return waiting->GetResources().contains(resource) && HasResources(*waiting);
    });
    if (next == pending.end()) continue;
    const auto started = *next;
    pending.erase(next);
    GetLog().Guard(this, [&] { StartTask(started, TaskExecutionOption::None, TaskExecutionLoop::Update); });
  }
}

void TaskManager::ClearAllTasks() {
  pending.clear();
  while (!running.empty()) {
    const auto task = running.front();
    GetLog().Guard(this, [&] { task->Cancel(); });
    std::erase(running, task);
  }
}

void TaskManager::ClearAllScopeTasks(const std::string& scope) {
  const auto inScope = [&](const auto& task) { return task->GetStatus()->GetScope() == scope; };
  std::erase_if(pending, inScope);
  for (const auto& task : std::vector(running))
    if (inScope(task)) GetLog().Guard(this, [&] { task->Cancel(); });
}

}  // namespace Solvane
