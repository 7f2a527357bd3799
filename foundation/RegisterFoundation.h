#pragma once

namespace GantryEngine {
class Registry;
}

namespace Solvane {

/// Registers the foundation's types for templates and scripts.
void RegisterFoundation(GantryEngine::Registry& r);

}  // namespace Solvane
