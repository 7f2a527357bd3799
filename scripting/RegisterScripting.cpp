#include "scripting/RegisterScripting.h"

namespace Game {

void RegisterScripting(GantryEngine::Registry&) {}

}  // namespace Game
