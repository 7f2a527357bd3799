/*
 * Adds a scaling intro and outro to the opening and closing of UIBase. OnOpening and OnClosing
 * start a tween, and its completion handler calls OnOpeningComplete or OnClosingComplete, which
 * moves the state on. A tween that never completes would leave the element in Opening or Closing.
 */
#include "ui/framework/AnimatedUIBase.h"

#include "engine/registry/Class.h"

namespace Solvane {

namespace {

/// Not zero, so that the element's matrix can still be inverted.
constexpr Vector3 COLLAPSED_SCALE{0.001F, 0.001F, 0.001F};

}  // namespace

void AnimatedUIBase::Describe(Class<AnimatedUIBase>& c) {
  c.Name("Solvane.UI.AnimatedUIBase").Extends<UIBase>();
  c.Field<&AnimatedUIBase::introEaseType>("introEaseType")
      .Field<&AnimatedUIBase::introDuration>("introDuration");
  c.Field<&AnimatedUIBase::outroEaseType>("outroEaseType")
      .Field<&AnimatedUIBase::outroDuration>("outroDuration");
}

void AnimatedUIBase::PlayIntroAnimation() {
  // Without a duration no tween is created, so the element keeps its scale and is open before this
  // returns.
  if (introDuration <= 0) return OnOpeningComplete();
  introTween = GetIntroTweenAnimation();
  introTween.SetEase(introEaseType).SetOnComplete(Bound(this, [this] { OnOpeningComplete(); })).Start();
}

void AnimatedUIBase::PlayOutroAnimation() {
  if (outroDuration <= 0) return OnClosingComplete();
  outroTween = GetOutroTweenAnimation();
  outroTween.SetEase(outroEaseType).SetOnComplete(Bound(this, [this] { OnClosingComplete(); })).Start();
}

Tween AnimatedUIBase::GetIntroTweenAnimation() {
  // The target must be read before the node is collapsed; otherwise the tween would run from 0.001
  // to 0.001 and the element would stay tiny.
  const Vector3 target = GetTransform().GetLocalScale();
  GetTransform().SetLocalScale(COLLAPSED_SCALE);
  return Tween::LocalScale(GetTransform(), target, introDuration);
}

Tween AnimatedUIBase::GetOutroTweenAnimation() {
  return Tween::LocalScale(GetTransform(), COLLAPSED_SCALE, outroDuration);
}

void AnimatedUIBase::StopAllTweens() {
  StopTween(introTween);
  StopTween(outroTween);
}

void AnimatedUIBase::ForceClose() {
  // StopAllTweens can be overridden, so it runs guarded: an exception there must not keep the
  // element from closing.
  GetLog().Guard(this, [this] { StopAllTweens(); });
  UIBase::ForceClose();
}

void AnimatedUIBase::OnDestroy() {
  StopAllTweens();
  StopAllRoutines();
}

}  // namespace Solvane
