#pragma once

#include "engine/animation/Tween.h"
#include "ui/framework/UIBase.h"

namespace Solvane {

/// An element that grows from a point when it opens and shrinks back when it closes.
class AnimatedUIBase : public UIBase {
public:
  static void Describe(Class<AnimatedUIBase>& c);

  void ForceClose() override;
  void OnDestroy() override;

  EaseType introEaseType = EaseType::BackInOut;
  float introDuration = 0.3F;  // 0 opens at once
  EaseType outroEaseType = EaseType::BackInOut;
  float outroDuration = 0.3F;  // 0 closes at once

protected:
  void OnOpening() override { PlayIntroAnimation(); }
  void OnClosing() override { PlayOutroAnimation(); }

  /// Plays the intro; an override calls OnOpeningComplete at its end.
  virtual void PlayIntroAnimation();
  /// Plays the outro; an override calls OnClosingComplete at its end.
  virtual void PlayOutroAnimation();
  /// The tween of the intro, not yet started; it is given its ease and its completion handler.
  virtual Tween GetIntroTweenAnimation();
  /// The tween of the outro, likewise.
  virtual Tween GetOutroTweenAnimation();
  /// Stops the intro and the outro where they are.
  virtual void StopAllTweens();
  /// Stops a tween without completing it.
  static void StopTween(Tween& tween) { tween.Stop(); }

private:
  Tween introTween, outroTween;
};

}  // namespace Solvane
