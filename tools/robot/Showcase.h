#pragma once

#include "engine/scene/SceneNode.h"

namespace Robots {

/// Puts a copy of a template on a stage of its own, and returns the stage. What the template lacks to be
/// seen, the stage brings: a canvas for a piece of a screen, a camera for a canvas or a model, an event
/// system. While the stage stands, the game goes on behind it unseen.
GantryEngine::Ref<GantryEngine::SceneNode> ShowAlone(
    const GantryEngine::Ref<GantryEngine::SceneNode>& original);

}  // namespace Robots
