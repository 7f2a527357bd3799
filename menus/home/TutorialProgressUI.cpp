/*
 * Shows a step count both as a filled bar and as text.
 */
#include "menus/home/TutorialProgressUI.h"

#include "engine/registry/Class.h"

namespace Game {

void TutorialProgressUI::Describe(Class<TutorialProgressUI>& c) {
  c.Name("Game.UI.TutorialProgressUI").Extends<Component>();
  c.Field<&TutorialProgressUI::progressBar>("progressBar")
      .Field<&TutorialProgressUI::progressText>("progressText");
}

void TutorialProgressUI::SetProgress(int step, int totalSteps) {
  // The casts keep the fraction: step 2 of 3 fills about 0.67 of the bar. A total of zero leaves
  // it empty instead of dividing by zero.
  progressBar->fillAmount = totalSteps > 0 ? float(step) / float(totalSteps) : 0;
  progressText->SetText(std::to_string(step) + "/" + std::to_string(totalSteps));
}

}  // namespace Game
