#include "ui/common/RegisterCommonUI.h"

namespace Game {

void RegisterCommonUI(GantryEngine::Registry&) {}

}  // namespace Game
