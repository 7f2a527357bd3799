#pragma once

// Starts the task of the best available trigger, one at a time, and counts the run when the task has ended.
// Events that arrive meanwhile are dropped; one check without an event follows the end. The end is polled, so
// that the next task never starts inside whoever ends this one, such as a reload that clears all tasks.

#include <map>
#include <optional>

#include "foundation/singletons/SceneActorSingleton.h"
#include "tasks/runtime/TaskStatus.h"
#include "tasks/triggers/TaskTriggersService.h"

namespace Solvane {

class TaskTriggersManager : public SceneActorSingleton<TaskTriggersManager> {
public:
  static void Describe(Class<TaskTriggersManager>& c) { c.Name("Solvane.TaskTriggers.TaskTriggersManager"); }

  /// Starts the available trigger of highest priority, unless one runs or triggers are skipped. A trigger
  /// that has already started in this frame waits for the next one.
  void ExecuteCurrentTask(const Value& eventArgs);
  /// Cancels the running trigger's task without counting the run.
  void CancelCurrentTask(bool checkTriggers);
  /// Starts the tasks of triggers without waiting for them or counting their runs.
  void ExecuteInstantMessages(const Value& eventArgs, const TaskTriggerDefinitions& messages);

  /// Whether no trigger may start its task.
  virtual bool SkipTaskTriggers() const { return false; }
  bool IsExecutingTask() const { return currentTask != nullptr; }
  /// The running trigger, or null.
  const std::shared_ptr<const TaskTriggerDefinition>& GetCurrentTaskTrigger() const {
    return currentTaskTrigger;
  }
  /// The running trigger's name; empty when none runs.
  std::string GetCurrentTaskTriggerName() const { return currentTaskTrigger ? currentTaskTrigger->name : ""; }

  void OnUpdate() override;

protected:
  void Initialize() override;
  /// Called when a trigger's task has failed, or could not start, before the triggers are checked again.
  virtual void OnTaskFailed() {}

private:
  void OnTaskTriggerAvailable(TaskTriggersService&, const TaskTriggersService::EventArgs& eventArgs);
  void OnInstantMessageAvailable(TaskTriggersService&, const TaskTriggersService::EventArgs& eventArgs);
  void ExecuteTaskTrigger(const std::shared_ptr<const TaskTriggerDefinition>& trigger,
                          const Value& eventArgs);
  /// Counts the run, or sets a failed trigger aside, and checks the triggers.
  void EndTask();
  void BecomeIdle();

  std::shared_ptr<const TaskTriggerDefinition> currentTaskTrigger;
  std::shared_ptr<TaskStatus> currentTask;   // none until its first step has run
  TaskTriggersService::EventArgs lastEvent;  // of instant messages
  std::map<std::string, int> startFrames;    // the frame in which each trigger started last
  std::optional<Value> deferredEvent;        // of a check that waits for the next frame
};

}  // namespace Solvane
