#include "devtools/RegisterDevTools.h"

namespace Game {

void RegisterDevTools(GantryEngine::Registry&) {}

}  // namespace Game
