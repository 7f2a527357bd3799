#pragma once

#include "engine/ui/text/Text.h"
#include "engine/ui/widgets/Button.h"
#include "ui/common/pictures/ChestUIIcon.h"

namespace Game {

/// The icon of one free chest: raised and lively when it is ready, lowered and grey before.
class FreeChestUI final : public Component {
public:
  static void Describe(Class<FreeChestUI>& c);

  /// Shows the chest as ready or not; the first call makes the icon.
  void Refresh(bool ready);

private:
  int readyPosY = 48;
  int notReadyPosY = 29;
  Ref<ChestUIIcon> chestIcon;
  bool iconRequested = false;  // so that a missing icon is reported once
};

/// Shows the free chests that are waiting, or else the time until the next one.
class FreeChestsUI final : public Component {
public:
  static void Describe(Class<FreeChestsUI>& c);

  /// Raised at every tap, also when no chest is waiting.
  Event<> onOpenClicked;

  /// Redraws the widget, as it does by itself once a second.
  void Refresh();

  void OnCreate() override;
  void OnUpdate() override;

private:
  Ref<Button> button;
  Ref<SceneNode> openingState, openState;
  std::vector<Ref<FreeChestUI>> chests;
  Ref<Text> timeToNextFreeChestText;
  double nextRefreshTime = 0;  // unscaled
};

}  // namespace Game
