#pragma once

#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskStatus.h"

namespace Solvane {

/// Runs another task with this step's arguments and waits for it. With `saveResult`, that task's final
/// parameter values are copied back into the arguments.
class IncludeSubTask final : public SubTask {
public:
  using SubTask::SubTask;

  Routine Update() override;
  void Pause() override;
  void Resume() override;
  void Cancel() override;
  void Skip() override;

private:
  std::shared_ptr<TaskStatus> Execute();
  void Tell(void (TaskStatus::*what)() const);

  std::shared_ptr<TaskStatus> taskStatus;  // while this step waits for it
};

}  // namespace Solvane
