#pragma once

#include "foundation/singletons/Singleton.h"
#include "tasks/runtime/TaskContainer.h"
#include "tasks/runtime/TaskManager.h"

namespace Solvane {

/// Starts the tasks of the scripts by their names:
///
///   status = TaskConfiguredManager::Instance().Execute("ShowBattleEndPopup", {{"playerWon", won}}, "");
///
/// Unknown names and steps raise an error, and nothing has started then.
class TaskConfiguredManager final : public Singleton<TaskConfiguredManager> {
public:
  /// Starts a scripted task with the parameters that it declares; other values are ignored.
  std::shared_ptr<TaskStatus> Execute(std::string_view name, const NamedValues& parameters, std::string scope,
                                      TaskExecutionOption option = TaskExecutionOption::None,
                                      TaskExecutionLoop loop = TaskExecutionLoop::Update);
  /// Prepares a scripted task without starting it.
  std::shared_ptr<TaskContainer> Create(std::string_view name, const NamedValues& parameters);

  /// Prebuilds as many instances of each task as its definition asks for, so that their first runs start
  /// faster. Call it when the scripts are loaded.
  void Init();
  /// Drops the cached instances. Running tasks continue.
  void ClearCache() { tasks.clear(); }

private:
  /// The pool of built tasks. One that nobody else holds has ended and can be reused.
  std::vector<std::shared_ptr<TaskContainer>> tasks;
};

}  // namespace Solvane
