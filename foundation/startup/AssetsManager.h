#pragma once

// Packaged resources by path. An extension in a path is dropped: "Data/config.txt" is the resource
// "Data/config".

#include "engine/resources/LoadRequest.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane::AssetsManager {

std::string StripExtension(std::string_view path);
void WarnOfMissing(std::string_view path);

/// Loads a resource; a missing one logs a warning and gives none.
template <class T = Object>
Ref<T> Load(std::string_view path) {
  const auto resource = GetResources().Load<T>(StripExtension(path));
  if (!resource) WarnOfMissing(path);
  return resource;
}
/// Loads a template itself, not a copy, for Instantiate.
Ref<SceneNode> LoadBlueprint(std::string_view path);
/// Loads all resources of this type in a folder.
template <class T>
std::vector<Ref<T>> LoadAll(std::string_view path) {
  return GetResources().LoadAll<T>(StripExtension(path));
}
template <class T>
std::shared_ptr<LoadRequest<T>> LoadAsync(std::string_view path) {
  return std::make_shared<LoadRequest<T>>(StripExtension(path));
}

}  // namespace Solvane::AssetsManager
