#pragma once

// Handy operations on scene nodes and what hangs below them, depth first: a node, then each child with all
// that is below it. Unless they say otherwise, they see inactive nodes, too. What may be missing is none.

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/assets/Material.h"
#include "engine/registry/Value.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Sprite.h"
#include "foundation/Engine.h"

namespace Solvane::GantryUtils {

/// The node and all its descendants.
std::vector<Ref<SceneNode>> GetSubtree(const SceneNode& node);

// Finding.

/// Finds a node by a child's name or a path: "Top/Title".
Ref<SceneNode> GetSceneNodeByName(const SceneNode& node, std::string_view name);
inline bool HasSceneNodeByName(const SceneNode& node, std::string_view name) {
  return bool(GetSceneNodeByName(node, name));
}
template <class T>
Ref<T> GetComponentByName(const SceneNode& node, std::string_view name) {
  const auto found = GetSceneNodeByName(node, name);
  return found ? found->GetComponent<T>() : nullptr;
}
template <class T>
Ref<T> GetComponentInChildren(const SceneNode& root) {
  return root.GetComponentBelow<T>(true);
}
/// Finds a component at a path below the node; of several children with the same name the last one counts.
template <class T>
Ref<T> GetComponentInChildren(const SceneNode& root, std::string_view path);
/// The node's own components, then those of the whole subtree, so its own appear twice.
template <class T>
std::vector<Ref<T>> GetComponentsRecursive(const SceneNode& node) {
  auto found = node.GetComponents<T>();
  const auto all = node.GetComponentsBelow<T>(true);
  found.insert(found.end(), all.begin(), all.end());
  return found;
}
/// The nodes whose names contain a text.
std::vector<Ref<SceneNode>> FindSceneNodesContaining(const SceneNode& node, std::string_view content);
Ref<SceneNode> FindSceneNodeContaining(const SceneNode& node, std::string_view content);

/// The path from an ancestor, or the scene's root, down to a node: "Panel/Row/Label".
std::string GetHierarchyPath(const Transform& transform, const Transform* lastParent = nullptr);
inline Vector3 GlobalToLocal(const Transform& localTarget, Vector3 position) {
  return localTarget.PointToLocal(position);
}

// Changing.

void SetActiveRecursively(const SceneNode& node, bool value);
void SetChildrenActive(const SceneNode& node, bool value);
inline void SetChildrenActive(const Transform& transform, bool value) {
  SetChildrenActive(transform.GetNode(), value);
}
// Sets the layer of a subtree by number or name; an unknown name throws an ArgumentException.
void SetLayerRecursively(const SceneNode& node, int layer);
void SetLayerRecursively(const SceneNode& node, std::string_view layerName);
void ReplaceLayerRecursively(const SceneNode& node, int oldLayer, int newLayer);
void ReplaceLayerRecursively(const SceneNode& node, std::string_view oldLayerName,
                             std::string_view newLayerName);

/// Reparents a node, keeping its local position. A null parent moves it to the top of its scene.
inline void AttachToParent(SceneNode& child, Transform* parent) {
  Transform& place = child.GetTransform();
  const Vector3 position = place.GetLocalPosition();
  place.SetParent(parent, false);
  place.SetLocalPosition(position);  // SetParent keeps a UI node's distance from its anchors instead
}
/// Reparents a node to the parent's origin, unrotated, with the same scale along all axes.
inline void AttachToOrigin(SceneNode& child, Transform& parent, float scale = 1) {
  Transform& place = child.GetTransform();
  place.SetParent(&parent, false);
  place.SetLocalPosition({});
  place.SetLocalScale(Vector3::one * scale);
  place.SetLocalRotation({});
}
/// Destroys all children at the end of the frame.
void DestroyChildren(const Transform& transform);

/// Adds a component of that class with the same public fields.
template <class T>
Ref<T> CopyComponent(const T& original, SceneNode& destination);
template <class T>
void CloneComponents(const std::vector<Ref<T>>& components, SceneNode& node) {
  for (const auto& component : components) CopyComponent(*component, node);
}
template <class T>
void RemoveComponents(const SceneNode& node) {
  for (const auto& component : node.GetComponents<T>()) Destroy(Ref<Component>(component));
}

// Loading. A failure is logged and gives none.

Ref<Texture> LoadTexture(const std::string& path);
Ref<Sprite> LoadSprite(const std::string& path);
/// All sprites of a folder.
std::vector<Ref<Sprite>> LoadAtlas(const std::string& path);
/// A new copy of a template, at the top of the persistent scene or below a parent.
Ref<SceneNode> LoadBlueprint(const std::string& path);
Ref<SceneNode> AttachBlueprint(const std::string& path, Transform& parent);
template <class T>
Ref<T> AttachBlueprint(const std::string& path, Transform& parent) {
  const auto copy = AttachBlueprint(path, parent);
  return copy ? copy->GetComponent<T>() : nullptr;
}
inline Ref<SceneNode> AttachSceneNode(std::string name, Transform& parent) {
  return SceneNode::Create(std::move(name), &parent);
}

// Appearance.

/// Renders the camera's current view into a texture.
std::unique_ptr<Texture> GetCameraScreenshot(int width, int height, Camera& camera);
void SetViewPortRectRecursively(const SceneNode& node, Rect rect);
// These change the own materials of the mesh renderers and return them.
/// To the shader of the same name with the suffix behind it, where there is one. Active nodes only.
std::vector<Ref<Material>> ChangeShaderVersionRecursively(const SceneNode& node,
                                                          const std::string& versionSuffix);
/// Changes the shader of the mesh renderers on active nodes, and returns their materials.
std::vector<Ref<Material>> ChangeShaderRecursively(const SceneNode& node, std::string_view oldShader,
                                                   std::string_view newShader);
std::vector<Ref<Material>> ChangeMaterialTextureRecursively(const SceneNode& node,
                                                            const std::string& texturePath,
                                                            const std::string& extension);
/// Replaces the node's first animator with a new one that has the template's controller.
void ReplaceAnimator(SceneNode& node, const std::string& newAnimatorPath);

// ---------------------------------------------------------------------------------------------------------------------

/// Follows a path through the last child of each name; null when it leads nowhere.
const SceneNode* FollowLast(const SceneNode& root, std::string_view path);

template <class T>
Ref<T> GetComponentInChildren(const SceneNode& root, std::string_view path) {
  const SceneNode* reached = FollowLast(root, path);
  return reached == nullptr ? nullptr : reached->GetComponentBelow<T>(true);
}

template <class T>
Ref<T> CopyComponent(const T& original, SceneNode& destination) {
  const Ref<T> copy = destination.AddComponent<T>();
  for (const Member& field : TypeOf<T>().members)
    if (field.isPublic && !field.isProperty && !field.isStatic && field.type().copy != nullptr)
      field.type().copy(field.At(copy.Get()), field.At(const_cast<T*>(&original)));
  return copy;
}

}  // namespace Solvane::GantryUtils
