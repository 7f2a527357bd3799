#pragma once

#include <memory>

#include "engine/resources/Resources.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

/// Reads a template (docs/templates.md). What is wrong in it is logged with its place and left out, so that
/// one wrong field costs no more than itself; a file that is no JSON throws.
std::unique_ptr<SceneNode> ReadTemplate(const ResourceFile& file);

}  // namespace GantryEngine
