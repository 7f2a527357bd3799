#pragma once

// The base of everything that lives on a scene node.
//
// The engine calls the hooks below; each runs inside a barrier that logs what it throws and lets the frame go on.
//   OnCreate    when the node first becomes active; parents first. Others may find and call the component before that.
//   OnEnable    after the OnCreate of the whole instantiated tree; again whenever it becomes active and enabled
//   OnStart     once, before the first update: its creator has set fields by then
//   OnUpdate, OnLateUpdate   once a frame while active and enabled
//   OnDisable, OnDestroy     OnDestroy only if OnCreate ran
// The empty bodies here take the component off the engine's list, so that only those that do something are called: an
// override never calls them.

#include <functional>

#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace GantryEngine {

class SceneNode;
class Transform;

class Component : public Object {
 public:
  ~Component() override;

  SceneNode& GetNode() const { return *node; }
  Transform& GetTransform() const;

  /// The component's own switch.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool value);
  /// Enabled on a node that is active with all its parents.
  bool ActiveAndEnabled() const;

  std::string ToString() const override;

  /// Runs the first part at once, the rest frame by frame until it ends, the node becomes inactive or the component is
  /// destroyed.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopAllRoutines();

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

 private:
  friend class SceneNode;
  friend class Scenes;

  SceneNode* node = nullptr;
  bool enabled = true;
};

/// A callback that does nothing once its component is gone: what a screen hands to whoever may outlive it.
template <class T, class F>
auto Bound(T* component, F function) {
  return [target = Ref<T>(component), function = std::move(function)](auto&&... arguments) {
    if (target) function(std::forward<decltype(arguments)>(arguments)...);
  };
}

}  // namespace GantryEngine
