#pragma once

#include "tasks/runtime/SubTask.h"

namespace Solvane {

/// A group of steps and nested groups, optionally conditional on a task parameter. It stops when one of its
/// steps ends the task.
class SubTaskGroup : public ISubTask {
public:
  explicit SubTaskGroup(const SubTaskGroupDefinition& groupDefinition) : definition(&groupDefinition) {}

  void AddSubTask(std::unique_ptr<ISubTask> child) { children.push_back(std::move(child)); }
  void SetOwner(TaskContainer* value) override;

  void Pause() override { Tell(&ISubTask::Pause); }
  void Resume() override { Tell(&ISubTask::Resume); }
  void Cancel() override { Tell(&ISubTask::Cancel); }
  void Skip() override { Tell(&ISubTask::Skip); }
  std::string ToString() const override;

protected:
  bool CanExecute() const;

  std::vector<std::unique_ptr<ISubTask>> children;
  ISubTask* current = nullptr;  // the child whose step runs, or ran last

private:
  void Tell(void (ISubTask::*what)());

  const SubTaskGroupDefinition* definition;  // a part of the task's
};

/// Runs its children one after another, without a frame between them.
class ConsecutiveSubTaskGroup final : public SubTaskGroup {
public:
  using SubTaskGroup::SubTaskGroup;
  Routine Update() override;
  /// Cancels only the running child.
  void Cancel() override;
};

/// Runs its children concurrently, until the last one has ended.
class ConcurrentSubTaskGroup final : public SubTaskGroup {
public:
  using SubTaskGroup::SubTaskGroup;
  Routine Update() override;
};

}  // namespace Solvane
