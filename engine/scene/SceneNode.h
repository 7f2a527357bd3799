#pragma once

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
  /// A new active node, at the top of the persistent scene or below a parent.
  static Ref<SceneNode> Create(std::string name, Transform* parent = nullptr);

  const std::string& GetName() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  const std::string& GetTag() const { return tag; }
  void SetTag(std::string value) { tag = std::move(value); }
  int GetLayer() const { return layer; }
  void SetLayer(int value) { layer = value; }
  std::string ToString() const override { return name; }

  Transform& GetTransform() const { return *transform; }
  Scene& GetScene() const;

  /// Its own switch; ActiveInHierarchy asks all parents, too. Callbacks follow the second.
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const { return activeInHierarchy; }
  void SetActive(bool value);

  template <class T> Ref<T> AddComponent();
  Ref<Component> AddComponent(const Type& type);

  // The first live component of a class or interface, or none.
  template <class T> Ref<T> GetComponent() const;
  template <class T> Ref<T> GetComponentInParents() const;
  /// This node first, then depth first.
  template <class T> Ref<T> GetComponentInChildren(bool includeInactive = false) const;
  template <class T> std::vector<Ref<T>> GetComponents() const;
  template <class T> std::vector<Ref<T>> GetComponentsInChildren(bool includeInactive = false) const;

  // The same by a type that is known only when the program runs.
  Ref<Component> GetComponent(const Type& type) const;
  Ref<Component> GetComponentInChildren(const Type& type, bool includeInactive = false) const;
  /// By full or short class name, on this node only.
  Ref<Component> GetComponent(std::string_view className) const;

 private:
  friend class Scenes;

  std::string name;
  std::string tag;
  int layer = 0;
  bool activeSelf = true;
  bool activeInHierarchy = false;
  Transform* transform = nullptr;
  Scene* scene = nullptr;
  std::vector<std::unique_ptr<Component>> components;
};

/// Marks for destruction at the end of the frame; until then the object is alive, found and callable. With a delay in
/// seconds of scaled time, the earliest request wins.
void Destroy(const Ref<SceneNode>& node, float delay = 0);
void Destroy(const Ref<Component>& component, float delay = 0);
/// Callbacks run and references end at once.
void DestroyImmediate(const Ref<SceneNode>& node);

}  // namespace GantryEngine
