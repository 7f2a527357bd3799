#include "scripting/RegisterScripting.h"

#include "scripting/GameTaskTriggersManager.h"

namespace Game {

void RegisterScripting(GantryEngine::Registry& registry) { registry.Add<GameTaskTriggersManager>(); }

}  // namespace Game
