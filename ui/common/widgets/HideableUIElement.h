#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/RectTransform.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// Slides its rectangle away by an offset, and back. Neither slide stops one that is still running.
class HideableUIElement : public RectComponent {
public:
  static void Describe(Class<HideableUIElement>& c);

  /// Moves the element from its place to the hidden position.
  void Hide(bool animated);
  /// Moves the element from the hidden position to its place.
  void Show(bool animated);
  /// Whether an animated Hide is under way.
  bool Hiding() const { return hiding; }
  /// Whether an animated Show is under way.
  bool Showing() const { return showing; }

  void OnCreate() override;
  void OnDestroy() override { StopAllTweens(); }

  Vector2 hiddenPositionOffset;
  EaseType hideEaseType = EaseType::QuintIn;
  float hideDuration = 0.3F;
  EaseType showEaseType = EaseType::QuintOut;
  float showDuration = 0.3F;
  bool startHidden = false;

protected:
  /// The tween that hides the element, not yet started.
  virtual Tween GetHideTweenAnimation();
  /// The tween that shows the element, not yet started.
  virtual Tween GetShowTweenAnimation();
  /// Stops both slides where they are.
  virtual void StopAllTweens();

private:
  /// Remembers the authored place and applies `startHidden`, at creation or at an earlier first use.
  void Prepare();
  Tween SlideFrom(Vector2 start, Vector2 end, float seconds);
  Vector2 GetHiddenPosition() const { return initialPosition + hiddenPositionOffset; }

  Tween hideTween, showTween;
  bool hiding = false, showing = false;
  bool prepared = false;
  Vector2 initialPosition;
};

}  // namespace Game
