#pragma once

#include "battle/hud/popups/BattleFindingPopup.h"
#include "foundation/singletons/Singleton.h"

namespace Game {

/// Keeps the one finding popup, which the battle flow, the battle screen and the tutorial share.
class ScreensFlowManager final : public Singleton<ScreensFlowManager> {
public:
  /// The open finding popup, or none.
  Ref<BattleFindingPopup> GetBattleFindingPopup() const;
  /// Opens the finding popup. One that is open already is returned as it is, and keeps its callback.
  Ref<BattleFindingPopup> ShowBattleFindingPopup(std::string mapId,
                                                 UIPopup::OnPopupClosedDelegate popupClosedCallback);
  /// Makes the finding popup ignore the player; it stays visible.
  void DisableBattleFindingPopup();
  void CloseBattleFindingPopup(UIPopupResult result = UIPopupResult::Close);
  /// Closes the finding and the intro popup, for a battle that is over before it has begun.
  void CloseBattleStartPopups();

private:
  Ref<BattleFindingPopup> battleFindingPopup;
};

}  // namespace Game
