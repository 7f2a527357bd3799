#pragma once

#include "engine/StartEngine.h"
#include "engine/scene/Host.h"
#include "engine/ui/Canvases.h"
#include "tests/engine/RegisterOnce.h"
#include "tests/engine/resources/TestScenery.h"

namespace GantryEngine {

/// Adds the UI toolkit, the game's resources and the test scenery to a host that draws, for tests of the
/// engine that put their services together themselves.
inline Resources& AddShippedResources(Host& host) {
  RegisterOnce({RegisterEngine});
  AddUI(host);
  return AddResources(host, GetResourcesWithScenery());
}

}  // namespace GantryEngine
