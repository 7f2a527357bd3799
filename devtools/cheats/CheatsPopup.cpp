/*
 * Draws the developer menu as one panel, whose header, scroll area and current page are laid out
 * again in each pass from the popup's fields. The current page and a stack of earlier pages decide
 * what DrawState draws: links push a page and the back button pops one. Debug settings live in
 * static objects, which are loaded from the preferences under two keys and written back when the
 * popup closes. Changing the account goes through a server cheat or through emptied preferences,
 * and ends in a reload of the game.
 */
#include "devtools/cheats/CheatsPopup.h"

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "devtools/LocalizationTestPopup.h"
#include "devtools/cheats/CheatControls.h"
#include "devtools/cheats/PlayerPages.h"
#include "devtools/cheats/ServerCheats.h"
#include "engine/device/Device.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/utils/JsonPreferences.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "server/account/Settings.h"
#include "server/account/SocialManager.h"
#include "server/services/MusicManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameSettings::Settings;
using SingleplayerConnector = GameBattle::BattleConnectionClientConnectorSingleplayer;

namespace {

// Loading and saving must share this key, or the saved settings are not found again.
constexpr const char* GAME_SETTINGS_KEY = "GameSettingsDebugSettings";

void DrawInfoPage() {
  CheatMenu::Label("User Id: " + GamePlayer::GameData::GetId());
  CheatMenu::Label("Role: " + GamePlayer::GameData::GetRole());
  CheatMenu::Label("Server URL: " + GameServer::Server::Instance()->GetUrl());
}

// Returns the language that the selector shows, which becomes the game's language only through the
// callback. The names are added in the order of `languages`, so that one index fits both lists.
Language DrawLanguageSelector(Language selected) {
  LocalizationManager& localization = *LocalizationManager::Instance();
  const std::vector<Language>& languages = localization.GetTextManager().GetAvailableLanguages();
  std::vector<std::string> names;
  for (const Language language : languages)
    names.push_back(LocalizationManager::GetLanguageName(language) + "-" + EnumText(language));
  return CheatMenu::ButtonSelector("Change Language", selected, languages, names,
                                   [&](Language language) { localization.SetCurrentLanguage(language); });
}

}  // namespace

void CheatsPopup::Describe(Class<CheatsPopup>& c) { c.Name("Game.UI.CheatsPopup").Extends<UIPopup>(); }

void CheatsPopup::ShowPopup() { UIManager::Instance()->ShowPopup(PopupName); }

void CheatsPopup::LoadDebugSettings() {
  JsonUtils::FillFromPreference(GAME_SETTINGS_KEY, Settings::debugSettings);
  JsonUtils::FillFromPreference(GameBattle::SinglePlayerDebugSettings::PREFERENCE_KEY,
                                SingleplayerConnector::debugSettings);
}

void CheatsPopup::SaveDebugSettings() {
  JsonUtils::SetPreference(GAME_SETTINGS_KEY, Settings::debugSettings);
  JsonUtils::SetPreference(GameBattle::SinglePlayerDebugSettings::PREFERENCE_KEY,
                           SingleplayerConnector::debugSettings);
  // Both objects are set first, so this one save covers them.
  GetPreferences().Save();
}

void CheatsPopup::SwitchOffDebugAids() {
  // Only the live settings are reset. The preferences keep their values until SaveDebugSettings
  // runs, and the single-player settings stay as they are.
  Settings::debugSettings = {};
  GameBattle::BattleLogic::Instance()->SetAutoplay(false);
}

void CheatsPopup::OnPopupInit(const UIPopupParameters*) {
  selectedLanguage = LocalizationManager::Instance()->GetCurrentLanguage();
  // The choices are collected once per initialisation, not in each pass, and the card pages and
  // the battle page share them.
  cardChoices = CheatMenu::CardChoices::FromCatalog();
  battlePage.Init();
}

void CheatsPopup::OnClose() {
  SaveDebugSettings();
  UIPopup::OnClose();
}

// --- The stack of pages ---

