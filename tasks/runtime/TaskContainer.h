#pragma once

#include "tasks/runtime/AbstractTask.h"
#include "tasks/runtime/SubTask.h"

namespace Solvane {

/// A runnable instance of a scripted task.
class TaskContainer final : public AbstractTask {
public:
  /// Builds the steps of a definition; an invalid one throws an ArgumentException.
  explicit TaskContainer(std::shared_ptr<const TaskDefinition> taskDefinition);

  const std::shared_ptr<const TaskDefinition>& GetDefinition() const { return definition; }
  /// Prepares a run: each parameter gets the caller's value or its default. Undeclared values are ignored.
  void Reset(const NamedValues& clientValues);
  /// Sets a clean-up hook, called once if the task is cancelled or fails.
  void SetCancelHook(std::function<void()> hook) { cancelHook = std::move(hook); }

  Routine Update() override { return task->Update(); }
  void Pause() override;
  void Resume() override;
  std::string ToString() const override;
  std::string GetStepText() const override { return task->ToString(); }

protected:
  void OnEnd(TaskState state) override;

private:
  std::shared_ptr<const TaskDefinition> definition;
  std::unique_ptr<ISubTask> task;
  std::function<void()> cancelHook;
};

}  // namespace Solvane
