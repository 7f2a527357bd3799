#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

class Scene;
struct Type;

/// A named node of the scene tree with its components.
class SceneNode final : public Object {
public:
  /// Creates an active node, below a parent or at the top of the persistent scene.
  static Ref<SceneNode> Create(std::string name, Transform* parent = nullptr);
  /// Creates a node outside any scene: the root of a template or of an unfinished copy (see Scenes::Place).
  /// No hooks run in it, but it can be searched and changed. The caller owns it and all its descendants.
  static std::unique_ptr<SceneNode> CreateApart(std::string name);
  ~SceneNode() override;
  static void Describe(Class<SceneNode>& c);

  const std::string& GetName() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  const std::string& GetTag() const { return tag; }
  void SetTag(std::string value) { tag = std::move(value); }
  int GetLayer() const { return layer; }
  /// Sets the layer, from 0 to 31. Other values are logged and ignored.
  void SetLayer(int value);
  std::string ToString() const override { return name; }

  Transform& GetTransform() const { return *transform; }
  /// The node's scene; null for a node of a template.
  Scene* GetScene() const { return scene; }

  /// The node's own active flag. ActiveInScene also considers its ancestors, and decides about hooks.
  bool Active() const { return active; }
  bool ActiveInScene() const { return activeInScene; }
  void SetActive(bool value);
  /// Whether the node or an ancestor will be destroyed at the end of this frame.
  bool MarkedForDestruction() const;

  /// Adds a component. On an active node, its OnCreate and OnEnable run before this returns.
  template <class T>
  Ref<T> AddComponent();
  Ref<Component> AddComponent(const Type& type);

  // These find the first live component of a class or interface, or none. Searches in children skip inactive
  // nodes and their descendants unless asked otherwise.
  template <class T>
  Ref<T> GetComponent() const;
  /// Searches this node, then its ancestors.
  template <class T>
  Ref<T> GetComponentInParents() const;
  /// Searches this node, then its descendants depth first.
  template <class T>
  Ref<T> GetComponentBelow(bool includeInactive = false) const;
  template <class T>
  std::vector<Ref<T>> GetComponents() const;
  template <class T>
  std::vector<Ref<T>> GetComponentsBelow(bool includeInactive = false) const;
  /// All components of the node, in the order in which they were added; the transform is the first.
  const std::vector<std::unique_ptr<Component>>& GetComponents() const { return components; }

  // The same searches by a run-time type.
  Ref<Component> GetComponent(const Type& type) const;
  Ref<Component> GetComponentBelow(const Type& type, bool includeInactive = false) const;
  /// Finds a component on this node by its full or short class name.
  Ref<Component> GetComponent(std::string_view className) const;

  /// Calls `visit(const SceneNode&)` for this node and those below it, depth first, until it returns true.
  template <class F>
  bool Visit(bool includeInactive, F&& visit) const;

private:
  friend class Lifecycle;
  friend class Scenes;
  friend class Transform;

  explicit SceneNode(std::string nodeName);
  /// Attaches a component and returns it, or returns the existing one of a class that is unique per node.
  Component& Attach(std::unique_ptr<Component> component);
  Transform& Replace(std::unique_ptr<Transform> replacement);
  void SetScene(Scene* value);
  /// Brings activeInScene up to date and lists the components for which it changed, parents first.
  void RefreshActive(std::vector<Component*>& changed);

  std::string name;
  std::string tag;
  int layer = 0;
  bool active = true;
  bool activeInScene = false;
  bool marked = false;  // to be destroyed at the end of the frame
  bool ending = false;  // is being destroyed, or is gone
  Transform* transform = nullptr;
  Scene* scene = nullptr;
  std::vector<std::unique_ptr<Component>> components;
};

/// Marks for destruction at the end of the frame; until then the object is alive, found and callable. With a
/// delay in seconds of scaled time, the earliest request wins. None and what is gone already are ignored.
void Destroy(const Ref<SceneNode>& node, float delay = 0);
void Destroy(const Ref<Component>& component, float delay = 0);
/// Destroys at once: the hooks run and all references become none.
void DestroyNow(const Ref<SceneNode>& node);
void DestroyNow(const Ref<Component>& component);

template <class T>
Ref<T> SceneNode::AddComponent() {
  auto component = MakeComponent<T>();
  if constexpr (std::derived_from<T, Transform>)
    return static_cast<T*>(&Replace(std::move(component)));
  else
    return static_cast<T*>(&Attach(std::move(component)));
}

template <class F>
bool SceneNode::Visit(bool includeInactive, F&& visit) const {
  if (visit(*this)) return true;
  const auto& children = transform->GetChildren();
  for (std::size_t i = 0; i < children.size(); ++i) {
    const SceneNode& child = children[i]->GetNode();
    if ((includeInactive || child.active) && child.Visit(includeInactive, visit)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneNode::GetComponent() const {
  for (const auto& component : components)
    if (const Ref<T> found = Ref<Component>(component.get()).As<T>()) return found;
  return nullptr;
}

template <class T>
Ref<T> SceneNode::GetComponentInParents() const {
  for (const Transform* place = transform; place != nullptr; place = place->GetParent())
    if (const Ref<T> found = place->GetNode().GetComponent<T>()) return found;
  return nullptr;
}

template <class T>
Ref<T> SceneNode::GetComponentBelow(bool includeInactive) const {
  Ref<T> found;
  Visit(includeInactive, [&](const SceneNode& node) { return bool(found = node.GetComponent<T>()); });
  return found;
}

template <class T>
std::vector<Ref<T>> SceneNode::GetComponents() const {
  std::vector<Ref<T>> found;
  for (const auto& component : components)
    if (const Ref<T> match = Ref<Component>(component.get()).As<T>()) found.push_back(match);
  return found;
}

template <class T>
std::vector<Ref<T>> SceneNode::GetComponentsBelow(bool includeInactive) const {
  std::vector<Ref<T>> found;
  Visit(includeInactive, [&](const SceneNode& node) {
    const auto own = node.GetComponents<T>();
    found.insert(found.end(), own.begin(), own.end());
    return false;
  });
  return found;
}

}  // namespace GantryEngine
