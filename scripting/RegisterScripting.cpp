#include "scripting/RegisterScripting.h"

#include "scripting/GameTaskTriggersManager.h"
#include "scripting/steps/UIControlSteps.h"

namespace Game {

void RegisterScripting(GantryEngine::Registry& registry) {
  registry.Add<GameTaskTriggersManager>();
  AddUIControlSteps();
}

}  // namespace Game
