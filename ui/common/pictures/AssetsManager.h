#pragma once

#include "engine/resources/Instantiate.h"
#include "engine/resources/Resources.h"
#include "foundation/startup/AssetsManager.h"
#include "ui/common/Namespaces.h"

namespace Game::AssetsManager {

// Inside Game this namespace hides the foundation's, so it offers that one's functions too.
using namespace Solvane::AssetsManager;

/// A new copy of the template at a resource path, or none.
inline Ref<SceneNode> GetInstance(std::string_view path) {
  const auto blueprint = GetResources().Load<SceneNode>(path);
  return blueprint ? Instantiate(blueprint) : nullptr;
}

/// A component on a new copy of the template at a resource path, or none.
template <class T>
Ref<T> GetInstance(std::string_view path) {
  const auto copy = GetInstance(path);
  return copy ? copy->GetComponent<T>() : nullptr;
}

}  // namespace Game::AssetsManager
