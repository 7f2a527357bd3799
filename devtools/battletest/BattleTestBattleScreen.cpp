/*
 * Adds a settings button and two card selectors to the battle screen, and gives it a deck of all
 * enabled cards that can be built. The deck UI holds the selected card together with the team it
 * is meant for.
 */
#include "devtools/battletest/BattleTestBattleScreen.h"

#include "battle/rules/BattleSimulation.h"
#include "battle/rules/definitions/DeckConfiguration.h"
#include "battle/rules/players/Card.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/SinglePlayerDebugSettings.h"
#include "devtools/battletest/BattleTestCardSelectorUI.h"
#include "devtools/battletest/BattleTestSettingsPopup.h"

namespace Game {

void BattleTestBattleScreen::Describe(Class<BattleTestBattleScreen>& c) {
  using Screen = BattleTestBattleScreen;
  c.Name("Game.UI.BattleTestBattleScreen").Extends<BattleScreen>();
  c.Field<&Screen::settingsButton>("settingsButton");
  c.Field<&Screen::playerCardSelector>("playerCardSelector");
  c.Field<&Screen::opponentCardSelector>("opponentCardSelector");
}

void BattleTestBattleScreen::OnAwake() {
  BattleScreen::OnAwake();
  settingsButton->onClick.Add(this, [] { BattleTestSettingsPopup::ShowPopup(); });
}

void BattleTestBattleScreen::OnInit(const UIBaseParameters* parameters) {
  BattleScreen::OnInit(parameters);
  // Both selectors get the same deck UI, so there is one selection for both sides, told apart by
  // its team.
  playerCardSelector->Init(deckUI);
  opponentCardSelector->Init(deckUI);
}

void BattleTestDeckUI::Describe(Class<BattleTestDeckUI>& c) {
  c.Name("Game.UI.BattleTestDeckUI").Extends<BattleDeckUI>();
}

void BattleTestDeckUI::OnInit() {
  DeckConfiguration configuration;
  for (const auto& entry : GameCatalog::Catalogs::Instance().GetCards().GetEntries()) {
    const DeckCard card = DeckCardLevelConfiguration(entry->GetId(), 0).GetDeckCard();
    if (entry->Enabled() && CardFactory::CanBeBuilt(card)) configuration.selectedCards.push_back(card);
  }
  // Ownership lies with allCards, while deck only points into it. A new deck destroys the former
  // one, so deck must be set again right after.
  allCards = std::make_unique<Deck>(configuration, *battleSimulation->GetSimulation(),
                                    *BattleLogic::Instance()->GetBattleConfiguration(), playerTeam);
  deck = allCards.get();
}

// Card and team are set together, so that a card isn't paired with the team of an earlier choice.
void BattleTestDeckUI::SetSelectedCard(Card* card, PlayerTeam team) {
  selectedCard = card;
  selectedCardTeam = team;
}

}  // namespace Game
