#include "server/RegisterServer.h"

namespace Game {

void RegisterServer(GantryEngine::Registry&) {}

}  // namespace Game
