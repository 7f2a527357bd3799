#pragma once

#include <functional>
#include <vector>

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

class AbstractTask;

enum class TaskState { NotStarted, Running, Paused, Cancelled, Skipped, Failed, Succeeded };
constexpr auto EnumTable(TaskState) {
  using enum TaskState;
  return EnumMembers<TaskState>({{"NotStarted", NotStarted},
                                 {"Running", Running},
                                 {"Paused", Paused},
                                 {"Cancelled", Cancelled},
                                 {"Skipped", Skipped},
                                 {"Failed", Failed},
                                 {"Succeeded", Succeeded}});
}

/// A handle to one run of a task. It does not keep the task alive, and no longer controls it once the task is
/// reused.
class TaskStatus {
public:
  using EndCallback = std::function<void(AbstractTask& task)>;

  explicit TaskStatus(AbstractTask& ofTask);
  static void Describe(Class<TaskStatus>& c);

  /// The task; none when it is gone or in another run.
  Ref<AbstractTask> GetTask() const;
  /// A number that increases with every run of any task.
  int GetId() const { return id; }
  /// The label that the run was started with, so that all tasks of one scope can be cancelled together.
  const std::string& GetScope() const { return scope; }

  /// The parameters shared by a scripted task's steps and its caller. Store the status itself only as a plain
  /// pointer: a shared one would be a reference cycle.
  NamedValues& GetParameters() { return parameters; }
  /// A parameter's value, or the default when it is missing; another type throws an InvalidCastException.
  template <class T>
  T GetParameterValue(std::string_view name, T defaultValue = {}) const {
    const Value* value = parameters.Find(name);
    return value == nullptr ? defaultValue : value->Get<T>();
  }

  TaskState GetState() const { return state; }
  bool NotStarted() const { return state == TaskState::NotStarted; }
  bool Running() const { return state == TaskState::Running; }
  bool Paused() const { return state == TaskState::Paused; }
  bool Cancelled() const { return state == TaskState::Cancelled; }
  bool Skipped() const { return state == TaskState::Skipped; }
  bool Failed() const { return state == TaskState::Failed; }
  bool Succeeded() const { return state == TaskState::Succeeded; }
  /// Whether the task was cancelled or skipped, has failed or has succeeded.
  bool Completed() const { return state >= TaskState::Cancelled; }
  const std::string& GetErrorMsg() const { return errorMsg; }

  void Cancel() const;
  void Skip() const;
  void Pause() const;
  void Resume() const;

  /// Adds a callback for the task's end; they are called in order. Returns a number for RemoveEndCallback.
  int AddEndCallback(EndCallback callback);
  void RemoveEndCallback(int number);

private:
  friend class AbstractTask;
  friend class TaskContainer;
  friend class TaskManager;

  Ref<AbstractTask> task;
  int id;
  std::string scope;
  NamedValues parameters;
  TaskState state = TaskState::NotStarted;
  std::string errorMsg;
  int depth = 0;  // nesting depth of tasks started from other tasks' steps
  bool ending = false;
  std::vector<std::pair<int, EndCallback>> endCallbacks;
  int lastCallback = 0;
};

}  // namespace Solvane
