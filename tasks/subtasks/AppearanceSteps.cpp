// Steps that play animations and change colours.

#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

// CrossFade gets the blending time as a share of the current state's length: 0.5 seconds in a
// state of 2 seconds becomes 0.25. A length of zero can't be divided by, so Play then switches
// without blending, as it does for a blending time that isn't positive.
void Play(Animator& animator, const std::string& state, float blendingTime) {
  const float length = animator.GetCurrentStateLength();
  if (blendingTime > 0 && length > 0)
    animator.CrossFade(state, blendingTime / length);
  else
    animator.Play(state);
}

Routine PlayAnimation(SubTask& step) {
  const auto node = TaskUtils::GetNode(step.GetParameterValue("target"));
  const auto state = step.GetParameterValue<std::string>("animationName");
  if (!node) co_return;
  const auto animator = node->GetComponentBelow<Animator>();
  if (!animator) {
    GetLog().Error("No animator in target");
    co_return;
  }
  Play(*animator, state, step.TryGetParameterValue<float>("blendingTime"));
  // The animator may still report the old state after the change, so the first wait is for the new
  // state to begin and the second for it to be left. A destroyed animator ends both.
  if (!step.TryGetParameterValue("waitForCompletion", true)) co_return;
  while (animator && animator->GetCurrentState() != state) co_yield Frame{};
  while (animator && animator->GetCurrentState() == state) co_yield Frame{};
}

/// A material itself, or the own one of the first renderer on a node or below it.
Ref<Material> GetMaterial(const Value& target) {
  if (auto* material = target.As<Material>()) return material;
  const auto renderer = TaskUtils::RequireNode(target)->GetComponentBelow<Renderer>();
  return renderer->GetMaterial();
}

Routine SetShaderColor(SubTask& step) {
  const Value target = step.GetParameterValue("target");
  const auto parameter = step.GetParameterValue<std::string>("parameter");
  const auto color = step.GetParameterValue<Color>("color");
  const auto seconds = step.TryGetParameterValue<float>("seconds");
  if (target.Alive()) {
    const auto material = GetMaterial(target);
    const Color start = material->GetColor(parameter);
    // After 0.5 of 2 seconds the colour is a quarter of the way. Zero seconds skip the loop, and
    // with it the division.
    for (float elapsed = 0; elapsed < seconds;) {
      material->SetColor(parameter, Color::Lerp(start, color, elapsed / seconds));
      elapsed += GetTime().GetDeltaTime();
      co_yield Frame{};
      // The material may have been destroyed while the step was suspended.
      if (!material) co_return;
    }
    // In the loop the share stays below 1, so the exact colour has to be set here.
    material->SetColor(parameter, color);
  }
  co_yield Frame{};
}

constexpr StepRow APPEARANCE_STEPS[] = {
    {"PlayGantryAnimationSubTask", "target! animationName! waitForCompletion blendingTime", PlayAnimation},
    {"SetShaderColorSubTask", "target! parameter! color! seconds", SetShaderColor},
};

}  // namespace

void AddAppearanceSteps() { AddSteps("Solvane.Tasks.Subtasks.Gantry", APPEARANCE_STEPS); }

}  // namespace Solvane
