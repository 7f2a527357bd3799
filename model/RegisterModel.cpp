#include "model/RegisterModel.h"

namespace Game {

void RegisterModel(GantryEngine::Registry&) {}

}  // namespace Game
