/*
 * Builds, changes and tears down the nodes of the tree. A node owns its components, with the
 * transform at index 0, and through the transform its child nodes. Create, SetActive and Attach
 * make their change first and then have Lifecycle refresh what it affects, but only for nodes in a
 * scene, so templates stay passive. Destroy marks its target and DestroyNow ends it at once, both
 * after checks that refuse templates and a node's transform.
 */
#include "engine/scene/SceneNode.h"

#include <utility>

#include "engine/scene/Lifecycle.h"
#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"

namespace GantryEngine {

SceneNode::SceneNode(std::string nodeName) : name(std::move(nodeName)) {
  components.push_back(std::make_unique<Transform>());
  transform = static_cast<Transform*>(components.front().get());
  transform->node = this;
}

SceneNode::~SceneNode() {
  // Deleting a child deletes its own children in turn, so the whole tree below goes with this
  // node.
  for (const Transform* child : transform->children) delete &child->GetNode();
}

Ref<SceneNode> SceneNode::Create(std::string name, Transform* parent) {
  auto* node = new SceneNode(std::move(name));
  node->transform->PutIn(parent, parent == nullptr ? &GetScenes().GetPersistent() : parent->GetNode().scene);
  // Taken before the refresh, whose hooks may destroy the node; the handle then reads as none
  // instead of dangling.
  const Ref<SceneNode> created = node;
  if (node->scene != nullptr) GetService<Lifecycle>().Refresh({node});
  return created;
}

std::unique_ptr<SceneNode> SceneNode::CreateApart(std::string name) {
  return std::unique_ptr<SceneNode>(new SceneNode(std::move(name)));
}

void SceneNode::SetScene(Scene* value) {
  // A node already in the scene ends the walk here, so this counts on descendants having the same
  // scene as their parent.
  if (scene == value) return;
  scene = value;
  for (const Transform* child : transform->children) child->GetNode().SetScene(value);
}

void SceneNode::SetLayer(int value) {
  if (value >= 0 && value < Scenes::LAYERS)
    layer = value;
  else
    GetLog().Error(name + " stays in its layer: there is no layer " + std::to_string(value));
}

void SceneNode::SetActive(bool value) {
  if (active == value) return;
  active = value;
  if (scene != nullptr) GetService<Lifecycle>().Refresh({this});
}

void SceneNode::RefreshActive(std::vector<Component*>& changed) {
  const Transform* parent = transform->GetParent();
  // A top node depends on its scene, another one on its parent's result, so the parent must be up
  // to date first. A top node without a scene gets false.
  const bool above = parent != nullptr ? parent->GetNode().activeInScene : scene != nullptr && scene->open;
  const bool inScene = above && active && !ending;
  // An unchanged result cannot alter the nodes below, so the walk stops. With an inactive parent,
  // a child stays false here even if its own flag is true.
  if (inScene == activeInScene) return;
  activeInScene = inScene;
  for (const auto& component : components) changed.push_back(component.get());
  for (const Transform* child : transform->children) child->GetNode().RefreshActive(changed);
}

bool SceneNode::MarkedForDestruction() const {
  const Transform* parent = transform->GetParent();
  return marked || (parent != nullptr && parent->GetNode().MarkedForDestruction());
}

Component& SceneNode::Attach(std::unique_ptr<Component> component) {
  Component& added = *component;
  // Compares exact classes, so a derived one does not count as present. The rejected component is
  // freed on return.
  if (added.UniquePerNode())
    for (const auto& present : components)
      if (!present->marked && !present->ending && typeid(*present) == typeid(added)) return *present;
  added.node = this;
  components.push_back(std::move(component));
  added.OnAdded();
  if (scene != nullptr) GetService<Lifecycle>().Refresh(added);
  return added;
}

Transform& SceneNode::Replace(std::unique_ptr<Transform> replacement) {
  Transform& old = *transform;
  // A plain Transform does not displace a special one, and a second of the same class changes
  // nothing; the replacement is then dropped.
  if (typeid(old) == typeid(*replacement) || typeid(*replacement) == typeid(Transform)) return old;
  transform = replacement.get();
  transform->node = this;
  transform->Follow(old);
  // The new transform takes index 0 and pushes the old one to index 1, which is what the erase
  // below relies on.
  components.insert(components.begin(), std::move(replacement));
  if (scene == nullptr) {
    components.erase(components.begin() + 1);
  } else {
    GetService<Lifecycle>().End(old);
    GetService<Lifecycle>().Refresh(*transform);
  }
  return *transform;
}

namespace {

void CheckInScene(const SceneNode& node) {
  if (node.GetScene() == nullptr)
    throw Solvane::InvalidOperationException(node.GetName() +
                                             " belongs to a template, which cannot be destroyed");
}

void CheckRemovable(const Component& component) {
  CheckInScene(component.GetNode());
  if (&component == &component.GetTransform())
    throw Solvane::InvalidOperationException("The transform of " + component.GetNode().GetName() +
                                             " can only be destroyed with its node");
}

}  // namespace

void Destroy(const Ref<SceneNode>& node, float delay) {
  // Also catches a target that is gone, so the dereference below does not throw.
  if (!node) return;
  CheckInScene(*node);
  GetService<Lifecycle>().Mark(*node, delay);
}

void Destroy(const Ref<Component>& component, float delay) {
  if (!component) return;
  CheckRemovable(*component);
  GetService<Lifecycle>().Mark(*component, delay);
}

void DestroyNow(const Ref<SceneNode>& node) {
  if (!node) return;
  CheckInScene(*node);
  GetService<Lifecycle>().End(*node);
}

void DestroyNow(const Ref<Component>& component) {
  if (!component) return;
  CheckRemovable(*component);
  GetService<Lifecycle>().End(*component);
}

}  // namespace GantryEngine
