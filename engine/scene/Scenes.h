#pragma once

// The loaded scenes and what lives in them: loading, waking, updating, destroying, finding.

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneNode.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

/// A tree of nodes that is loaded and unloaded as a whole.
class Scene final : public Object {
public:
  /// Whether the scene has been read and its components created.
  bool Loaded() const { return loaded; }
  const std::vector<Transform*>& GetRoots() const { return roots; }
  std::string ToString() const override { return name; }

private:
  friend class Scenes;
  friend class SceneNode;
  friend class Transform;

  explicit Scene(std::string sceneName) : name(std::move(sceneName)) {}

  std::string name;
  bool loaded = false;
  bool open = true;  // false at the end of the program: nothing new wakes at its top
  std::vector<Transform*> roots;
};

class Scenes {
public:
  Scenes();

  /// Builds the nodes of a stored scene, outside any scene (see SceneNode::CreateApart). Throws for an
  /// unknown name.
  using Reader = std::function<std::vector<std::unique_ptr<SceneNode>>(const std::string& name)>;
  void SetReader(Reader value) { reader = std::move(value); }

  /// Adds a stored scene to what is there. It is read at the start of the next frame; a scene that cannot be
  /// read is logged and leaves the list.
  Ref<Scene> Load(std::string name);
  /// Unloads a scene: its nodes are destroyed at the end of the frame. A pending load is cancelled.
  void Unload(const Ref<Scene>& scene);
  /// All scenes in the order of their requests, including those still loading, but not the persistent one.
  std::vector<Ref<Scene>> GetAll() const;
  /// The first scene with this name, or none.
  Ref<Scene> Get(std::string_view name) const;
  /// The scene of the nodes that code creates. It is never unloaded.
  Scene& GetPersistent() const { return *persistent; }

  /// Puts a tree that was made apart at the top of a scene (none: the persistent one) and wakes it: every
  /// OnCreate, parents first, then every OnEnable, before this returns.
  Ref<SceneNode> Place(std::unique_ptr<SceneNode> tree, Scene* scene = nullptr);

  /// The first live component of a class or interface in all scenes, woken or not, or none.
  template <class T>
  Ref<T> FindComponent() const;
  /// The first active node of that name or tag in all scenes, or none.
  Ref<SceneNode> FindNode(std::string_view name) const { return Find(&SceneNode::GetName, name); }
  Ref<SceneNode> FindNodeWithTag(std::string_view tag) const { return Find(&SceneNode::GetTag, tag); }

  // Layers are numbers from 0 to 31; Layers.h lists the names that they start with.
  static constexpr int LAYERS = 32;
  void SetLayerName(int layer, std::string name);
  /// The number of the layer with this name, or -1.
  int GetLayer(std::string_view name) const;

private:
  friend class Host;

  void ReadRequested();
  void Read(Scene& scene);
  /// Calls a function on every created component whose node is active.
  void Tell(const std::function<void(Component&)>& call);
  /// Carries out all destructions that are due.
  void Clean();
  /// Destroys everything.
  void Close();
  void Empty(Scene& scene);

  SceneNode& PutAtTop(std::unique_ptr<SceneNode> tree, Scene& scene);
  std::vector<Transform*> GetAllRoots() const;
  /// Visits every node of every scene, until `visit` returns true.
  void VisitAll(bool includeInactive, const std::function<bool(const SceneNode&)>& visit) const;
  Ref<SceneNode> Find(const std::string& (SceneNode::*read)() const, std::string_view text) const;

  std::unique_ptr<Scene> persistent;
  std::vector<std::unique_ptr<Scene>> scenes;
  std::vector<std::unique_ptr<Scene>> unloaded;  // until their nodes are gone
  std::array<std::string, LAYERS> layerNames;
  Reader reader;
};

template <class T>
Ref<T> Scenes::FindComponent() const {
  Ref<T> found;
  VisitAll(true, [&](const SceneNode& node) { return bool(found = node.GetComponent<T>()); });
  return found;
}

inline Scenes& GetScenes() { return GetService<Scenes>(); }

}  // namespace GantryEngine
