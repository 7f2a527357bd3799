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
  /// Call after nodes were placed, moved, activated or deactivated. Sends OnCreate to what became active,
  /// parents first, then OnEnable or OnDisable where due.
  void Refresh(const std::vector<SceneNode*>& tops);
  /// Like the above, for one component that was added, enabled or disabled.
  void Refresh(Component& component);

  /// Calls OnStart on all newly active components, including those activated meanwhile.
  void Start();
  void Update();
  void LateUpdate();
  /// Calls a function on every created component whose node is active.
  void Tell(const std::vector<Transform*>& tops, const std::function<void(Component&)>& call);

  /// Schedules destruction for the end of the frame, or after a delay in seconds of scaled time.
  void Mark(SceneNode& node, float delay);
  void Mark(Component& component, float delay);
  /// Destroys at once: the hooks run and all references become none.
  void End(SceneNode& top);
  void End(Component& component);
  /// Destroys everything that is marked or due, including what the hooks mark meanwhile.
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
  void CallLastHooks(Component& component);
  void Remove(Component& component);
  void EndLives(SceneNode& node);
  template <void (Component::*HOOK)()>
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
