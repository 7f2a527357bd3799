/*
 * Moves values over time by means of a state that the copies of a handle share. Start puts the
 * state into the animation service's list once, AdvanceTweens advances the running ones there, and
 * Advance turns the elapsed seconds into a part of 0…1 that Show eases and applies. Stopping and
 * finishing only clear a flag; the next sweep of the list lets go of the state.
 */
#include "engine/animation/Tween.h"

#include "engine/animation/Animation.h"
#include "engine/scene/Log.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace GantryEngine {

struct Tween::State {
  Ref<const Object> target;
  float seconds;
  Apply apply;
  EaseType ease = EaseType::SineInOut;  // starts and stops softly, which suits most of what a screen moves
  Curve curve = {};
  float delay = 0;
  std::function<void()> onComplete = {};

  float elapsed = 0;
  int startFrame = 0;
  bool running = false;
  bool listed = false;

  void Advance(float passed) {
    elapsed += passed;
    if (elapsed < delay) return;
    // With a delay of 0.5 and a length of 2 seconds, 1 second elapsed shows part 0.25. A length of
    // 0 goes straight to Finish, so it is never divided by.
    if (elapsed < delay + seconds)
      Show((elapsed - delay) / seconds);
    else
      Finish();
  }

  // Clears the flag before the handler runs, so that a handler which starts the tween again leaves
  // it running.
  void Finish() {
    running = false;
    if (!Show(1)) return;
    // The handler may give the tween another one.
    if (const auto handler = onComplete) handler();
  }

  /// False when there is nothing left to show it on.
  bool Show(float part) {
    if (!target) return running = false;
    // A curve without keys counts as none, and the ease applies.
    apply(curve.keys.empty() ? Ease(ease, part) : curve.Evaluate(part));
    return true;
  }
};

Tween::Tween(Ref<const Object> target, float seconds, Apply apply)
    : state(std::make_shared<State>(State{target, seconds, std::move(apply)})) {}

Tween Tween::Position(Transform& target, Vector3 end, float seconds) {
  return To(target, &Transform::GetPosition, &Transform::SetPosition, end, seconds);
}

Tween Tween::LocalPosition(Transform& target, Vector3 end, float seconds) {
  return To(target, &Transform::GetLocalPosition, &Transform::SetLocalPosition, end, seconds);
}

Tween Tween::LocalRotation(Transform& target, Quaternion end, float seconds) {
  return To(target, &Transform::GetLocalRotation, &Transform::SetLocalRotation, end, seconds);
}

Tween Tween::LocalScale(Transform& target, Vector3 end, float seconds) {
  return To(target, &Transform::GetLocalScale, &Transform::SetLocalScale, end, seconds);
}

Tween Tween::Offset(RectTransform& target, Vector2 end, float seconds) {
  return To(target, &RectTransform::GetOffset, &RectTransform::SetOffset, end, seconds);
}

Tween Tween::Alpha(CanvasGroup& target, float end, float seconds) {
  const auto set = [](CanvasGroup& group, float alpha) { group.alpha = alpha; };
  return To(target, &CanvasGroup::alpha, set, end, seconds);
}

Tween Tween::Tint(Graphic& target, Color end, float seconds) {
  return To(target, &Graphic::GetColor, &Graphic::SetColor, end, seconds);
}

Tween& Tween::SetEase(EaseType value) {
  state->ease = value;
  return *this;
}

Tween& Tween::SetCurve(Curve value) {
  state->curve = std::move(value);
  return *this;
}

Tween& Tween::SetDelay(float seconds) {
  state->delay = seconds;
  return *this;
}

Tween& Tween::SetOnComplete(std::function<void()> handler) {
  state->onComplete = std::move(handler);
  return *this;
}

// Needs a handle that has a tween. The value to set out from is not read again: apply keeps the
// one from its first call.
Tween& Tween::Start() {
  state->elapsed = 0;
  state->startFrame = GetTime().GetFrameCount();
  state->running = true;
  // A tween stopped and restarted before the next sweep is still listed; a second entry would
  // advance it twice a frame.
  if (!std::exchange(state->listed, true)) GetService<Animation>().tweens.push_back(state);
  return *this;
}

bool Tween::Running() const { return state != nullptr && state->running; }

void Tween::Stop() {
  if (state != nullptr) state->running = false;
}

void Tween::Finish() {
  if (Running()) std::shared_ptr(state)->Finish();  // the handler may let go of this handle
}

void Tween::Seek(float part) {
  if (state == nullptr) return;
  // The delay counts as passed: with a delay of 1 and a length of 2, part 0.5 sets 2 seconds.
  state->elapsed = state->delay + part * state->seconds;
  state->Show(part);
}

void Animation::AdvanceTweens(float seconds) {
  const int frame = GetTime().GetFrameCount();
  const std::size_t count = tweens.size();  // what handlers start comes later
  for (std::size_t i = 0; i < count; ++i) {
    // A copy, since a handler that starts a tween may make the list reallocate.
    const auto tween = tweens[i];
    if (tween->running && tween->startFrame != frame)
      GetLog().Guard(tween->target.Get(), [&] { tween->Advance(seconds); });
  }
  std::erase_if(tweens, [](const auto& tween) {
    if (!tween->running) tween->listed = false;
    return !tween->running;
  });
}

}  // namespace GantryEngine
