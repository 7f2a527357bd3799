#pragma once

#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskStatus.h"

namespace Solvane {

/// Runs another task, which gets all its arguments, and waits for it. With `saveResult` the arguments then
/// take over the values that the parameters of that task have at its end.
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
