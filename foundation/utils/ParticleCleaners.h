#pragma once

// Three ways to remove a particle effect once nothing is left of it.

#include "engine/drawing/ParticleSystem.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Sits on the effect's node and destroys the root, which is that node by default.
class ParticleSystemAutoDestroy : public Component {
public:
  static void Describe(Class<ParticleSystemAutoDestroy>& c);
  void OnCreate() override;
  void OnUpdate() override;

  Ref<SceneNode> root;

private:
  Ref<ParticleSystem> ps;
};

/// Sits on a node of its own, so that it works with any effect.
class ParticlesDestroyer : public Component {
public:
  /// Destroys the target when its effect has died, with the effects below it if `recursive`, or after so many
  /// seconds of scaled time.
  static Ref<ParticlesDestroyer> Create(const Ref<SceneNode>& destroyTarget,
                                        const Ref<ParticleSystem>& particleSystem, bool recursive,
                                        float timeout, bool destroyContainer = true);

  void DestroyOnDead(const Ref<SceneNode>& destroyTarget, const Ref<ParticleSystem>& particleSystem,
                     bool recursive, float timeout, bool destroyContainer = true);
  /// Cancels the pending destruction.
  void Removing() { StopAllRoutines(); }

private:
  Routine Wait(Ref<SceneNode> destroyTarget, Ref<ParticleSystem> particleSystem, bool recursive,
               float timeout, bool destroyContainer);
};

/// Sits on the effect's node and checks every half second of scaled time.
class AutoDestroyParticle : public Component {
public:
  static void Describe(Class<AutoDestroyParticle>& c);
  void OnEnable() override;

  bool onlyDeactivate = false;

private:
  Routine Wait();
};

}  // namespace Solvane
