/*
 * Loads scripts and triggers in a routine that gives up a frame between parsing steps. The static
 * flag and the static reference to the running loader make callers share one load: a finished one
 * answers at once, a running one takes further callers, and otherwise a new node is created for
 * the job.
 */
#include "scripting/TasksLoader.h"

#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "scripting/locks/GameLockDto.h"
#include "tasks/script/TaskSettings.h"
#include "tasks/triggers/TaskTriggersSettingsParser.h"

namespace Game {

using namespace Solvane;

void TasksLoader::LoadTaskManager(std::function<void()> onComplete, OnError onError) {
  if (tasksLoaded) {
    if (onComplete) onComplete();
  } else if (running) {
    running->callers.push_back({std::move(onComplete), std::move(onError)});
  } else {
    SceneNode::Create("TasksLoader")
        ->AddComponent<TasksLoader>()
        ->LoadTasks(std::move(onComplete), std::move(onError));
  }
}

void TasksLoader::LoadTasks(std::function<void()> onComplete, OnError onError) {
  // The flag is static and would outlive the host, so the next host would wrongly find its tasks
  // loaded.
  ResetWhenHostEnds([] { tasksLoaded = false; });
  running = this;
  callers.push_back({std::move(onComplete), std::move(onError)});
  StartRoutine(LoadingTasks());
}

Routine TasksLoader::ParseSettings() {
  TaskSettingsParser scripts("Data/task-config");
  for (Routine parsing = scripts.Parse(); parsing.Advance();) co_yield Frame{};

  LockSettings::Instance().Clear();  // a failed load may have left some
  TaskTriggersSettingsParser<GameLockDto> triggers("Data/task-triggers-config");
  for (Routine parsing = triggers.Parse(); parsing.Advance();) co_yield Frame{};
}

Routine TasksLoader::LoadingTasks() {
  // The parsers are advanced by hand: the scheduler would keep their errors to itself.
  std::string failure;
  try {
    for (Routine parsing = ParseSettings(); parsing.Advance();) co_yield Frame{};
    // Reached only after both parsers have finished, so a partial load never counts as loaded.
    tasksLoaded = true;
  } catch (const std::exception& error) {
    failure = std::string("The task scripts could not be loaded: ") + error.what();
    GetLog().Error(failure);
  }
  // Cleared before the callbacks run: one that asks for another load after a failure then starts a
  // new loader instead of growing the list being walked below.
  running = nullptr;
  Destroy(&GetNode());
  for (const Caller& caller : callers) {
    if (failure.empty() && caller.onComplete) caller.onComplete();
    if (!failure.empty() && caller.onError) caller.onError(failure);
  }
}

}  // namespace Game
