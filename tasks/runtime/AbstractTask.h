#pragma once

#include <set>

#include "engine/scene/Routine.h"
#include "tasks/runtime/TaskStatus.h"

namespace Solvane {

/// The names of resources that several kinds of task need.
namespace TaskResources {
inline constexpr const char* MAIN_CAMERA = "mainCamera";
inline constexpr const char* INPUT_FACADE = "inputFacade";
inline constexpr const char* ITEM = "item";
}  // namespace TaskResources

/// The base of all that the task manager runs: scripted tasks, and anything else whose body spans frames.
class AbstractTask : public Object, public std::enable_shared_from_this<AbstractTask> {
public:
  AbstractTask();

  /// The status of the current run.
  const std::shared_ptr<TaskStatus>& GetStatus() const { return status; }

  /// The body. It advances once a frame, whatever it waits for, and the task succeeds when it ends.
  virtual Routine Update() = 0;

  // These end the task at once, even before it has started. Its end callbacks run before they return.
  void Cancel() { End(TaskState::Cancelled); }
  void Skip() { End(TaskState::Skipped); }
  void Fail(const std::string& message);
  /// Ends the task as succeeded; throws unless it is running.
  void Success();

  virtual void Pause();
  virtual void Resume();

  /// For messages: the step that runs, or ran last.
  virtual std::string GetStepText() const { return ""; }

  /// Called by the manager; the handler is called when the task ends.
  void Start(TaskStatus::EndCallback endHandler);

  /// Requires a resource that no two running tasks may hold.
  void Require(std::string resource) { resources.insert(std::move(resource)); }
  const std::set<std::string>& GetResources() const { return resources; }
  /// Adds a tag for TaskManager::GetTasksByTag.
  void AddTag(std::string tag) { tags.insert(std::move(tag)); }
  const std::set<std::string>& GetTags() const { return tags; }

  /// The task's name in log lines.
  std::string id;

protected:
  /// Creates a fresh status for another run, and clears the tags and resources.
  void SetupStatus();
  /// Called to stop the task's work. The state changes afterwards, even if this throws.
  virtual void OnEnd(TaskState /*state*/) {}

private:
  void End(TaskState state);

  std::shared_ptr<TaskStatus> status;
  std::set<std::string> resources;
  std::set<std::string> tags;
  TaskStatus::EndCallback onEnd;
};

/// A task that succeeds at its first step.
class Dummy final : public AbstractTask {
public:
  Routine Update() override;
  std::string ToString() const override { return "Dummy"; }
};

/// A task that succeeds as soon as another task has started, or is gone.
class WaitForTaskStart final : public AbstractTask {
public:
  explicit WaitForTaskStart(std::shared_ptr<TaskStatus> target) : targetTaskStatus(std::move(target)) {}
  Routine Update() override;
  std::string ToString() const override;

private:
  std::shared_ptr<TaskStatus> targetTaskStatus;
};

}  // namespace Solvane
