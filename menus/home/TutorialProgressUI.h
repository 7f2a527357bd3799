#pragma once

#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/widgets/UIFillBySize.h"

namespace Game {

/// The home tab's bar of finished tutorial battles, which a script sets.
class TutorialProgressUI final : public Component {
public:
  static void Describe(Class<TutorialProgressUI>& c);

  /// Fills the bar, and writes "2/3" on it.
  void SetProgress(int step, int totalSteps);

  void OnCreate() override { SetProgress(0, 3); }

private:
  Ref<UIFillBySize> progressBar;
  Ref<Text> progressText;
};

}  // namespace Game
