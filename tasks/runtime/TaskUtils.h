#pragma once

// Conversions for the untyped values that scripts pass to steps.

#include <optional>

#include "engine/registry/Conversion.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane::TaskUtils {

/// The enumerator with that name, ignoring case, or that number. No match throws an ArgumentException.
template <NamedEnum T>
T GetEnum(const Value& value);

// The node that a value is, or that its component sits on; none for anything else.
Ref<SceneNode> GetNode(const Value& value);
Ref<Transform> GetTransform(const Value& value);
/// Like GetNode, but none only for a destroyed object; anything else throws an InvalidCastException.
Ref<SceneNode> RequireNode(const Value& value);

/// A vector, or the world position of something with a transform.
Optional<Vector3> GetVector3(const Value& value);
/// A rotation, or the world rotation of something with a transform; the identity for anything else.
Quaternion GetRotation(const Value& value);

/// The items of a list of any type; nothing for other values.
std::optional<std::vector<Value>> GetItems(const Value& value);

/// Splits "a,b" without trimming, and keeps empty pieces.
std::vector<std::string> SplitNames(std::string_view names, char separator = ',');

// ---------------------------------------------------------------------------------------------------------------------

std::int64_t GetEnumerator(const Value& value, const Type& type);

template <NamedEnum T>
T GetEnum(const Value& value) {
  return static_cast<T>(GetEnumerator(value, TypeOf<T>()));
}

}  // namespace Solvane::TaskUtils
