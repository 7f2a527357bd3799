/*
 * Searches, changes and loads scene nodes. Changes to a subtree run over a list that GetSubtree
 * has collected beforehand, and the overloads that take layer names turn them into numbers and
 * call the numeric ones. The asset loaders go through Try, which makes a log entry and an empty
 * result of an exception. The shader functions share ChangeShaders and differ only in how they
 * choose the new shader; like the texture function, they get their renderers from
 * GetMeshRenderers.
 */
#include "foundation/utils/GantryUtils.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/resources/Instantiate.h"
#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"
#include "foundation/startup/AssetsManager.h"

namespace Solvane::GantryUtils {

namespace {

int GetLayer(std::string_view name) {
  const int layer = GetScenes().GetLayer(name);
  // A negative number stands for an unknown name. Throwing here keeps it from ever being set on a
  // node.
  if (layer < 0) throw ArgumentException("There is no layer " + std::string(name), "layer");
  return layer;
}

/// The result of `load`, or none when it throws, with an error in the log.
template <class F>
auto Try(const std::string& start, const std::string& path, F&& load) -> decltype(load()) {
  try {
    return load();
  } catch (const std::exception& error) {
    GetLog().Error("GantryUtils::" + start + path + " exception.Message: " + error.what());
    // The braces give the empty value of whatever `load` returns: a null reference for a single
    // asset, an empty list for LoadAtlas.
    return {};
  }
}

// Lists the skinned renderers before the plain ones, not in tree order. Those without a shared
// material are left out, so ChangeShaders can read its shader unchecked.
std::vector<Ref<Renderer>> GetMeshRenderers(const SceneNode& node, bool includeInactive) {
  std::vector<Ref<Renderer>> renderers;
  for (const auto& renderer : node.GetComponentsBelow<SkinnedMeshRenderer>(includeInactive))
    renderers.emplace_back(renderer);
  for (const auto& renderer : node.GetComponentsBelow<MeshRenderer>(includeInactive))
    renderers.emplace_back(renderer);
  std::erase_if(renderers, [](const auto& renderer) { return !renderer->GetSharedMaterial(); });
  return renderers;
}

/// `choose` gives the new shader for a present one, or null to leave it.
template <class F>
std::vector<Ref<Material>> ChangeShaders(const SceneNode& node, F&& choose) {
  std::vector<Ref<Material>> changed;
  for (const auto& renderer : GetMeshRenderers(node, false)) {
    const Shader* shader = choose(renderer->GetSharedMaterial()->GetShader().name);
    if (shader == nullptr) continue;
    // Asked for only once a change is certain, because GetMaterial gives the renderer a material
    // of its own, where GetSharedMaterial, used for the test above, does not.
    changed.push_back(renderer->GetMaterial());
    changed.back()->SetShader(*shader);
  }
  return changed;
}

}  // namespace

std::vector<Ref<SceneNode>> GetSubtree(const SceneNode& node) {
  std::vector<Ref<SceneNode>> nodes;
  node.Visit(true, [&](const SceneNode& visited) {
    // The visitor gets a const node, so the one that can be changed is reached through its
    // transform. Returning false lets the visit go on.
    nodes.emplace_back(&visited.GetTransform().GetNode());
    return false;
  });
  return nodes;
}

Ref<SceneNode> GetSceneNodeByName(const SceneNode& node, std::string_view name) {
  const Transform* found = node.GetTransform().Find(name);
  return found == nullptr ? nullptr : &found->GetNode();
}

std::vector<Ref<SceneNode>> FindSceneNodesContaining(const SceneNode& node, std::string_view content) {
  auto nodes = GetSubtree(node);
  std::erase_if(nodes,
                [content](const auto& found) { return found->GetName().find(content) == std::string::npos; });
  return nodes;
}

// The first match in depth-first order, which may be the starting node itself.
Ref<SceneNode> FindSceneNodeContaining(const SceneNode& node, std::string_view content) {
  const auto nodes = FindSceneNodesContaining(node, content);
  return nodes.empty() ? nullptr : nodes.front();
}

const SceneNode* FollowLast(const SceneNode& root, std::string_view path) {
  const SceneNode* reached = &root;
  // "Top/Title" takes two rounds: 0 to 3 is "Top", 4 to 9 is "Title", and then start is 10, past
  // the size of 9. Because start may equal the size, an empty path or a trailing slash asks for a
  // child with an empty name.
  for (std::size_t start = 0; start <= path.size() && reached != nullptr;) {
    const std::size_t end = std::min(path.find('/', start), path.size());
    const auto& children = reached->GetTransform().GetChildren();
    const auto child = std::find_if(children.rbegin(), children.rend(), [&](const Transform* place) {
      return place->GetNode().GetName() == path.substr(start, end - start);
    });
    reached = child == children.rend() ? nullptr : &(*child)->GetNode();
    start = end + 1;
  }
  return reached;
}

std::string GetHierarchyPath(const Transform& transform, const Transform* lastParent) {
  const std::string& name = transform.GetNode().GetName();
  // The node that ends the climb is part of the path: for Panel/Row/Label with Row as lastParent
  // the result is "Row/Label". A lastParent that is not an ancestor is not met, and the path then
  // begins at the root.
  if (&transform == lastParent || transform.GetParent() == nullptr) return name;
  return GetHierarchyPath(*transform.GetParent(), lastParent) + "/" + name;
}

void SetActiveRecursively(const SceneNode& node, bool value) {
  // Switching one node can run code that destroys others in the list, so each reference is tested
  // just before its use.
  for (const auto& each : GetSubtree(node))
    if (each) each->SetActive(value);
}

void SetChildrenActive(const SceneNode& node, bool value) {
  std::vector<Ref<SceneNode>> children;
  // Copied first, since switching a child may change the parent's list of children while it is
  // being walked.
  for (const Transform* child : node.GetTransform().GetChildren()) children.emplace_back(&child->GetNode());
  for (const auto& child : children)
    if (child) child->SetActive(value);
}

void SetLayerRecursively(const SceneNode& node, int layer) {
  for (const auto& each : GetSubtree(node)) each->SetLayer(layer);
}
void SetLayerRecursively(const SceneNode& node, std::string_view layerName) {
  SetLayerRecursively(node, GetLayer(layerName));
}

// Nodes in other layers keep theirs, but what is below them is still checked.
void ReplaceLayerRecursively(const SceneNode& node, int oldLayer, int newLayer) {
  for (const auto& each : GetSubtree(node))
    if (each->GetLayer() == oldLayer) each->SetLayer(newLayer);
}
void ReplaceLayerRecursively(const SceneNode& node, std::string_view oldLayerName,
                             std::string_view newLayerName) {
  // Both names are resolved before the call, so an unknown one throws while the subtree is still
  // unchanged.
  ReplaceLayerRecursively(node, GetLayer(oldLayerName), GetLayer(newLayerName));
}

void DestroyChildren(const Transform& transform) {
  const auto& children = transform.GetChildren();
  // Destruction waits for the end of the frame, so the list can be walked directly. Until then it
  // still holds the children.
  for (auto child = children.rbegin(); child != children.rend(); ++child) Destroy(&(*child)->GetNode());
}

Ref<Texture> LoadTexture(const std::string& path) {
  return Try("LoadTexture ERROR texturePath: ", path, [&] { return AssetsManager::Load<Texture>(path); });
}

Ref<Sprite> LoadSprite(const std::string& path) {
  return Try("LoadSprite ERROR Path: ", path, [&] { return AssetsManager::Load<Sprite>(path); });
}

std::vector<Ref<Sprite>> LoadAtlas(const std::string& path) {
  return Try("LoadAtlas ERROR Path: ", path, [&] { return GetResources().LoadAll<Sprite>(path); });
}

Ref<SceneNode> LoadBlueprint(const std::string& path) {
  // The copying is inside Try as well, so an exception from Instantiate is also logged and gives
  // none.
  return Try("LoadBlueprint ERROR blueprintPath: ", path,
             [&] { return Instantiate(AssetsManager::LoadBlueprint(path)); });
}

Ref<SceneNode> AttachBlueprint(const std::string& path, Transform& parent) {
  auto copy = LoadBlueprint(path);
  // The position stored in the template becomes the copy's offset from the parent.
  if (copy) AttachToParent(*copy, &parent);
  return copy;
}

std::unique_ptr<Texture> GetCameraScreenshot(int width, int height, Camera& camera) {
  // The texture is named after the camera's node and belongs to the caller.
  return std::make_unique<Texture>(camera.GetNode().GetName(), camera.Capture(width, height));
}

void SetViewPortRectRecursively(const SceneNode& node, Rect rect) {
  for (const auto& camera : node.GetComponentsBelow<Camera>(true)) camera->viewport = rect;
}

std::vector<Ref<Material>> ChangeShaderVersionRecursively(const SceneNode& node,
                                                          const std::string& versionSuffix) {
  return ChangeShaders(
      node, [&](std::string_view name) { return Shader::Find(std::string(name) + versionSuffix); });
}

std::vector<Ref<Material>> ChangeShaderRecursively(const SceneNode& node, std::string_view oldShader,
                                                   std::string_view newShader) {
  // When no shader is called newShader, nothing is changed and the returned list is empty.
  return ChangeShaders(
      node, [&](std::string_view name) { return name == oldShader ? Shader::Find(newShader) : nullptr; });
}

std::vector<Ref<Material>> ChangeMaterialTextureRecursively(const SceneNode& node,
                                                            const std::string& texturePath,
                                                            const std::string& extension) {
  std::vector<Ref<Material>> changed;
  // Inactive nodes are included here, unlike in the shader functions.
  for (const auto& renderer : GetMeshRenderers(node, true)) {
    changed.push_back(renderer->GetMaterial());
    // Loaded once for each renderer. After a failed load the material is given no texture, and it
    // is in the returned list all the same.
    changed.back()->SetMainTexture(LoadTexture(texturePath + extension));
  }
  return changed;
}

void ReplaceAnimator(SceneNode& node, const std::string& newAnimatorPath) {
  const auto blueprint = AssetsManager::LoadBlueprint(newAnimatorPath);
  if (!blueprint) return;
  const auto controller = blueprint->GetComponentBelow<Animator>(true)->GetController();
  // Removed at once, not at the end of the frame, so that the old animator is gone before the new
  // one is added. It may sit on a descendant, whereas the new one goes on the node itself.
  DestroyNow(Ref<Component>(node.GetComponentBelow<Animator>(true)));
  node.AddComponent<Animator>()->SetController(controller);
}

}  // namespace Solvane::GantryUtils
