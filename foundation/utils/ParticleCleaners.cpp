/*
 * Removes particle effects by polling whether they are alive. ParticleSystemAutoDestroy asks in
 * its update, while the other two wait in routines: ParticlesDestroyer frame by frame with a time
 * limit, AutoDestroyParticle at intervals. The last can also switch its node off instead of
 * destroying it.
 */
#include "foundation/utils/ParticleCleaners.h"

#include "engine/registry/Value.h"
#include "engine/scene/Log.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"

namespace Solvane {

void ParticleSystemAutoDestroy::Describe(Class<ParticleSystemAutoDestroy>& c) {
  c.Name("Solvane.Utils.ParticleSystemAutoDestroy").Field<&ParticleSystemAutoDestroy::root>("root");
}

void ParticleSystemAutoDestroy::OnCreate() {
  if (!root) root = &GetNode();
  ps = GetNode().GetComponent<ParticleSystem>();
  if (!ps) GetLog().Error("The particle system is missing on " + GetNode().GetName());
}

void ParticleSystemAutoDestroy::OnUpdate() {
  // Without a particle system, OnCreate has logged an error and the root is left alone.
  if (ps && !ps->IsAlive()) Destroy(root);
}

Ref<ParticlesDestroyer> ParticlesDestroyer::Create(const Ref<SceneNode>& destroyTarget,
                                                   const Ref<ParticleSystem>& particleSystem, bool recursive,
                                                   float timeout, bool destroyContainer) {
  const auto destroyer = SceneNode::Create("particlesDestroyer")->AddComponent<ParticlesDestroyer>();
  destroyer->DestroyOnDead(destroyTarget, particleSystem, recursive, timeout, destroyContainer);
  return destroyer;
}

void ParticlesDestroyer::DestroyOnDead(const Ref<SceneNode>& destroyTarget,
                                       const Ref<ParticleSystem>& particleSystem, bool recursive,
                                       float timeout, bool destroyContainer) {
  // A wait that is already running goes on beside the new one; Removing ends both.
  StartRoutine(Wait(destroyTarget, particleSystem, recursive, timeout, destroyContainer));
}

// The references are taken by value, because the routine lives on after DestroyOnDead has returned
// and its arguments may be gone.
Routine ParticlesDestroyer::Wait(Ref<SceneNode> destroyTarget, Ref<ParticleSystem> particleSystem,
                                 bool recursive, float timeout, bool destroyContainer) {
  // A missing system ends the wait like a dead one, and a timeout of 0 skips it. With a timeout of
  // 1 and frames of 0.4 seconds, the fourth check sees 1.2 and stops.
  for (float elapsed = 0; elapsed < timeout && particleSystem && particleSystem->IsAlive(recursive);) {
    elapsed += GetTime().GetDeltaTime();
    co_yield Frame{};
  }
  Destroy(destroyTarget);
  if (destroyContainer) Destroy(&GetNode());
}

void AutoDestroyParticle::Describe(Class<AutoDestroyParticle>& c) {
  c.Name("AutoDestroyParticle").Field<&AutoDestroyParticle::onlyDeactivate>("OnlyDeactivate");
}

void AutoDestroyParticle::OnEnable() { StartRoutine(Wait()); }

Routine AutoDestroyParticle::Wait() {
  // Waits before the first check, so the effect stays for at least half a second, even when it is
  // not alive at the start.
  do co_yield Seconds{0.5F};
  while (GetNode().GetComponent<ParticleSystem>()->IsAlive());
  if (onlyDeactivate)
    GetNode().SetActive(false);
  else
    Destroy(&GetNode());
}

}  // namespace Solvane
