#pragma once

#include "tasks/runtime/AbstractTask.h"
#include "tasks/runtime/SubTask.h"

namespace Solvane {

/// A scripted task as it runs.
class TaskContainer final : public AbstractTask {
public:
  /// An ArgumentException says what of the definition can't be built.
  explicit TaskContainer(std::shared_ptr<const TaskDefinition> taskDefinition);

  const std::shared_ptr<const TaskDefinition>& GetDefinition() const { return definition; }
  /// Makes it ready for a run, with every parameter at its default or at what the client gives. Other values
  /// are ignored.
  void Reset(const NamedValues& clientValues);
  /// Called once if the task is cancelled or fails: to put right what it leaves behind.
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
