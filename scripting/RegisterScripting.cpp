/*
 * Adds the trigger manager and the unit handle to the given registry, then calls one function for
 * each group of script steps.
 */
#include "scripting/RegisterScripting.h"

#include "scripting/GameTaskTriggersManager.h"
#include "scripting/steps/GameSteps.h"
#include "scripting/steps/UnitHandle.h"

namespace Game {

void RegisterScripting(GantryEngine::Registry& registry) {
  registry.Add<GameTaskTriggersManager>();
  registry.Add<UnitHandle>();
  AddUIWaitSteps();
  AddUILookupSteps();
  AddUIControlSteps();
  AddBattleSteps();
  AddTutorialSteps();
  AddTutorialBattleSteps();
}

}  // namespace Game
