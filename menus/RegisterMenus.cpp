#include "menus/RegisterMenus.h"

namespace Game {

void RegisterMenus(GantryEngine::Registry&) {}

}  // namespace Game