void CheatsPopup::PushState(CheatsPopupState page) {
  // Opening Player from Main and then PlayerCards leaves Main and Player on the stack. Going to
  // Main empties it, including the page just pushed, since nothing lies behind the first page.
  stateStack.push_back(cheatsPopupState);
  if (page == CheatsPopupState::Main) stateStack.clear();
  SwitchToState(page);
}

void CheatsPopup::PopState() {
  // back() must not be called on an empty stack, so that case leads to Main.
  if (stateStack.empty()) return SwitchToState(CheatsPopupState::Main);
  SwitchToState(stateStack.back());
  stateStack.pop_back();
}

void CheatsPopup::SwitchToState(CheatsPopupState page) {
  cheatsPopupState = page;
  // The offset belongs to the page just left; if kept, it would open the next page partly scrolled
  // down.
  scrollPosition = {};
}

void CheatsPopup::DrawLink(const std::string& text, CheatsPopupState page) {
  // A press takes effect in the middle of the pass. DrawState has already chosen its page by then,
  // so the rest of the old page is still drawn and the new one appears in the next pass.
  if (CheatMenu::Button(text)) PushState(page);
}

// --- Drawing ---

void CheatsPopup::OnPanel(Panels& panels) {
  if (!OpeningOrOpen()) return;
  const Rect screen = OnGUIUtils::GetScreenRect();
  // The margin is a ninetieth of each side, rounded down: a 1920 by 1080 screen gets 21 and 12,
  // which leaves an area of 1878 by 1056.
  const float left = std::floor(screen.width / 90), top = std::floor(screen.height / 90);
  panels.BeginArea({left, top, screen.width - 2 * left, screen.height - 2 * top});
  // The reset after EndScroll pairs with this override, and each Begin has its End, so a return
  // added between them would leave the panel's state open.
  OnGUIUtils::OverrideVerticalScrollbarStyle();
  DrawHeader(panels);
  // The page is drawn after this assignment, so when a link resets the offset, the value returned
  // here does not overwrite it.
  scrollPosition = panels.BeginScroll(scrollPosition);
  DrawState();
  panels.EndScroll();
  OnGUIUtils::ResetVerticalScrollbarStyle();
  panels.EndArea();
}

void CheatsPopup::DrawHeader(Panels& panels) {
  panels.BeginRow();
  // Main has no page to go back to, so a gap of the button's size stands in for it. PopState runs
  // before the title and the page are drawn, so both change in the same pass.
  if (cheatsPopupState == CheatsPopupState::Main)
    panels.Space(float(OnGUIUtils::GetButtonHeight()));
  else if (CheatMenu::SquareButton("<<"))
    PopState();
  CheatMenu::Label(EnumText(cheatsPopupState));
  if (CheatMenu::SquareButton("X")) ClosePopup(UIPopupResult::Close);
  panels.EndRow();
  CheatMenu::SmallSpace();
  CheatMenu::Splitter();
  CheatMenu::SmallSpace();
}

void CheatsPopup::DrawState() {
  using Page = CheatsPopupState;
  // Without a default, a compiler can warn about a page that has no case.
  switch (cheatsPopupState) {
    case Page::Main: return DrawMain();
    case Page::Player: return DrawPlayer();
    // The selections go in by reference, so a choice made on the page is still there in the next
    // pass.
    case Page::PlayerChests: return CheatMenu::DrawPlayerChests(selectedChestId, selectedChestMapNumber);
    case Page::PlayerFreeChests: return CheatMenu::DrawPlayerFreeChests();
    case Page::PlayerCards: return CheatMenu::DrawPlayerCards(cardChoices.cardsIds, selectedCardId);
    case Page::PlayerCardParts:
      return CheatMenu::DrawPlayerCardParts(cardChoices.cardsIds, selectedCardPartId);
    case Page::PlayerTutorial: return CheatMenu::DrawPlayerTutorial();
    case Page::PlayerRewardsReceivedToday: return CheatMenu::DrawPlayerRewardsReceivedToday();
    case Page::PlayerQuests: return CheatMenu::DrawPlayerQuests();
    case Page::Battle: return battlePage.Draw(cardChoices);
    case Page::Info: return DrawInfoPage();
    case Page::Misc: return DrawMisc();
    case Page::SwitchUser: return DrawSwitchUser();
  }
}

