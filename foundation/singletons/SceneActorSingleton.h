#pragma once

// The base of every manager: a component of which one is meant to live.
//
//   class SoundManager : public SceneActorSingleton<SoundManager> {
//   protected:
//     void Initialize() override;   // once, when it wakes or is first asked for
//   };
//   SoundManager::Instance()->PlayUISound(click);
//
// Where a manager may be missing (start-up, teardown, test scenes), ask IsReady or use IfAvailable.
//
// A second one logs an error and stays alive without a job. Its destruction makes the class start over: the
// next call finds the first one again and initialises it once more.

#include <typeinfo>

#include "engine/scene/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Statics.h"
#include "foundation/Engine.h"

namespace Solvane {

/// TypeOf would name the class, too, but compile its whole description into every file that asks for an
/// instance.
void LogMissingSingleton(const std::type_info& identity);

template <class T>
class SceneActorSingleton : public Component {
public:
  /// The instance, searched in the scenes if none has woken yet. A missing one is logged and gives none.
  static Ref<T> Instance();
  /// Whether one is registered and alive; searches nothing.
  static bool IsReady() { return bool(instance); }
  /// Like IsReady, but also true for an instance that has not woken yet.
  static bool IsAvailable() { return IsReady() || Find(); }
  template <class F>
  static void IfAvailable(F&& action) {
    if (IsAvailable()) std::forward<F>(action)(*Instance());
  }
  /// Destroys the instance with its node at the end of the frame.
  static void Dispose();

  void OnCreate() final;
  void OnDestroy() final;

protected:
  virtual void Initialize() {}
  virtual void Destroy() {}

  static bool Destroyed() { return !IsReady(); }

private:
  static Ref<T> Find() {
    const auto found = GetScenes().FindComponent<T>();
    return found && !Self(*found).over ? found : nullptr;
  }
  static void InitializeOnce(T& component);
  static SceneActorSingleton& Self(T& component) { return component; }

  inline static Ref<T> instance;
  inline static Ref<T> initialized;
  inline static bool initializedAtLeastOnce = false;

  bool over = false;  // others that end with it may still ask for it
};

template <class T>
Ref<T> SceneActorSingleton<T>::Instance() {
  if (!instance) instance = Find();
  if (instance)
    InitializeOnce(*instance);
  else if (!initializedAtLeastOnce)
    LogMissingSingleton(typeid(T));
  return instance;
}

template <class T>
void SceneActorSingleton<T>::Dispose() {
  if (instance) GantryEngine::Destroy(&instance->GetNode());
  instance = nullptr;
}

template <class T>
void SceneActorSingleton<T>::OnCreate() {
  T& self = static_cast<T&>(*this);
  if (!instance)
    instance = &self;
  else if (instance.Get() != &self)
    GetLog().Error("Two instances of the same singleton '" + ToString() + "'");
  InitializeOnce(self);
}

template <class T>
void SceneActorSingleton<T>::OnDestroy() {
  Destroy();
  over = true;
  instance = initialized = nullptr;
}

template <class T>
void SceneActorSingleton<T>::InitializeOnce(T& component) {
  if (initialized) return;
  initialized = &component;  // first, since Initialize may ask for the instance
  initializedAtLeastOnce = true;
  ResetWhenHostEnds([] { initializedAtLeastOnce = false; });
  Self(component).Initialize();
}

}  // namespace Solvane
