#include "battle/hud/RegisterBattleHud.h"

namespace Game {

void RegisterBattleHud(GantryEngine::Registry&) {}

}  // namespace Game
