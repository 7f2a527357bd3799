#pragma once

#include "ui/framework/UITutorialWidget.h"
#include "ui/framework/tweens/Tweeners.h"

namespace Solvane {

/// A tutorial widget that fades in and out instead of growing.
class TutorialTargetWidget : public UITutorialWidget {
public:
  static void Describe(Class<TutorialTargetWidget>& c);

protected:
  void PlayIntroAnimation() override;
  void PlayOutroAnimation() override;
  void StopAllTweens() override;
  void OnClose() override;

  Ref<TweenCanvasGroupAlpha> alphaTween;  // without it the widget opens and closes at once

private:
  Routine CompleteAfterFade(bool opening);
};

}  // namespace Solvane
