#pragma once

// The resources that the game is packaged with, and everything that they name. Whoever ships a new kind of
// file or a component that templates use adds it here.

#include <memory>

#include "engine/animation/AnimationResources.h"
#include "engine/drawing/DrawingResources.h"
#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Host.h"
#include "engine/sound/SoundResources.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/UIResources.h"
#include "engine/ui/widgets/Widgets.h"

namespace GantryEngine {

/// Those of another folder when a test has its own.
inline Resources& AddShippedResources(Host& host,
                                      const std::filesystem::path& folder = Resources::FindFolder()) {
  static const bool first = [](Registry& registry) {
    RegisterAnimation(registry);
    RegisterDrawing(registry);
    RegisterSound(registry);
    RegisterUI(registry);
    RegisterWidgets(registry);
    return true;
  }(Registry::Instance());
  (void)first;
  AddUI(host);
  auto& resources = host.Add(std::make_unique<Resources>(folder));
  AddAnimationKinds(resources);
  AddDrawingKinds(resources, 1920);
  AddSoundKinds(resources);
  AddUIKinds(resources, 1920);
  return resources;
}

}  // namespace GantryEngine
