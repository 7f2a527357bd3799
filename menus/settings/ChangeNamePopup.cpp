/*
 * Takes a new player name from a text field, applies it locally and sends it to the server without
 * waiting for a reply. The button and the field's submit event end in the same handler, which
 * works on the trimmed text. Meanwhile each update fits the content into the space above the
 * on-screen keyboard.
 */
#include "menus/settings/ChangeNamePopup.h"

#include "engine/ui/Canvases.h"
#include "menus/main/MainScreen.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

/// All of Unicode's white space, in UTF-8.
constexpr std::string_view WHITE_SPACE[] = {
    "\t",     "\n",     "\v",     "\f",     "\r",     " ",      "\u0085", "\u00A0", "\u1680",
    "\u2000", "\u2001", "\u2002", "\u2003", "\u2004", "\u2005", "\u2006", "\u2007", "\u2008",
    "\u2009", "\u200A", "\u2028", "\u2029", "\u202F", "\u205F", "\u3000"};

/// The name without white space at its ends. Trim of base/Strings.h knows only that of ASCII.
std::string_view TrimName(std::string_view name) {
  // Each call strips one blank from one end and starts over, so mixed kinds come off in any order:
  // a space, a tab, "Bob" and a space take three rounds. Entries are whole UTF-8 sequences, so
  // valid text is not cut inside a character. A name of blanks alone ends up empty.
  for (const std::string_view blank : WHITE_SPACE) {
    if (name.starts_with(blank)) return TrimName(name.substr(blank.size()));
    if (name.ends_with(blank)) return TrimName(name.substr(0, name.size() - blank.size()));
  }
  return name;
}

}  // namespace

void ChangeNamePopup::Describe(Class<ChangeNamePopup>& c) {
  using Self = ChangeNamePopup;
  c.Name("Game.UI.ChangeNamePopup").Extends<UIPopup>().Field<&Self::centerer>("centerer");
  c.Field<&Self::nameInput>("nameInput").Field<&Self::errorIndicator>("errorIndicator");
  c.Field<&Self::continueBtn>("continueBtn").Property<&Self::GetNewPlayerName>("NewPlayerName");
}

Ref<ChangeNamePopup> ChangeNamePopup::Show(OnPopupClosedDelegate popupClosedCallback) {
  return UIManager::Instance()->ShowPopup<ChangeNamePopup>(POPUP_NAME, std::move(popupClosedCallback));
}

std::string ChangeNamePopup::GetNewPlayerName() const { return std::string(TrimName(nameInput->GetText())); }

void ChangeNamePopup::OnPopupInit(const UIPopupParameters* /*parameters*/) {
  continueBtn->onClick.Add(this, &ChangeNamePopup::OnContinueClicked);
  nameInput->onSubmit.Add(this, &ChangeNamePopup::OnContinueClicked);
  nameInput->onValueChanged.Add(this, [this](const std::string&) {
    // Typing only blanks leaves the error showing, since the trimmed name is still empty.
    if (!GetNewPlayerName().empty()) errorIndicator->SetActive(false);
  });
  KeepAboveKeyboard();
}

void ChangeNamePopup::OnOpen() { nameInput->SetFocused(true); }

void ChangeNamePopup::OnContinueClicked() {
  const std::string name = GetNewPlayerName();
  if (name.empty()) return errorIndicator->SetActive(true);
  const auto player = GamePlayer::GameData::GetPlayer();
  // The comparison must come before SetName, which overwrites the old name. An unchanged name
  // costs no request but still closes with Ok.
  if (name != player->GetName()) GameServer::Server::Instance()->ChangePlayerName({player, name});
  player->SetName(name);
  MainScreen::RefreshActive();
  ClosePopup(UIPopupResult::Ok);
}

void ChangeNamePopup::KeepAboveKeyboard() {
  const float covered = float(GantryUIUtils::GetKeyboardHeight()) / GetCanvases().GetPixelsPerUnit();
  // This runs on every update, so the layout is touched only when the keyboard's height has
  // changed.
  if (centerer->GetOwnSize().y == -covered) return;
  centerer->SetOwnSize({centerer->GetOwnSize().x, -covered});
  // Shrinking happens around the pivot, so the offset makes up for it and the top edge stays put.
  // With 600 pixels covered at 2 pixels per unit, the height drops by 300, and a pivot of 0.5
  // gives an offset of 150.
  centerer->SetOffset({centerer->GetOffset().x, covered * (1 - centerer->GetPivot().y)});
}

}  // namespace Game
