#include "menus/settings/ChangeNamePopup.h"

#include "base/Strings.h"
#include "engine/ui/Canvases.h"
#include "menus/main/MainScreen.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

void ChangeNamePopup::Describe(Class<ChangeNamePopup>& c) {
  using Self = ChangeNamePopup;
  c.Name("Game.UI.ChangeNamePopup").Extends<UIPopup>().Field<&Self::centerer>("centerer");
  c.Field<&Self::nameInput>("nameInput").Field<&Self::errorIndicator>("errorIndicator");
  c.Field<&Self::continueBtn>("continueBtn").Property<&Self::GetNewPlayerName>("NewPlayerName");
}

Ref<ChangeNamePopup> ChangeNamePopup::Show(OnPopupClosedDelegate popupClosedCallback) {
  return UIManager::Instance()->ShowPopup<ChangeNamePopup>(POPUP_NAME, std::move(popupClosedCallback));
}

std::string ChangeNamePopup::GetNewPlayerName() const { return std::string(Trim(nameInput->GetText())); }

void ChangeNamePopup::OnPopupInit(const UIPopupParameters* /*parameters*/) {
  continueBtn->onClick.Add(this, &ChangeNamePopup::OnContinueClicked);
  nameInput->onSubmit.Add(this, &ChangeNamePopup::OnContinueClicked);
  nameInput->onValueChanged.Add(this, [this](const std::string&) {
    if (!GetNewPlayerName().empty()) errorIndicator->SetActive(false);
  });
  KeepAboveKeyboard();
}

void ChangeNamePopup::OnOpen() { nameInput->SetFocused(true); }

void ChangeNamePopup::OnContinueClicked() {
  const std::string name = GetNewPlayerName();
  if (name.empty()) return errorIndicator->SetActive(true);
  const auto player = GamePlayer::GameData::GetPlayer();
  if (name != player->GetName()) GameServer::Server::Instance()->ChangePlayerName({player, name});
  player->SetName(name);
  MainScreen::RefreshActive();
  ClosePopup(UIPopupResult::Ok);
}

void ChangeNamePopup::KeepAboveKeyboard() {
  const float covered = float(GantryUIUtils::GetKeyboardHeight()) / GetCanvases().GetPixelsPerUnit();
  if (centerer->GetOwnSize().y == -covered) return;
  centerer->SetOwnSize({centerer->GetOwnSize().x, -covered});
  centerer->SetOffset({centerer->GetOffset().x, covered * (1 - centerer->GetPivot().y)});
}

}  // namespace Game
