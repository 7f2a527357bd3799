// Steps that make, stop and remove particle effects. What removes an effect lives apart from the task.

#include <algorithm>

#include "engine/drawing/ParticleSystem.h"
#include "engine/resources/Instantiate.h"
#include "foundation/startup/AssetsManager.h"
#include "foundation/utils/GantryUtils.h"
#include "foundation/utils/ParticleCleaners.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

constexpr float DESTROYER_TIMEOUT = 50;  // seconds

// Looks on the node and below it. The result is empty when there is no node or no particle system,
// so callers have to test it.
Ref<ParticleSystem> GetParticles(const Value& source) {
  const auto node = TaskUtils::GetNode(source);
  return node ? node->GetComponentBelow<ParticleSystem>() : nullptr;
}

// An effect that has been destroyed counts as dead, so waiting for it ends.
bool IsAlive(const Ref<ParticleSystem>& particles) { return particles && particles->IsAlive(); }

/// The offset of a grid point across the box. A single point stands at the first side.
float GetOffset(float size, int step, int last) {
  // A size of 4 with a last step of 2 gives -2, 0 and 2. The maximum keeps a last step of 0 from
  // dividing by zero.
  return -size / 2 + size * static_cast<float>(step) / static_cast<float>(std::max(last, 1));
}

/// A grid of effects in a box that is turned like the anchor.
std::vector<Ref<ParticleSystem>> SpawnGrid(SubTask& step) {
  const auto anchor = step.TryGetParameterValue<Ref<Transform>>("anchor");
  const auto center = step.TryGetParameterValue<Vector3>("center");
  const auto size = step.TryGetParameterValue<Vector3>("size");
  const auto blueprint = step.TryGetParameterValue<Ref<SceneNode>>("blueprint");
  // These are the last indices, not counts: 2, 0 and 1 make 3 * 1 * 2 = 6 effects. Zero still
  // gives one point along its direction, while a negative number in any of them gives no effects
  // at all.
  const int lastX = step.TryGetParameterValue<int>("stepX");
  const int lastY = step.TryGetParameterValue<int>("stepY");
  const int lastZ = step.TryGetParameterValue<int>("stepZ");

  std::vector<Ref<ParticleSystem>> effects;
  for (int x = 0; x <= lastX; ++x)
    for (int y = 0; y <= lastY; ++y)
      for (int z = 0; z <= lastZ; ++z) {
        // Only the anchor's directions are used, not its position, so `center` alone decides where
        // the box stands.
        const Vector3 point = center + anchor->GetRight() * GetOffset(size.x, x, lastX) +
                              anchor->GetUp() * GetOffset(size.y, y, lastY) +
                              anchor->GetForward() * GetOffset(size.z, z, lastZ);
        const auto node = Instantiate(blueprint, point, Quaternion{});
        // The cleaner sits on the copy itself, so it does not depend on this step still running.
        node->AddComponent<AutoDestroyParticle>();
        effects.push_back(node->GetComponent<ParticleSystem>());
      }
  return effects;
}

Routine SpawnParticles(SubTask& step) {
  const bool wait = step.TryGetParameterValue("waitForCompletion", true);
  const auto effects = SpawnGrid(step);
  // The effects are tested before the frame is given up, so the step takes one frame even if none
  // is alive or the grid is empty. Without waiting it takes none.
  for (bool waiting = wait; waiting;) {
    waiting = std::ranges::any_of(effects, IsAlive);
    co_yield Frame{};
  }
}

