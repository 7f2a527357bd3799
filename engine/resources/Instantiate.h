#pragma once

// Copies of nodes with everything below them: templates and live nodes alike. A copy has the authored fields
// of its original, and references between the copied nodes point into the copy. Records held by
// std::shared_ptr are shared.

#include <concepts>
#include <memory>
#include <vector>

#include "engine/scene/SceneNode.h"

namespace GantryEngine {

/// Clones a node as a root of the persistent scene, at the original's world placement. OnCreate and OnEnable
/// run before this returns; the caller then reparents it.
Ref<SceneNode> Instantiate(const Ref<SceneNode>& original);
Ref<SceneNode> Instantiate(const Ref<SceneNode>& original, Vector3 position, Quaternion rotation);
/// Clones a component's node and returns the clone's matching component.
Ref<Component> Instantiate(const Ref<Component>& original);
template <class T>
requires(!std::same_as<T, SceneNode> &&
         !std::same_as<T, Component>) Ref<T> Instantiate(const Ref<T>& original) {
  return Instantiate(original.template As<Component>()).template As<T>();
}
/// Clones as above, then moves the clone below a parent, where it keeps its local placement.
template <class T>
Ref<T> Instantiate(const Ref<T>& original, Transform* parent) {
  const Ref<T> copy = Instantiate(original);
  copy->GetTransform().SetParent(parent, false);
  return copy;
}

// These copy without running any hooks.

/// Copies all but the name of a node into a childless node outside any scene.
void CopyInto(const SceneNode& original, SceneNode& copy);
/// Clones the children of a node, keeping the references between them.
std::vector<std::unique_ptr<SceneNode>> CopyChildren(const SceneNode& original);

}  // namespace GantryEngine