void CheatsPopup::DrawMain() {
  DrawLink("Player", CheatsPopupState::Player);
  DrawLink("Battle Options", CheatsPopupState::Battle);
  DrawLink("Info", CheatsPopupState::Info);
  DrawLink("Misc", CheatsPopupState::Misc);
}

void CheatsPopup::DrawPlayer() {
  CheatMenu::DrawPlayerAmounts();
  DrawLink("Quests", CheatsPopupState::PlayerQuests);
  DrawLink("Chests", CheatsPopupState::PlayerChests);
  DrawLink("Free Chests", CheatsPopupState::PlayerFreeChests);
  DrawLink("Cards", CheatsPopupState::PlayerCards);
  DrawLink("Card Parts", CheatsPopupState::PlayerCardParts);
  DrawLink("Rewards Received Today", CheatsPopupState::PlayerRewardsReceivedToday);
  DrawLink("Tutorial", CheatsPopupState::PlayerTutorial);
  if (CheatMenu::Button("Force Shop Cards Refresh"))
    CheatMenu::CallCheat("setShopCardsExpirationTime", {"0"});
  if (CheatMenu::Button("New Player")) StartAsNewPlayer();
}

void CheatsPopup::DrawMisc() {
  // The reference edits the live settings directly; the preferences follow when the popup closes.
  bool& drawDebugHud = Settings::debugSettings.drawDebugHud;
  drawDebugHud = CheatMenu::EditBoolean(drawDebugHud, "Draw Debug HUD");
  selectedLanguage = DrawLanguageSelector(selectedLanguage);
  if (CheatMenu::Button("Localization Test")) {
    UIManager::Instance()->ShowPopup(LocalizationTestPopup::PopupName);
    ClosePopup(UIPopupResult::Close);
  }
  if (CheatMenu::Button("Vibration Test")) GetDevice().Vibrate();
  if (CheatMenu::Button("Log Error Test")) GetLog().Error("Test error");
  DrawLink("Switch User", CheatsPopupState::SwitchUser);
  CheatMenu::Splitter();
  CheatMenu::Space();
  if (CheatMenu::Button("Reload")) GameLogic::Instance()->Reload();
}

void CheatsPopup::DrawSwitchUser() {
  CheatMenu::Label("Exisiting User ID");
  newUserId = CheatMenu::TextField(newUserId);
  if (CheatMenu::Button("Switch")) SwitchUser();
  if (!newUserIdError.empty()) CheatMenu::Label(newUserIdError);
}

// --- Accounts ---

void CheatsPopup::StartAsNewPlayer() {
  ForceClose();  // closing saves the developer settings, so it must not follow their deletion
  GameSocial::SocialManager::Instance()->SignOut();  // the new account is not linked
  GetPreferences().DeleteAll();
  GetPreferences().Save();
  // The settings are held in memory, so they must be read again after the deletion, and before the
  // sound settings are applied and the game reloads.
  Settings::Instance()->ReloadFromPreferences();
  GameMusic::MusicManager::ApplySoundSettings();
  GameLogic::Instance()->Reload();
}

void CheatsPopup::SwitchUser() {
  // The error of an earlier try must not stay while a new request is under way.
  newUserIdError.clear();
  // The server has replaced the password by the time it replies, so the switch outlives the popup.
  const auto onReply = [popup = Ref<CheatsPopup>(this), userId = newUserId](const auto& response) {
    // An empty reply means that the user was not found; otherwise it is the new password. The id
    // was copied when the button was pressed, so typing in the field meanwhile cannot pair the
    // password with another user.
    if (!response.GetStr().empty()) {
      Settings::Instance()->SetUserIdAndPassword(userId, response.GetStr());
      GameLogic::Instance()->Reload();
    } else if (popup) {
      // Reached only while the popup still exists, as the message has no other place to appear.
      popup->newUserIdError = "User " + userId + " not found";
    }
  };
  CheatMenu::CallCheat("createNewUserPassword", {newUserId}, onReply);
}

}  // namespace Game
