#pragma once

// Runs tasks: one step a frame each. The first step runs when a task is started, so a short one may have
// ended by then. A step may start, end and clear any task, its own too.
//
// The steps come after the tweens, which close popups: a script that waits for one to close shows the next in
// the same frame, so that the menu doesn't flash up between the two.

#include <optional>

#include "foundation/singletons/SceneActorSingleton.h"
#include "tasks/runtime/AbstractTask.h"

namespace Solvane {

enum class TaskExecutionOption { None, StartPaused };
enum class TaskExecutionLoop { Update, LateUpdate };

class TaskManager final : public SceneActorSingleton<TaskManager> {
public:
  static void Describe(Class<TaskManager>& c) { c.Name("Solvane.Tasks.TaskManager"); }

  /// Starts a task, or queues it until its resources are free; option and loop apply only if it starts at
  /// once. An exception in the first step fails the task and propagates.
  std::shared_ptr<TaskStatus> Execute(std::shared_ptr<AbstractTask> task, std::string scope,
                                      TaskExecutionOption option = TaskExecutionOption::None,
                                      TaskExecutionLoop loop = TaskExecutionLoop::Update);
  /// Like the above, with an end callback that is also called when the task ends in its first step.
  std::shared_ptr<TaskStatus> Execute(std::shared_ptr<AbstractTask> task, TaskStatus::EndCallback endCallback,
                                      std::string scope,
                                      TaskExecutionOption option = TaskExecutionOption::None,
                                      TaskExecutionLoop loop = TaskExecutionLoop::Update);

  /// Cancels all running tasks, and drops pending ones without calling their callbacks.
  void ClearAllTasks();
  void OnApplicationReloaded() { ClearAllTasks(); }
  void ClearAllScopeTasks(const std::string& scope);

  /// The running tasks, in the order they started.
  const std::vector<std::shared_ptr<AbstractTask>>& GetRunning() const { return running; }
  /// The tasks that wait for resources.
  const std::vector<std::shared_ptr<AbstractTask>>& GetPending() const { return pending; }
  /// The running and pending tasks with this tag.
  std::vector<std::shared_ptr<AbstractTask>> GetTasksByTag(const std::string& tag) const;
  /// The task whose step runs now, or null.
  AbstractTask* GetRunningTask() const { return runningTask; }

  void OnStart() override;
  void OnLateUpdate() override { UpdateTasks(postUpdatingTasks); }

private:
  /// One run of a task. It keeps its own status, since the task may have begun another run when this one is
  /// over.
  struct Run {
    std::shared_ptr<AbstractTask> task;
    std::shared_ptr<TaskStatus> status;
    std::optional<Routine> body;
  };
  using Runs = std::vector<std::shared_ptr<Run>>;

  void StartTask(const std::shared_ptr<AbstractTask>& task, TaskExecutionOption option,
                 TaskExecutionLoop loop);
  void UpdateTasks(Runs& runs);
  void Advance(Run& run);
  void LogFailure(const Run& run, const std::exception& error) const;

  void ProcessEndTask(AbstractTask& task);
  void RemoveTask(const AbstractTask& task);
  bool HasResources(const AbstractTask& task) const;
  void StartPending(std::size_t most);

  std::vector<std::shared_ptr<AbstractTask>> running;
  std::vector<std::shared_ptr<AbstractTask>> pending;
  std::set<std::string> lockedResources;
  Runs updatingTasks;
  Runs postUpdatingTasks;
  AbstractTask* runningTask = nullptr;
  int depth = 0;  // nesting depth of the running step
};

}  // namespace Solvane
