#pragma once

// What the implementations of the operation records share.

#include "engine/registry/Format.h"
#include "foundation/collections/ArrayUtils.h"
#include "foundation/collections/CollectionUtils.h"

namespace GameServer {

/// A text form: the text forms of the values in place of {0}, {1} and so on.
inline std::string RecordText(std::string_view format, std::initializer_list<GantryEngine::Value> values) {
  return GantryEngine::Format(format, values);
}

/// The text forms of a list's items, joined by commas; an absent one reads "null".
template <class T>
std::string JoinedText(const std::vector<T>& items) {
  return Solvane::ArrayUtils::Join(items, ",");
}

/// The object that a step needs; an absent one raises a NullReferenceException that names it.
template <class Pointer>
const Pointer& Required(const Pointer& object, const char* name) {
  if (object == nullptr) throw Solvane::NullReferenceException(std::string("The operation lacks ") + name);
  return object;
}

}  // namespace GameServer
