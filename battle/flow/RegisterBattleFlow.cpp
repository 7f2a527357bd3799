#include "battle/flow/RegisterBattleFlow.h"

namespace Game {

void RegisterBattleFlow(GantryEngine::Registry&) {}

}  // namespace Game
