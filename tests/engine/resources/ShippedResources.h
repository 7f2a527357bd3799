#pragma once

// The resources that the game is packaged with, and everything that they name. Whoever ships a new kind of
// file or a component that templates use adds it here.

#include <memory>

#include "engine/drawing/DrawingResources.h"
#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/UIResources.h"

namespace GantryEngine {

inline Resources& AddShippedResources(Host& host) {
  static const bool registered =
      (RegisterDrawing(Registry::Instance()), RegisterUI(Registry::Instance()), true);
  (void)registered;
  AddUI(host);
  auto& resources = host.Add(std::make_unique<Resources>());
  AddDrawingKinds(resources, 1920);
  AddUIKinds(resources, 1920);
  return resources;
}

}  // namespace GantryEngine
