#pragma once

#include "base/Exceptions.h"
#include "engine/registry/OrderedMap.h"

namespace Solvane {

/// Adds definitions in their order. A name that exists raises an ArgumentException; those before it stay.
template <class T>
void MergeDefinitions(GantryEngine::OrderedMap<T>& definitions, const GantryEngine::OrderedMap<T>& more) {
  for (const auto& [name, definition] : more) {
    if (definitions.Find(name) != nullptr)
      throw ArgumentException("An element with the key: [" + name + "] already exists in the dictionary");
    definitions[name] = definition;
  }
}

}  // namespace Solvane
