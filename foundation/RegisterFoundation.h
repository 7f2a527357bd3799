#pragma once

namespace GantryEngine {
class Registry;
}

namespace Solvane {

/// What templates and scripts name of the foundation.
void RegisterFoundation(GantryEngine::Registry& r);

}  // namespace Solvane
