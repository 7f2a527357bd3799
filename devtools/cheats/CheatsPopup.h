#pragma once

// The developer menu of administrators and testers. The popup itself is an empty ground: its pages are a
// developer panel, drawn anew in every frame. An action runs in the middle of that pass, and may close the
// popup or reload the game.

#include "devtools/cheats/BattlePage.h"
#include "engine/panels/Panels.h"
#include "foundation/localization/Language.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// The pages; their names are their titles.
enum class CheatsPopupState {
  Main,
  Player,
  PlayerChests,
  PlayerFreeChests,
  PlayerCards,
  PlayerCardParts,
  PlayerTutorial,
  PlayerRewardsReceivedToday,
  PlayerQuests,
  Battle,
  Info,
  Misc,
  SwitchUser
};
constexpr auto EnumTable(CheatsPopupState) {
  using State = CheatsPopupState;
  return EnumMembers<State>({{"Main", State::Main},
                             {"Player", State::Player},
                             {"PlayerChests", State::PlayerChests},
                             {"PlayerFreeChests", State::PlayerFreeChests},
                             {"PlayerCards", State::PlayerCards},
                             {"PlayerCardParts", State::PlayerCardParts},
                             {"PlayerTutorial", State::PlayerTutorial},
                             {"PlayerRewardsReceivedToday", State::PlayerRewardsReceivedToday},
                             {"PlayerQuests", State::PlayerQuests},
                             {"Battle", State::Battle},
                             {"Info", State::Info},
                             {"Misc", State::Misc},
                             {"SwitchUser", State::SwitchUser}});
}

class CheatsPopup final : public UIPopup, public PanelOwner {
public:
  static constexpr const char* PopupName = "CheatsPopup";

  static void Describe(Class<CheatsPopup>& c);

  /// Opens the menu on its first page.
  static void ShowPopup();
  /// Fills the live developer settings from the preferences.
  static void LoadDebugSettings();
  /// Writes the developer settings to the preferences.
  static void SaveDebugSettings();
  /// Switches off the debug overlay and autoplay, which a tester who was logged in before may have left on.
  static void SwitchOffDebugAids();

  void OnPanel(Panels& panels) override;

protected:
  void OnPopupInit(const UIPopupParameters* parameters) override;
  void OnClose() override;

private:
  void PushState(CheatsPopupState page);
  void PopState();
  void SwitchToState(CheatsPopupState page);
  /// Draws a button that opens a page.
  void DrawLink(const std::string& text, CheatsPopupState page);

  void DrawHeader(Panels& panels);
  void DrawState();
  void DrawMain();
  void DrawPlayer();
  void DrawMisc();
  void DrawSwitchUser();

  /// Forgets the account and all preferences, and reloads.
  void StartAsNewPlayer();
  /// Asks the server for a new password of the user in the field, and logs in with it.
  void SwitchUser();

  std::vector<CheatsPopupState> stateStack;  // the pages to return to
  CheatsPopupState cheatsPopupState = CheatsPopupState::Main;
  Vector2 scrollPosition;

  CheatMenu::CardChoices cardChoices;
  CheatMenu::BattlePage battlePage;
  std::string selectedCardId, selectedChestId, selectedCardPartId;
  int selectedChestMapNumber = 0;
  std::string newUserId, newUserIdError;
  Language selectedLanguage = Language::en;
};

}  // namespace Game
