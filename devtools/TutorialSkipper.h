#pragma once

#include "engine/ui/widgets/Button.h"
#include "ui/common/Namespaces.h"

namespace Game {

/// The button with which an administrator or tester ends the whole tutorial. For everybody else, and outside
/// the tutorial, it switches its node off.
class TutorialSkipper final : public Component {
public:
  static void Describe(Class<TutorialSkipper>& c);
  /// Forgets that the tutorial was skipped. Runs when the host ends.
  static void Reset() { tutorialSkipped = false; }

  void OnCreate() override;

private:
  static bool ShowButton();
  void OnSkipButtonClicked();

  inline static bool tutorialSkipped = false;
  Ref<Button> skipButton;
};

}  // namespace Game
