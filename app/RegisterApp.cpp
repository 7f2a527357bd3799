#include "app/RegisterApp.h"

namespace Game {

void RegisterApp(GantryEngine::Registry&) {}

}  // namespace Game