Routine SpawnSingleParticle(SubTask& step) {
  auto blueprint = step.TryGetParameterValue<Ref<SceneNode>>("blueprint");
  // The path is loaded only when the script gives no blueprint.
  if (!blueprint) blueprint = AssetsManager::LoadBlueprint(step.TryGetParameterValue<std::string>("path"));
  const auto node = Instantiate(blueprint, step.TryGetParameterValue<Vector3>("position"), Quaternion{});
  Transform& transform = node->GetTransform();
  // The scale multiplies the blueprint's own: 2 on a blueprint scaled to 0.5 gives 1.
  transform.SetLocalScale(transform.GetLocalScale() * step.TryGetParameterValue("scale", 1.0F));
  const auto layer = step.TryGetParameterValue<std::string>("layer");
  if (!layer.empty()) GantryUtils::SetLayerRecursively(*node, layer);
  // Stored before the wait below, so the effect can be reached while it is still playing.
  step.TrySetParameterValue("instance", node);

  const auto particles = GetParticles(node);
  if (const auto container = step.TryGetParameterValue<Ref<Transform>>("container"))
    GantryUtils::AttachToParent(*node, container.Get());
  // A positive time wins and removes the effect even if particles are still alive. Otherwise the
  // ParticlesDestroyer gets it, unless the script sets `selfDestruct` to false; then nothing in
  // this step removes it.
  const auto time = step.TryGetParameterValue<float>("autoDestroyTime");
  if (time > 0)
    Destroy(node, time);
  else if (step.TryGetParameterValue("selfDestruct", true))
    ParticlesDestroyer::Create(node, particles, true, DESTROYER_TIMEOUT);

  if (!step.TryGetParameterValue<bool>("waitForCompletion")) co_return;
  // One frame goes by before the first test, so the effect is not judged in the very frame in
  // which it was made.
  co_yield Frame{};
  while (IsAlive(particles)) co_yield Frame{};
}

Routine SetSimulationSpace(SubTask& step) {
  const Value source = step.GetParameterValue("source");
  // The comparison is exact: any other text, even "World", means local space.
  const bool world = step.GetParameterValue<std::string>("simulationSpace") == "world";
  // The node is searched only after this frame, so particle systems that were added below it in
  // the meantime are changed as well.
  co_yield Frame{};
  if (const auto node = TaskUtils::GetNode(source))
    for (const auto& particles : node->GetComponentsBelow<ParticleSystem>())
      particles->simulationSpace = world ? ParticleSystem::Space::World : ParticleSystem::Space::Local;
  co_yield Frame{};
}

/// The node on which the source lies is destroyed, also when its particles are further down.
void DestroyOnDead(const Value& source, const Ref<ParticleSystem>& particles, float timeout) {
  ParticlesDestroyer::Create(TaskUtils::GetNode(source), particles, true, timeout);
}

void StopParticles(SubTask& step) {
  const Value source = step.GetParameterValue("source");
  const auto particles = GetParticles(source);
  // Without particles nothing happens, so the node stays even when `destroyOnDead` is set.
  if (!particles) return;
  particles->Stop();
  if (step.TryGetParameterValue<bool>("destroyOnDead"))
    DestroyOnDead(source, particles, step.TryGetParameterValue<float>("timeout"));
}

// Does not stop the effect, unlike StopParticles; it only hands the node over to the
// ParticlesDestroyer.
void DestroyParticlesOnDead(SubTask& step) {
  const Value source = step.GetParameterValue("source");
  const auto timeout = step.GetParameterValue<float>("timeout");
  if (const auto particles = GetParticles(source)) DestroyOnDead(source, particles, timeout);
}

constexpr StepRow MISC_PARTICLE_STEPS[] = {
    {"SpawnParticlesSubTask", "anchor! center size blueprint! stepX stepY stepZ waitForCompletion",
     SpawnParticles},
    {"SpawnSinlgeParticleSubTask",
     "path container position blueprint waitForCompletion layer autoDestroyTime selfDestruct scale instance",
     SpawnSingleParticle},
};

// Plain functions can't yield, so their rows ask for the next frame. SetSimulationSpace yields by
// itself and needs no such entry.
constexpr StepRow PARTICLE_STEPS[] = {
    {"SetParticleSystemSimulationSpaceSubTask", "source! simulationSpace!", SetSimulationSpace},
    {"StopParticleSystemSubTask", "source! destroyOnDead timeout", StopParticles, StepRow::Next::InNextFrame},
    {"DestroyParticlesOnDead", "source! timeout!", DestroyParticlesOnDead, StepRow::Next::InNextFrame},
};

}  // namespace

void AddParticleSteps() {
  AddSteps("Solvane.Tasks.Subtasks.Misc", MISC_PARTICLE_STEPS);
  AddSteps("Solvane.Tasks.Subtasks.Gantry", PARTICLE_STEPS);
}

}  // namespace Solvane
