#pragma once

#include <set>

#include "engine/scene/Routine.h"
#include "tasks/runtime/TaskStatus.h"

namespace Solvane {

/// Those that several kinds of tasks need.
namespace TaskResources {
inline constexpr const char* MAIN_CAMERA = "mainCamera";
inline constexpr const char* INPUT_FACADE = "inputFacade";
inline constexpr const char* ITEM = "item";
}  // namespace TaskResources

/// What the task manager can run: scripted tasks, and whatever else has a body that spans frames.
class AbstractTask : public Object, public std::enable_shared_from_this<AbstractTask> {
public:
  AbstractTask();

  /// Of the present run.
  const std::shared_ptr<TaskStatus>& GetStatus() const { return status; }

  /// The body. It advances once a frame, whatever it waits for, and the task succeeds when it ends.
  virtual Routine Update() = 0;

  // These end the task at once, also one that has not begun. The callbacks of its end run before they return.
  void Cancel() { End(TaskState::Cancelled); }
  void Skip() { End(TaskState::Skipped); }
  void Fail(const std::string& message);
  /// Only a running task can succeed.
  void Success();

  virtual void Pause();
  virtual void Resume();

  /// For messages: the step that runs, or ran last.
  virtual std::string GetStepText() const { return ""; }

  /// Called by the manager. What is given hears of the end.
  void Start(TaskStatus::EndCallback endHandler);

  /// A resource that no two running tasks may have.
  void Require(std::string resource) { resources.insert(std::move(resource)); }
  const std::set<std::string>& GetResources() const { return resources; }
  /// The manager finds tasks by their tags.
  void AddTag(std::string tag) { tags.insert(std::move(tag)); }
  const std::set<std::string>& GetTags() const { return tags; }

  /// What log lines call it.
  std::string id;

protected:
  /// For another run, which has tags and resources of its own.
  void SetupStatus();
  /// Ends what the task still does. Its state changes after that, also if this fails.
  virtual void OnEnd(TaskState /*state*/) {}

private:
  void End(TaskState state);

  std::shared_ptr<TaskStatus> status;
  std::set<std::string> resources;
  std::set<std::string> tags;
  TaskStatus::EndCallback onEnd;
};

/// Succeeds at its first step.
class Dummy final : public AbstractTask {
public:
  Routine Update() override;
  std::string ToString() const override { return "Dummy"; }
};

/// Succeeds as soon as another task has started, or is gone.
class WaitForTaskStart final : public AbstractTask {
public:
  explicit WaitForTaskStart(std::shared_ptr<TaskStatus> target) : targetTaskStatus(std::move(target)) {}
  Routine Update() override;
  std::string ToString() const override;

private:
  std::shared_ptr<TaskStatus> targetTaskStatus;
};

}  // namespace Solvane
