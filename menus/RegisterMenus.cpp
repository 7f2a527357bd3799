#include "menus/RegisterMenus.h"

#include "menus/main/LoadingScreen.h"

namespace Game {

void RegisterMenus(GantryEngine::Registry& registry) { registry.Add<LoadingScreen>(); }

}  // namespace Game
