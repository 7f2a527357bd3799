/*
 * Calls the engine's JSON writer and reader and ends their exceptions here: an Exception is
 * logged, and the caller gets an empty Optional or false.
 */
#include "foundation/utils/JsonUtils.h"

#include "engine/scene/Log.h"

namespace Solvane::JsonUtils {

Optional<std::string> ToJson(const Value& value) {
  try {
    return Just(GantryEngine::ToJson(value));
  } catch (const Exception& error) {
    GetLog().Exception(error);
    return {};
  }
}

bool Read(std::string_view json, const Type& type, void* object, JsonTarget target) {
  try {
    ReadJsonText(json, type, object, target);
    return true;
  } catch (const Exception& error) {
    GetLog().Exception(error);
    return false;
  }
}

}  // namespace Solvane::JsonUtils
