#include "scripting/RegisterScripting.h"

#include "scripting/GameTaskTriggersManager.h"
#include "scripting/steps/GameSteps.h"

namespace Game {

void RegisterScripting(GantryEngine::Registry& registry) {
  registry.Add<GameTaskTriggersManager>();
  AddUIWaitSteps();
  AddUILookupSteps();
  AddUIControlSteps();
  AddBattleSteps();
  AddTutorialSteps();
  AddTutorialBattleSteps();
}

}  // namespace Game
