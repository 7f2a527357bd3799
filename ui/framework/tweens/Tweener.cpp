/*
 * Moves a factor between 0 and 1 over time and hands its eased value to a subclass. Step advances
 * the factor, Sample eases it and applies the curve, and Apply writes the property. Being enabled
 * means playing: a tween that plays once disables itself at its end, and disabling clears the
 * start time, so the next run waits for its delay again.
 */
#include "ui/framework/tweens/Tweener.h"

#include <algorithm>
#include <cmath>

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"

namespace Solvane {

namespace {

constexpr float QUARTER_TURN = 1.5707964F;
constexpr float FULL_TURN = 6.2831855F;

float Squared(float value) { return value * value; }

float Bounce(float value) {
  if (value < 0.363636F) return 7.5685F * Squared(value);
  if (value < 0.727272F) return 7.5625F * Squared(value - 0.545454F) + 0.75F;
  if (value < 0.90909F) return 7.5625F * Squared(value - 0.818181F) + 0.9375F;
  // The last arc ends at 1: for a value of 1 it gives 7.5625 * 0.0454546² + 0.984375 = 1.
  return 7.5625F * Squared(value - 0.9545454F) + 0.984375F;
}

}  // namespace

void Tweener::Describe(Class<Tweener>& c) {
  c.Name("Solvane.Tweening.Tweener").Extends<Component>();
  c.Field<&Tweener::playMethod>("PlayMethod").Field<&Tweener::playStyle>("PlayStyle");
  c.Field<&Tweener::playAnimationCurve>("PlayAnimationCurve").Field<&Tweener::steeperCurves>("SteeperCurves");
  c.Field<&Tweener::delay>("Delay").Field<&Tweener::duration>("Duration");
  c.Callable<&Tweener::PlayForward>("PlayForward").Callable<&Tweener::PlayReverse>("PlayReverse");
  c.Callable<&Tweener::ResetToBeginning>("ResetToBeginning").Callable<&Tweener::Toggle>("Toggle");
}

// Keeps the factor, so a tween can turn around midway. Reversing one that stands at 0 ends it
// there on its first step with elapsed time, if it plays once without a delay.
void Tweener::Play(bool forward) {
  reversed = !forward;
  SetEnabled(true);
  Step();
}

void Tweener::ResetToBeginning() {
  started = false;
  factor = reversed ? 1 : 0;
  Sample(factor, false);
}

void Tweener::Toggle() {
  reversed = factor > 0 && !reversed;
  SetEnabled(true);
}

// Clears `started` itself, because a tween that is already enabled gets no OnDisable. The method,
// the delay and the steeper curves stay as they were set.
void Tweener::Restart(float seconds) {
  started = reversed = false;
  factor = 0;
  duration = seconds;
  playStyle = Style::Once;
  playAnimationCurve = GetDefaultCurve();
  SetEnabled(true);
}

float Tweener::GetAmountPerDelta() const {
  // A duration of 0.5 gives 2 per second. Without a duration the rate is 1000 instead of a
  // division by zero.
  return (duration > 0 ? 1 / duration : 1000) * (reversed ? -1.0F : 1.0F);
}

void Tweener::SetTweenFactor(float value) { factor = std::clamp(value, 0.0F, 1.0F); }

void Tweener::Step() {
  const Time& time = GetTime();
  if (!std::exchange(started, true)) startTime = time.GetTime() + delay;
  if (time.GetTime() < startTime) return;

  factor += GetAmountPerDelta() * time.GetDeltaTime();
  const bool outside = factor < 0 || factor > 1;
  if (playStyle == Style::Loop && outside) {
    // Keeps the overshoot, so loops do not drift: 1.2 becomes 0.2, and in reverse -0.2 becomes
    // 0.8.
    factor -= std::floor(factor);
  } else if (playStyle == Style::PingPong && outside) {
    // Reflects the overshoot at the end that was passed: 1.2 becomes 0.8 and runs backward, -0.2
    // becomes 0.2 and runs forward.
    const float excess = std::abs(factor) - std::floor(std::abs(factor));
    factor = factor > 1 ? 1 - excess : excess;
    reversed = !reversed;
  }

  const bool finished = playStyle == Style::Once && (outside || duration == 0);
  // Also while time stands still, a tween without a duration must end at its target.
  if (finished) factor = reversed ? 0 : 1;
  Sample(factor, finished);
  if (finished) SetEnabled(false);
}

void Tweener::Sample(float at, bool isFinished) {
  const float eased = ApplyEase(std::clamp(at, 0.0F, 1.0F));
  Apply(playAnimationCurve.keys.empty() ? eased : playAnimationCurve.Evaluate(eased), isFinished);
}

float Tweener::ApplyEase(float value) const {
  switch (playMethod) {
    case Method::EaseIn:
      value = 1 - std::sin(QUARTER_TURN * (1 - value));
      return steeperCurves ? Squared(value) : value;
    case Method::EaseOut:
      value = std::sin(QUARTER_TURN * value);
      return steeperCurves ? 1 - Squared(1 - value) : value;
    case Method::EaseInOut:
      // At 0.25 this gives 0.25 - 1 / 6.283 = 0.091. The steeper form maps that to -0.818, squares
      // its distance from the nearer end and returns about 0.017.
      value -= std::sin(FULL_TURN * value) / FULL_TURN;
      if (!steeperCurves) return value;
      value = 2 * value - 1;
      return std::copysign(1 - Squared(1 - std::abs(value)), value) * 0.5F + 0.5F;
    case Method::BounceIn: return Bounce(value);
    case Method::BounceOut: return 1 - Bounce(1 - value);
    default: return value;
  }
}

}  // namespace Solvane
