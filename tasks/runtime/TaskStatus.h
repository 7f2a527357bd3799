#pragma once

#include <functional>
#include <memory>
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

/// One run of a task, for whoever started it. It does not keep the task alive, and once the task runs again
/// for somebody else it no longer reaches it.
class TaskStatus {
public:
  using EndCallback = std::function<void(AbstractTask& task)>;

  explicit TaskStatus(AbstractTask& ofTask);
  static void Describe(Class<TaskStatus>& c);

  /// None when it is gone or in another run.
  Ref<AbstractTask> GetTask() const;
  /// Rises with every run of any task.
  int GetId() const { return id; }
  /// What it was started for, so that all tasks of one purpose can be ended together.
  const std::string& GetScope() const { return scope; }

  /// What the steps of a scripted task read and write, and whoever started it, too. The status itself can be
  /// one of them as a plain pointer; a shared one would keep itself alive.
  NamedValues& GetParameters() { return parameters; }
  /// The default when there is none of that name; another kind of value raises an InvalidCastException.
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
  /// In one of these four ways.
  bool Completed() const { return state >= TaskState::Cancelled; }
  /// Why it failed.
  const std::string& GetErrorMsg() const { return errorMsg; }

  void Cancel() const;
  void Skip() const;
  void Pause() const;
  void Resume() const;

  /// Called when the task has ended, in the order in which they were added. The number is for
  /// RemoveEndCallback.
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
  int depth = 0;  // of tasks that have started each other from their steps
  bool ending = false;
  std::vector<std::pair<int, EndCallback>> endCallbacks;
  int lastCallback = 0;
};

}  // namespace Solvane
