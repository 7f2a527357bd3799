#include "battle/view/RegisterBattleView.h"

namespace Game {

void RegisterBattleView(GantryEngine::Registry&) {}

}  // namespace Game
