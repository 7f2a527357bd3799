#include "battle/session/RegisterBattleSession.h"

namespace Game {

void RegisterBattleSession(GantryEngine::Registry&) {}

}  // namespace Game
