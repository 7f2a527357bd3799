#pragma once

#include "tasks/runtime/SubTask.h"

namespace Solvane {

/// Runs one step for each item of a list. `parameters` holds the arguments of these steps; `iterators` names
/// those that are lists, of which each step gets the next item.
class IteratorSubTask : public SubTask {
public:
  using SubTask::SubTask;

  void Pause() override { Tell(&ISubTask::Pause); }
  void Resume() override { Tell(&ISubTask::Resume); }
  void Cancel() override { Tell(&ISubTask::Cancel); }
  void Skip() override { Tell(&ISubTask::Skip); }

protected:
  void CreateSubTasks();

  std::vector<std::unique_ptr<SubTask>> subTasks;  // of the present run

private:
  void Tell(void (ISubTask::*what)());
};

class ConsecutiveIteratorSubTask final : public IteratorSubTask {
public:
  using IteratorSubTask::IteratorSubTask;
  Routine Update() override;
};

class ConcurrentIteratorSubTask final : public IteratorSubTask {
public:
  using IteratorSubTask::IteratorSubTask;
  Routine Update() override;
};

}  // namespace Solvane
