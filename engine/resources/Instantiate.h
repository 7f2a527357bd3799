#pragma once

// Copies of nodes with everything below them: templates and live nodes alike. A copy has the authored fields
// of its original, and references between the copied nodes point into the copy. Records held by
// std::shared_ptr are shared.

#include <concepts>
#include <memory>
#include <vector>

#include "engine/scene/SceneNode.h"

namespace GantryEngine {

/// A copy at the top of the persistent scene, at the original's place in the world. Its OnCreate and OnEnable
/// run before this returns; its new owner then puts it below a parent.
Ref<SceneNode> Instantiate(const Ref<SceneNode>& original);
Ref<SceneNode> Instantiate(const Ref<SceneNode>& original, Vector3 position, Quaternion rotation);
/// A copy of the component's node, given as the same component there.
Ref<Component> Instantiate(const Ref<Component>& original);
template <class T>
requires(!std::same_as<T, SceneNode> &&
         !std::same_as<T, Component>) Ref<T> Instantiate(const Ref<T>& original) {
  return Instantiate(original.template As<Component>()).template As<T>();
}

// Without waking anything.

/// Makes a node without children, that belongs to no scene, the original's copy, but for its name.
void CopyInto(const SceneNode& original, SceneNode& copy);
/// Of the nodes below a node; references between them are kept.
std::vector<std::unique_ptr<SceneNode>> CopyChildren(const SceneNode& original);

}  // namespace GantryEngine
