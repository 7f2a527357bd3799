#pragma once

#include "engine/registry/Json.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

// Both throw a JsonException that knows the value at fault. References start at the node.

/// Fills an object from its form in a template; what that doesn't mention stays.
void ReadTemplateValue(const Json& value, const Type& type, void* object, const SceneNode& node);
/// Sets one authored field of an object.
void ReadTemplateField(const std::string& name, const Json& value, const Type& type, void* object,
                       const SceneNode& node);

/// Resolves a path of child names, ".." and a leading "/" for the template's root. Null when there is no such
/// node.
SceneNode* FindInTemplate(std::string_view path, const SceneNode& from);

}  // namespace GantryEngine
