#include "ui/framework/RegisterUIFramework.h"

namespace Solvane {

void RegisterUIFramework(GantryEngine::Registry&) {}

}  // namespace Solvane
