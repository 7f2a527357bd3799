#pragma once

#include <functional>
#include <map>

#include "engine/animation/Animator.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Drives the animator on or below its node. Parameters that the animator lacks are ignored, and the values
/// that were set come back when the node is enabled again. Without an animator every call does nothing.
class Animable final : public Component {
public:
  static void Describe(Class<Animable>& c);

  /// The animator that was found at creation, or none.
  Ref<Animator> GetAnimator() const { return animator; }
  /// Whether the animator has been looked for.
  bool Initialized() const { return initialized; }
  /// Whether there is an animator with a parameter of this name.
  bool HasParameter(std::string_view name) const;

  /// Sets a trigger. Unlike the other parameters it is not restored.
  void SetAnimatorTrigger(std::string_view name);
  // Each sets a parameter and remembers its value.
  void SetAnimatorBool(std::string_view name, bool value);
  void SetAnimatorInteger(std::string_view name, int value);
  void SetAnimatorFloat(std::string_view name, float value);

  /// Plays a state from a normalised time of 0…1.
  void Play(std::string_view stateName, float normalizedTime = 0);
  /// The same; animators have one layer only.
  void Play(std::string_view stateName, int /*layer*/, float normalizedTime) {
    Play(stateName, normalizedTime);
  }
  /// Plays a state from a random point, so that copies of one template do not move in step.
  void PlayRandomStart(std::string_view stateName);
  /// Freezes the animator.
  void Stop();
  void Resume();

  /// Passes an animation event on to `onAnimationEvent`.
  void HandleEvent(const std::string& eventName);

  void OnCreate() override;
  void OnEnable() override { RestoreParameters(); }

  bool retainParametersOnDisable = true;
  std::function<void(const std::string&)> onAnimationEvent;

private:
  void RestoreParameters();

  Ref<Animator> animator;
  std::map<std::string, bool> boolParameters;
  std::map<std::string, int> integerParameters;
  std::map<std::string, float> floatParameters;
  bool initialized = false;
};

}  // namespace Game
