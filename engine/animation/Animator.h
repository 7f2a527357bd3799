#pragma once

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
  /// Lasts until a transition takes it. One that the current state has no use for is dropped.
  void SetTrigger(std::string_view parameter) { Set(parameter, 1); }
  void SetBool(std::string_view parameter, bool value) { Set(parameter, value); }
  void SetInteger(std::string_view parameter, int value) { Set(parameter, float(value)); }
  void SetFloat(std::string_view parameter, float value) { Set(parameter, value); }

  /// At once, from a part of the state's length, 0…1.
  void Play(std::string_view state, float start = 0);
  /// Over a part of the current state's length. That one stays current until the fade has ended.
  void CrossFade(std::string_view state, float part);

  /// Its name; empty without a controller.
  std::string_view GetCurrentState() const;
  /// How long one pass of it takes, in seconds.
  float GetCurrentStateLength() const;

  // Holds everything as it is, and goes on.
  void Stop() { stopped = true; }
  void Resume() { stopped = false; }

  void OnEnable() override;
  void OnDisable() override;

  /// Once a frame, with its scaled time.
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
  void Raise(const AnimationEvent& event) const;

  Ref<AnimatorController> controller;
  OrderedMap<AnimatorParameter> parameters;
  std::vector<AnimatedNode> nodes;  // one for each of the controller's targets
  Playing current;
  Playing next;  // while it fades to that one
  float fadeTime = 0, fadeLength = 0;
  bool stopped = false;
};

}  // namespace GantryEngine
