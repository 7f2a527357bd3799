#pragma once

// What steps make of the loose values that scripts hand them.

#include <optional>

#include "engine/registry/Conversion.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane::TaskUtils {

/// The member of that name in any letter case, or of that number. None raises an ArgumentException.
template <NamedEnum T>
T GetEnum(const Value& value);

// Of a node or a component; none for all else.
Ref<SceneNode> GetNode(const Value& value);
Ref<Transform> GetTransform(const Value& value);
/// None for a destroyed one; all else raises an InvalidCastException.
Ref<SceneNode> RequireNode(const Value& value);

/// A vector, or the place in the world of what has a transform.
Optional<Vector3> GetVector3(const Value& value);
/// A rotation, or the one in the world of what has a transform; none for all else.
Quaternion GetRotation(const Value& value);

/// Nothing unless it is a list, of whatever type.
std::optional<std::vector<Value>> GetItems(const Value& value);

/// "a,b": the pieces as they are, blanks and empty ones too.
std::vector<std::string> SplitNames(std::string_view names, char separator = ',');

// ---------------------------------------------------------------------------------------------------------------------

std::int64_t GetEnumerator(const Value& value, const Type& type);

template <NamedEnum T>
T GetEnum(const Value& value) {
  return static_cast<T>(GetEnumerator(value, TypeOf<T>()));
}

}  // namespace Solvane::TaskUtils
