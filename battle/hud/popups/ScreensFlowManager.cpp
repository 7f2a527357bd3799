/*
 * Keeps one finding popup in a shared reference that is trusted only while the popup is opening or
 * open, so a closed one counts as absent and the next show call replaces it.
 */
#include "battle/hud/popups/ScreensFlowManager.h"

#include "battle/hud/popups/BattleIntroPopup.h"
#include "ui/framework/UIManager.h"

namespace Game {

Ref<BattleFindingPopup> ScreensFlowManager::GetBattleFindingPopup() const {
  return battleFindingPopup && battleFindingPopup->OpeningOrOpen() ? battleFindingPopup : nullptr;
}

Ref<BattleFindingPopup> ScreensFlowManager::ShowBattleFindingPopup(
    std::string mapId, UIPopup::OnPopupClosedDelegate popupClosedCallback) {
  if (!GetBattleFindingPopup()) {
    battleFindingPopup = UIManager::Instance()->ShowPopup<BattleFindingPopup>(
        BattleFindingPopup::POPUP_NAME, BattleFindingPopupParameters(std::move(mapId)),
        std::move(popupClosedCallback));
  }
  return battleFindingPopup;
}

void ScreensFlowManager::DisableBattleFindingPopup() {
  if (const auto popup = GetBattleFindingPopup()) popup->Disable();
}

void ScreensFlowManager::CloseBattleFindingPopup(UIPopupResult result) {
  // The member is emptied before the popup closes, so code that runs during the close already
  // finds none here.
  if (const auto popup = std::exchange(battleFindingPopup, nullptr)) popup->ClosePopup(result);
}

void ScreensFlowManager::CloseBattleStartPopups() {
  CloseBattleFindingPopup();
  // Closing may change the active popups, so the loop walks a separate list.
  const auto popups = UIManager::Instance()->GetActivePopups();
  for (const auto& popup : popups)
    if (popup.As<BattleIntroPopup>()) popup->ClosePopup(UIPopupResult::Close);
}

}  // namespace Game
