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

  /// Whether a new skipper shows its button.
  static bool ShowButton();

  void OnCreate() override;

private:
  void OnSkipButtonClicked();

  inline static bool tutorialSkipped = false;
  Ref<Button> skipButton;
};

/// Puts a skipper into every battle screen and dialog that needs one. Their templates cannot name the class,
/// since they belong to lower floors.
class TutorialSkipperPlacer final : public Component {
public:
  static void Describe(Class<TutorialSkipperPlacer>& c);

  void OnStart() override;

private:
  void PlaceInto(const Ref<Component>& element) const;

  Ref<SceneNode> skipper;  // the template
};

}  // namespace Game
