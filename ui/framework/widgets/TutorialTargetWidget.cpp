/*
 * Fades a tutorial widget by playing one alpha tween forwards to open and in reverse to close. A
 * routine waits for the tween's duration and then reports completion to the base class.
 */
#include "ui/framework/widgets/TutorialTargetWidget.h"

#include "engine/registry/Class.h"

namespace Solvane {

void TutorialTargetWidget::Describe(Class<TutorialTargetWidget>& c) {
  c.Name("TutorialTargetWidget")
      .Extends<UITutorialWidget>()
      .Field<&TutorialTargetWidget::alphaTween>("alphaTween");
}

void TutorialTargetWidget::PlayIntroAnimation() {
  if (!alphaTween) return OnOpeningComplete();
  // Starts the fade from its beginning even if an earlier one stopped halfway.
  alphaTween->ResetToBeginning();
  alphaTween->PlayForward();
  StartRoutine(CompleteAfterFade(true));
}

void TutorialTargetWidget::PlayOutroAnimation() {
  // A hidden widget cannot run the routine, and would stay closing for ever.
  if (!alphaTween || !GetNode().ActiveInScene()) return OnClosingComplete();
  alphaTween->PlayReverse();
  StartRoutine(CompleteAfterFade(false));
}

Routine TutorialTargetWidget::CompleteAfterFade(bool opening) {
  co_yield Seconds{alphaTween->duration};
  opening ? OnOpeningComplete() : OnClosingComplete();
}

void TutorialTargetWidget::StopAllTweens() {
  if (alphaTween) alphaTween->SetEnabled(false);
  UITutorialWidget::StopAllTweens();
}

void TutorialTargetWidget::OnClose() {
  // Ends a fade routine that is still waiting, which could otherwise report completion after the
  // close.
  StopAllRoutines();
  UITutorialWidget::OnClose();
}

}  // namespace Solvane
