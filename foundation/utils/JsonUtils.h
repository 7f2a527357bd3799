#pragma once

// The game's way to JSON and back: the engine's reader and writer (engine/registry/Json.h, which describes
// the forms), with errors logged instead of thrown. The log says what is wrong and where, never what the text
// holds.

#include "engine/registry/Json.h"
#include "foundation/Engine.h"
#include "foundation/simulation/FixedPointTypes.h"

namespace Solvane::JsonUtils {

/// The compact JSON text of a value; nothing when it has no JSON form.
Optional<std::string> ToJson(const Value& value);
/// Like the above, for a described object, which is not copied.
template <Describable T>
Optional<std::string> ToJson(const T& object) {
  return JsonUtils::ToJson(TypeOf<T>().Read(&object));
}

/// Reads a text into an object of the given type. Returns false on an error.
bool Read(std::string_view json, const Type& type, void* object, JsonTarget target);

/// A new T read from the text; null when the text is empty, the literal null or unreadable.
template <class T>
std::shared_ptr<T> ToObject(std::string_view json) {
  std::shared_ptr<T> object;
  return Read(json, TypeOf<std::shared_ptr<T>>(), &object, JsonTarget::New) ? object : nullptr;
}

/// Overwrites the members that the text mentions. Returns false on an error, which may leave some of them
/// set.
template <class T>
bool FillObject(std::string_view json, T& target) {
  return Read(json, TypeOf<T>(), &target, JsonTarget::Existing);
}

}  // namespace Solvane::JsonUtils
