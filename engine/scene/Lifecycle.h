#pragma once

// Calls the hooks of components at the right time, and carries out destructions.
//
// Any hook may change everything. So the components concerned are gathered first, and each one is looked at
// again when its turn comes. Pointers in such a list stay good: memory is freed only while no hook runs.

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/SceneNode.h"

namespace GantryEngine {

class Lifecycle {
public:
  /// After nodes were placed, moved or switched: what became active, with all below it, gets OnCreate,
  /// parents first, and then everything OnEnable or OnDisable as is due.
  void Refresh(const std::vector<SceneNode*>& tops);
  /// The same for one component that was added or switched.
  void Refresh(Component& component);

  /// OnStart of all that became active, also while this runs.
  void Start();
  void Update();
  void LateUpdate();
  /// Calls something on every component that has woken and whose node is active.
  void Tell(const std::vector<Transform*>& tops, const std::function<void(Component&)>& call);

  /// To be destroyed at the end of the frame, or after so many seconds of scaled time.
  void Mark(SceneNode& node, float delay);
  void Mark(Component& component, float delay);
  /// Hooks run and references end at once.
  void End(SceneNode& top);
  void End(Component& component);
  /// Ends what is marked or due, until there is no more.
  void EndMarked();
  void FreeMemory();

private:
  struct Delayed {
    Ref<Object> target;
    double start;
    float delay;
  };

  void Create(Component& component);
  void Switch(Component& component);
  void Destroy(Component& component);
  void Remove(Component& component);
  void EndLives(SceneNode& node);
  template <void (Component::*HOOK)(), bool Component::*WANTED>
  void CallEach(std::vector<Ref<Component>>& components);

  std::vector<Ref<Component>> starting;
  std::vector<Ref<Component>> updated;      // in order of creation
  std::vector<Ref<Component>> lateUpdated;  // the same
  std::uint64_t newest = 0;                 // the highest number in these two

  std::vector<Ref<Object>> marked;
  std::vector<Delayed> delayed;
  std::vector<std::unique_ptr<SceneNode>> endedNodes;
  std::vector<std::unique_ptr<Component>> endedComponents;
};

}  // namespace GantryEngine
