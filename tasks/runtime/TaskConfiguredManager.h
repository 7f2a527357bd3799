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
  /// Sets the parameters that the task declares; other values are ignored.
  std::shared_ptr<TaskStatus> Execute(std::string_view name, const NamedValues& parameters, std::string scope,
                                      TaskExecutionOption option = TaskExecutionOption::None,
                                      TaskExecutionLoop loop = TaskExecutionLoop::Update);
  /// Only makes it ready to start.
  std::shared_ptr<TaskContainer> Create(std::string_view name, const NamedValues& parameters);

  /// Builds as many of each task as its definition asks for, so that their first runs start faster. To be
  /// called when the scripts are loaded.
  void Init();
  /// Forgets all that was built. What runs goes on.
  void ClearCache() { tasks.clear(); }

private:
  /// All that were built. One that nobody else holds has ended, and is used again.
  std::vector<std::shared_ptr<TaskContainer>> tasks;
};

}  // namespace Solvane
