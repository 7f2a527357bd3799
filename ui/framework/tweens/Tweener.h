#pragma once

// Tweens that are authored in templates: a component that moves one property of its node while it is enabled,
// on scaled time. Code only plays, reverses and rewinds them. For a tween made in code, see Tween.

#include "base/Enumeration.h"
#include "engine/math/Curve.h"
#include "engine/scene/SceneNode.h"
#include "foundation/Engine.h"

namespace Solvane {

/// Timing, direction, looping and easing of a tween component; a subclass maps the factor to its property.
class Tweener : public Component {
public:
  enum class Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };
  friend constexpr auto EnumTable(Method) {
    using enum Method;
    return EnumMembers<Method>({{"Linear", Linear},
                                {"EaseIn", EaseIn},
                                {"EaseOut", EaseOut},
                                {"EaseInOut", EaseInOut},
                                {"BounceIn", BounceIn},
                                {"BounceOut", BounceOut}});
  }
  enum class Style { Once, Loop, PingPong };
  friend constexpr auto EnumTable(Style) {
    return EnumMembers<Style>({{"Once", Style::Once}, {"Loop", Style::Loop}, {"PingPong", Style::PingPong}});
  }
  enum class PlayDirection { Reverse = -1, Toggle = 0, Forward = 1 };

  static void Describe(Class<Tweener>& c);

  /// Enables the tween in a direction and runs its first step at once.
  void Play(bool forward);
  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  /// Shows the start of the current direction, without enabling the tween.
  void ResetToBeginning();
  /// Enables the tween in the other direction, or forward when it stands at its start.
  void Toggle();
  /// Eases a factor and shows the result.
  void Sample(float at, bool isFinished);

  /// The change of the factor in a second; negative in reverse.
  float GetAmountPerDelta() const;
  /// The position in the tween, from 0 to 1.
  float GetTweenFactor() const { return factor; }
  void SetTweenFactor(float value);
  /// The direction in which the tween runs, or would run.
  PlayDirection GetDirection() const { return reversed ? PlayDirection::Reverse : PlayDirection::Forward; }

  /// Copies the property's current value into `from`.
  virtual void SetStartToCurrentValue() {}
  /// Copies the property's current value into `to`.
  virtual void SetEndToCurrentValue() {}

  /// Starts the node's tween of this class, which is added if needed, once and from its beginning.
  template <std::derived_from<Tweener> T>
  static Ref<T> Begin(SceneNode& node, float seconds) {
    Ref<T> tweener = node.GetComponent<T>();
    if (!tweener) tweener = node.AddComponent<T>();
    tweener->Restart(seconds);
    return tweener;
  }

  void OnStart() override { Step(); }
  void OnUpdate() override { Step(); }
  void OnDisable() override { started = false; }

  Method playMethod = Method::Linear;
  Style playStyle = Style::Once;
  Curve playAnimationCurve = GetDefaultCurve();  // applied after the ease, unless it has no keys
  float delay = 0;
  float duration = 1;
  bool steeperCurves = false;

protected:
  /// Writes the property for an eased factor, which a curve may take outside 0…1.
  virtual void Apply(float eased, bool isFinished) = 0;

  /// Begins a tween from the property's current value to a target; without a duration it ends at once.
  template <class T, class V>
  static Ref<T> BeginTowards(SceneNode& node, float seconds, V target) {
    const Ref<T> tweener = Begin<T>(node, seconds);
    tweener->SetStartToCurrentValue();
    tweener->to = target;
    if (seconds <= 0) {
      tweener->Sample(1, true);
      tweener->SetEnabled(false);
    }
    return tweener;
  }

private:
  static Curve GetDefaultCurve() { return {{{0, 0, 0, 1}, {1, 1, 1, 0}}}; }
  void Restart(float seconds);
  void Step();
  float ApplyEase(float value) const;

  bool started = false;  // the start time is fixed
  double startTime = 0;
  bool reversed = false;
  float factor = 0;
};

}  // namespace Solvane
