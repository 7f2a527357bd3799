/*
 * Keeps the persistent scene and the requested ones and moves them through their lives. Load just
 * lists an empty scene; ReadRequested later has the reader build its trees, puts them at the top
 * and wakes them together. Unload marks the nodes and parks the scene in `unloaded`, and Clean
 * ends the nodes before it frees the scenes. Searches walk the persistent scene first, then the
 * others in the order of request.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Log.h"

namespace GantryEngine {

Scenes::Scenes() : persistent(new Scene("Persistent")) {
  // Nothing is read for this scene, and it stays out of `scenes`, so ReadRequested and Unload do
  // not touch it.
  persistent->loaded = true;
  for (const auto& [layer, name] : Layers::NAMES) layerNames[layer] = name;
}

// --- Loading and unloading ---

Ref<Scene> Scenes::Load(std::string name) {
  scenes.emplace_back(new Scene(std::move(name)));
  return scenes.back().get();
}

void Scenes::ReadRequested() {
  // Handles are collected first because hooks that run during a read may load or unload scenes and
  // so change `scenes`. One unloaded meanwhile reads as none and is skipped.
  std::vector<Ref<Scene>> requested;
  for (const auto& scene : scenes)
    if (!scene->loaded) requested.emplace_back(scene.get());
  for (const auto& scene : requested)
    if (scene) Read(*scene);
}

void Scenes::Read(Scene& scene) {
  std::vector<std::unique_ptr<SceneNode>> trees;
  bool read = false;
  GetLog().Guard(&scene, [&] {
    if (!reader) throw Solvane::InvalidOperationException("Nothing reads stored scenes");
    trees = reader(scene.name);
    read = true;
  });
  if (!read) {
    Unload(&scene);
    return;
  }
  // The trees are all in place before the first one wakes, so hooks can find nodes in the others.
  std::vector<SceneNode*> tops;
  for (auto& tree : trees) tops.push_back(&PutAtTop(std::move(tree), scene));
  GetService<Lifecycle>().Refresh(tops);
  if (!scene.Alive()) return;  // unloaded by one of its own nodes
  scene.loaded = true;
}

void Scenes::Unload(const Ref<Scene>& scene) {
  // None, the persistent scene and one already unloaded are not in the list and are ignored.
  const auto place = std::ranges::find(scenes, scene.Get(), &std::unique_ptr<Scene>::get);
  if (place == scenes.end()) return;
  for (const Transform* root : (*place)->roots) Destroy(&root->GetNode());
  (*place)->EndLife();
  // Kept in memory because its nodes still hold a plain pointer to it.
  unloaded.push_back(std::move(*place));
  scenes.erase(place);
}

std::vector<Ref<Scene>> Scenes::GetAll() const {
  std::vector<Ref<Scene>> all;
  for (const auto& scene : scenes) all.emplace_back(scene.get());
  return all;
}

Ref<Scene> Scenes::Get(std::string_view name) const {
  for (const auto& scene : scenes)
    if (scene->name == name) return scene.get();
  return nullptr;
}

SceneNode& Scenes::PutAtTop(std::unique_ptr<SceneNode> tree, Scene& scene) {
  SceneNode& top = *tree.release();
  top.GetTransform().PutIn(nullptr, &scene);
  return top;
}

Ref<SceneNode> Scenes::Place(std::unique_ptr<SceneNode> tree, Scene* scene) {
  SceneNode& top = PutAtTop(std::move(tree), scene == nullptr ? *persistent : *scene);
  const Ref<SceneNode> placed = &top;
  GetService<Lifecycle>().Refresh({&top});
  return placed;
}

// Hooks of ending nodes may unload further scenes, so the loop goes by index and reads the size of
// `unloaded` anew each time.
void Scenes::Clean() {
  GetService<Lifecycle>().EndMarked();
  // What has come to the top of an unloaded scene meanwhile goes, too.
  for (std::size_t i = 0; i < unloaded.size(); ++i) Empty(*unloaded[i]);
  GetService<Lifecycle>().FreeMemory();
  unloaded.clear();
}

void Scenes::Empty(Scene& scene) {
  // Starts over from the front each time, since hooks may add or remove top nodes meanwhile.
  while (!scene.roots.empty()) {
    GetService<Lifecycle>().End(scene.roots.front()->GetNode());
    GetService<Lifecycle>().EndMarked();
  }
}

void Scenes::Close() {
  persistent->open = false;
  while (!scenes.empty()) Unload(scenes.back().get());
  Empty(*persistent);
  Clean();
}

// --- Finding ---

std::vector<Transform*> Scenes::GetAllRoots() const {
  std::vector<Transform*> all = persistent->roots;
  for (const auto& scene : scenes) all.insert(all.end(), scene->roots.begin(), scene->roots.end());
  return all;
}

void Scenes::VisitAll(bool includeInactive, const std::function<bool(const SceneNode&)>& visit) const {
  for (const Transform* root : GetAllRoots()) {
    const SceneNode& node = root->GetNode();
    // Visit does not test the flag of the node it starts from, so a top node is tested here.
    if ((includeInactive || node.Active()) && node.Visit(includeInactive, visit)) return;
  }
}

void Scenes::Tell(const std::function<void(Component&)>& call) {
  GetService<Lifecycle>().Tell(GetAllRoots(), call);
}

Ref<SceneNode> Scenes::Find(const std::string& (SceneNode::*read)() const, std::string_view text) const {
  Ref<SceneNode> found;
  VisitAll(false, [&](const SceneNode& node) {
    // The way through the transform gives a non-const node from the const one that is visited.
    if ((node.*read)() == text) found = &node.GetTransform().GetNode();
    return bool(found);
  });
  return found;
}

// --- Layers ---

void Scenes::SetLayerName(int layer, std::string name) { layerNames.at(layer) = std::move(name); }

int Scenes::GetLayer(std::string_view name) const {
  const auto place = std::ranges::find(layerNames, name);
  // A layer without a name holds an empty string, which an empty search would match; it gives -1
  // instead. Of equal names the lowest number wins.
  return place == layerNames.end() || name.empty() ? -1 : static_cast<int>(place - layerNames.begin());
}

}  // namespace GantryEngine
