/*
 * Wraps an animator so that callers can use it without checking that it, or a parameter, exists.
 * OnCreate finds the animator, and the setters store each accepted bool, integer and float by name
 * before applying it. RestoreParameters writes the stored values back when this node is enabled,
 * or when an event handler added here reports that the animator's node is.
 */
#include "ui/common/widgets/Animable.h"

#include "engine/math/Random.h"
#include "engine/registry/Class.h"
#include "engine/scene/Log.h"
#include "ui/framework/widgets/AnimationEventHandler.h"

namespace Game {

void Animable::Describe(Class<Animable>& c) {
  c.Name("Game.View.Animable").Extends<Component>();
  c.Field<&Animable::retainParametersOnDisable>("retainParametersOnDisable");
  c.Property<&Animable::GetAnimator>("Animator").Property<&Animable::Initialized>("Initialized");
  c.Callable<&Animable::HandleEvent>("HandleEvent");
}

void Animable::OnCreate() {
  // Set before the search, so it is true even when no animator turns up.
  initialized = true;
  animator = GetNode().GetComponentBelow<Animator>(true);
  if (!animator) return GetLog().Error("No Animator found for Animable in " + GetNode().GetName());
  SceneNode& animated = animator->GetNode();
  // The animator may sit on a child that is switched on and off by itself, which this component's
  // OnEnable would not notice.
  if (!animated.GetComponent<AnimationEventHandler>())
    animated.AddComponent<AnimationEventHandler>()->onEnabled.Add(this, &Animable::RestoreParameters);
}

bool Animable::HasParameter(std::string_view name) const {
  return animator && animator->GetParameters().Find(name) != nullptr;
}

void Animable::SetAnimatorTrigger(std::string_view name) {
  if (HasParameter(name)) animator->SetTrigger(name);
}

void Animable::SetAnimatorBool(std::string_view name, bool value) {
  // Unknown names return before being stored, so the map holds only parameters that the animator
  // had.
  if (!HasParameter(name)) return;
  boolParameters[std::string(name)] = value;
  animator->SetBool(name, value);
}

void Animable::SetAnimatorInteger(std::string_view name, int value) {
  if (!HasParameter(name)) return;
  integerParameters[std::string(name)] = value;
  animator->SetInteger(name, value);
}

void Animable::SetAnimatorFloat(std::string_view name, float value) {
  if (!HasParameter(name)) return;
  floatParameters[std::string(name)] = value;
  animator->SetFloat(name, value);
}

void Animable::RestoreParameters() {
  // With retainParametersOnDisable off the setters still record, so switching it on later brings
  // back the latest values at the next enabling.
  if (!animator || !retainParametersOnDisable) return;
  for (const auto& [name, value] : boolParameters) animator->SetBool(name, value);
  for (const auto& [name, value] : integerParameters) animator->SetInteger(name, value);
  for (const auto& [name, value] : floatParameters) animator->SetFloat(name, value);
}

void Animable::Play(std::string_view stateName, float normalizedTime) {
  if (animator) animator->Play(stateName, normalizedTime);
}

void Animable::PlayRandomStart(std::string_view stateName) { Play(stateName, Random::Float(0, 1)); }

void Animable::Stop() {
  if (animator) animator->Stop();
}

void Animable::Resume() {
  if (animator) animator->Resume();
}

void Animable::HandleEvent(const std::string& eventName) {
  // A copy, since the handler may replace itself.
  if (const auto handler = onAnimationEvent) handler(eventName);
}

}  // namespace Game
