/*
 * Sets up the script engine: RegisterTasks enters its types in the registry and then calls
 * AddGeneralSteps, which has one function for each group of steps add that group.
 */
#include "tasks/subtasks/GeneralSteps.h"

#include "tasks/runtime/TaskManager.h"
#include "tasks/subtasks/FlagTrigger.h"
#include "tasks/triggers/TaskTriggersManager.h"

namespace Solvane {

void AddGeneralSteps() {
  AddValueSteps();
  AddWaitSteps();
  AddBlueprintSteps();
  AddSceneNodeSteps();
  AddTransformSteps();
  AddParticleSteps();
  AddAppearanceSteps();
}

void RegisterTasks(GantryEngine::Registry& registry) {
  registry.Add<TaskManager>();
  registry.Add<TaskStatus>();
  registry.Add<FlagTrigger>();
  registry.Add<TaskTriggersManager>();
  AddGeneralSteps();
}

}  // namespace Solvane
