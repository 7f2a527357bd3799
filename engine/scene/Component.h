#pragma once

// The base of everything that lives on a scene node.
//
// The engine calls these hooks, each inside a barrier that logs what it throws and lets the frame go on:
//
//   OnCreate     when the node first becomes active, parents first; others may find and call it before that
//   OnEnable     after every OnCreate of an instantiated tree; again whenever it becomes active and enabled
//   OnStart      once, before the first update, when its creator has set its fields
//   OnUpdate, OnLateUpdate    once a frame while active and enabled, in the order of creation
//   OnDisable, OnDestroy      OnDestroy only if OnCreate was called
//
// The empty OnUpdate and OnLateUpdate here take the component off the engine's list, so that only those that
// do something are called: an override never calls them.
//
// Everything may be destroyed, disabled, moved or created from inside every hook. The memory of what was
// destroyed stays until no hook runs any more, so a hook may finish after destroying its own component.

#include <cstdint>
#include <utility>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace GantryEngine {

template <class T>
class Class;
class SceneNode;
class Transform;

class Component : public Object {
public:
  ~Component() override;
  static void Describe(Class<Component>& c);

  /// Not yet there in the constructor.
  SceneNode& GetNode() const { return *node; }
  Transform& GetTransform() const;

  /// The component's own switch.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  /// Enabled on a node that is active with all its parents.
  bool ActiveAndEnabled() const;

  /// The node's name and the registered class: "Engine (GantryEngine.AudioSource)".
  std::string ToString() const override;

  /// Whether a node has one at most: adding another gives the one that is there.
  virtual bool UniquePerNode() const { return false; }

  /// Runs the first part at once, the rest frame by frame until it ends, the node becomes inactive or the
  /// component is destroyed. On an inactive node nothing runs, and an error is logged.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopAllRoutines();

  /// As soon as it is on its node, which other hooks don't know: in templates, too. It may add components.
  virtual void OnAdded() {}
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnUpdate();
  virtual void OnLateUpdate();
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  /// True when the application goes to the background, false when it returns; once false at the start.
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}

protected:
  Component();

private:
  friend class Lifecycle;
  friend class SceneNode;

  SceneNode* node = nullptr;
  std::uint64_t number;  // rises with every component made: the order of updates
  bool enabled = true;
  bool created = false;      // OnCreate was called, and OnDestroy was not
  bool active = false;       // OnEnable was called, and OnDisable not since
  bool started = false;      // OnStart was called
  bool marked = false;       // to be destroyed at the end of the frame
  bool ending = false;       // is being destroyed, or is gone
  bool updates = true;       // false once the empty OnUpdate was met
  bool lateUpdates = true;   // the same for OnLateUpdate
  bool hasRoutines = false;  // some were started on it
};

/// A callback that does nothing once its component is gone: what a screen hands to whoever may outlive it.
template <class T, class F>
auto Bound(T* component, F function) {
  return [target = Ref<T>(component), function = std::move(function)](auto&&... arguments) {
    if (target) function(std::forward<decltype(arguments)>(arguments)...);
  };
}

}  // namespace GantryEngine
