#pragma once

#include <set>

#include "engine/animation/AnimatedNode.h"
#include "engine/animation/AnimatorController.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

/// Plays the states of a controller on its node and those below. Names that the controller lacks are ignored.
/// When the node is disabled it forgets its parameters and its state.
class Animator final : public Component {
public:
  Ref<AnimatorController> GetController() const { return controller; }
  void SetController(Ref<AnimatorController> value);

  const OrderedMap<AnimatorParameter>& GetParameters() const { return parameters; }
  /// Sets a trigger until a transition consumes it. One that the current state does not use is dropped.
  void SetTrigger(std::string_view parameter) { Set(parameter, 1); }
  void SetBool(std::string_view parameter, bool value) { Set(parameter, value); }
  void SetInteger(std::string_view parameter, int value) { Set(parameter, float(value)); }
  void SetFloat(std::string_view parameter, float value) { Set(parameter, value); }

  /// Switches to a state at once, at a normalised time of 0…1.
  void Play(std::string_view state, float start = 0);
  /// Blends to a state over a fraction of the current state's length. The old state stays current until the
  /// fade ends.
  void CrossFade(std::string_view state, float part);

  /// The current state's name; empty without a controller.
  std::string_view GetCurrentState() const;
  /// The length of one pass of the current state, in seconds.
  float GetCurrentStateLength() const;

  // These freeze the animator and let it continue.
  void Stop() { stopped = true; }
  void Resume() { stopped = false; }

  void OnEnable() override;
  void OnDisable() override;

  /// Advances the animator by a frame's scaled time.
  void Advance(float seconds);

  static void Describe(Class<Animator>& c);

private:
  using State = OrderedMap<AnimationState>::Entry;
  struct Playing {
    const State* state = nullptr;
    float time = 0;
    bool moved = false;  // its events up to this time were called
    bool ended = false;  // played to its end at least once
  };

  void Rest();
  void Reset();
  void Set(std::string_view parameter, float value);
  const State* Find(std::string_view state) const;
  float GetSpeed(const State& state) const;

  void Move(Playing& playing, float seconds, std::vector<AnimationEvent>& events) const;
  void TakeTransition();
  bool Fits(const AnimationTransition& transition) const;
  void FadeTo(const State* state, float seconds);
  void Show();
  void Raise(const AnimationEvent& event);

  Ref<AnimatorController> controller;
  OrderedMap<AnimatorParameter> parameters;
  std::vector<AnimatedNode> nodes;  // one for each of the controller's targets
  Playing current;
  Playing next;  // while it fades to that one
  float fadeTime = 0, fadeLength = 0;
  bool stopped = false;
  std::set<std::string> unansweredEvents;  // each is warned of once
};

}  // namespace GantryEngine
