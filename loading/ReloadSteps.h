#pragma once

#include <functional>

#include "ui/framework/UIPopup.h"

namespace Game {

GantryEngine::Ref<Solvane::UIPopup> ShowConnectionIssuesPopup(
    Solvane::UIPopup::OnPopupClosedDelegate onClosed);

/// The work of a reload state, which the game shares with the battle test scene.
class ReloadSteps {
public:
  /// Ends the scripts, the battle and the server's operations, and shows a blank screen.
  static void TearDown(void (*abandonBattle)());
  /// Closes one popup a frame, tells the player of lasting connection trouble, and then calls `startLoading`,
  /// unless `machine` is gone. Call every frame.
  void Update(GantryEngine::Component& machine, const std::function<void()>& startLoading);

private:
  GantryEngine::Ref<Solvane::UIPopup> connectivityIssuesPopup;  // reads as none once it has closed
};

}  // namespace Game
