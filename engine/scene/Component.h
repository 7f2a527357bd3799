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
// A class that overrides neither OnUpdate nor OnLateUpdate costs nothing per frame. An override may call its
// base class's hook.
//
// Everything may be destroyed, disabled, moved or created from inside every hook. The memory of what was
// destroyed stays until no hook runs any more, so a hook may finish after destroying its own component.

#include <concepts>
#include <cstdint>
#include <memory>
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

  /// The node that carries this component; not available in the constructor.
  SceneNode& GetNode() const { return *node; }
  Transform& GetTransform() const;

  /// The component's own enabled flag, regardless of its node.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  /// Whether the component is enabled and its node is active in its scene.
  bool ActiveAndEnabled() const;

  /// The node's name and the registered class: "Engine (GantryEngine.AudioSource)".
  std::string ToString() const override;

  /// Whether a node may have only one of this class; adding another returns the existing one.
  virtual bool UniquePerNode() const { return false; }

  /// Starts a coroutine: it runs to its first wait at once, then frame by frame until it ends, the node
  /// becomes inactive or the component is destroyed. On an inactive node it logs an error instead.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopAllRoutines();

  /// Called when the component is attached to its node; unlike other hooks, also in templates. It may add
  /// components.
  virtual void OnAdded() {}
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  /// Called with true when the application goes to the background, with false when it returns and once at the
  /// start.
  virtual void OnPaused(bool /*paused*/) {}
  virtual void OnQuit() {}

protected:
  Component();

private:
  friend class Lifecycle;
  friend class SceneNode;
  template <class T>
  friend std::unique_ptr<T> MakeComponent();

  SceneNode* node = nullptr;
  std::uint64_t number;  // rises with every component made: the order of updates
  bool enabled = true;
  bool created = false;      // OnCreate was called, and OnDestroy was not
  bool active = false;       // OnEnable was called, and OnDisable not since
  bool started = false;      // OnStart was called
  bool marked = false;       // to be destroyed at the end of the frame
  bool ending = false;       // is being destroyed, or is gone
  bool updates = true;       // its class overrides OnUpdate
  bool lateUpdates = true;   // the same for OnLateUpdate
  bool hasRoutines = false;  // some were started on it
};

/// Constructs a component and records which update hooks its class has. Use SceneNode::AddComponent instead.
template <class T>
std::unique_ptr<T> MakeComponent() {
  // The address of an inherited hook has the type of the class that declares it.
  using EmptyHook = void (Component::*)();
  auto made = std::make_unique<T>();
  Component& component = *made;
  component.updates = !requires {
    { &T::OnUpdate } -> std::same_as<EmptyHook>;
  };
  component.lateUpdates = !requires {
    { &T::OnLateUpdate } -> std::same_as<EmptyHook>;
  };
  return made;
}

/// Wraps a callback so that it does nothing once the component is destroyed.
template <class T, class F>
auto Bound(T* component, F function) {
  return [target = Ref<T>(component), function = std::move(function)](auto&&... arguments) {
    if (target) function(std::forward<decltype(arguments)>(arguments)...);
  };
}

}  // namespace GantryEngine
