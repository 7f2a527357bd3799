#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Game {

/// Loads the task scripts and then the triggers with their locks, over a few frames and once a host.
class TasksLoader final : public GantryEngine::Component {
public:
  using OnError = std::function<void(const std::string& message)>;

  /// Calls `onComplete` when everything is installed, at once if it is already. A failed load is logged and
  /// calls `onError` instead, and the next call tries again. Either callback may be null.
  static void LoadTaskManager(std::function<void()> onComplete, OnError onError = nullptr);
  /// Starts loading on this component, whose node is destroyed at the end. The callbacks are as above.
  void LoadTasks(std::function<void()> onComplete, OnError onError = nullptr);

private:
  struct Caller {
    std::function<void()> onComplete;
    OnError onError;
  };

  static GantryEngine::Routine ParseSettings();
  GantryEngine::Routine LoadingTasks();

  inline static bool tasksLoaded = false;
  inline static GantryEngine::Ref<TasksLoader> running;

  std::vector<Caller> callers;  // all who wait for this load
};

}  // namespace Game
