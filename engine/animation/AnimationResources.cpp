/*
 * Makes the animation's types known to a registry and teaches resources to load controllers.
 */
#include "engine/animation/AnimationResources.h"

#include "engine/animation/Animator.h"
#include "engine/registry/Registry.h"
#include "engine/resources/Resources.h"

namespace GantryEngine {

void RegisterAnimation(Registry& registry) {
  registry.Add<EaseType>("GantryEngine.EaseType");
  registry.Add<AnimatorController>();
  registry.Add<Animator>();
}

void AddAnimationKinds(Resources& resources) {
  // The file's name becomes the controller's name. An invalid text makes the constructor throw, so
  // no half-filled controller gets out.
  resources.AddKind<AnimatorController>("animator", [](const ResourceFile& file) {
    return std::make_unique<AnimatorController>(file.GetName(), file.ReadText());
  });
}

}  // namespace GantryEngine
