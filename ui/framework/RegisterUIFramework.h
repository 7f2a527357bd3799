#pragma once

#include "engine/registry/Registry.h"

namespace Solvane {

/// Registers the classes of the UI framework. Call once a process.
void RegisterUIFramework(GantryEngine::Registry& registry);

}  // namespace Solvane
