#pragma once

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/players/Deck.h"

namespace Game {

class BattleTestCardSelectorUI;

/// The battle screen of the test scene, with a card selector for each team in the place of the hand's cards.
class BattleTestBattleScreen final : public BattleScreen {
public:
  static void Describe(Class<BattleTestBattleScreen>& c);

private:
  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;

  Ref<Button> settingsButton;
  Ref<BattleTestCardSelectorUI> playerCardSelector, opponentCardSelector;
};

/// A hand without card views or energy bar, which accepts any card for either team.
class BattleTestDeckUI final : public BattleDeckUI {
public:
  static void Describe(Class<BattleTestDeckUI>& c);

  void SetSelectedCard(Card* card, PlayerTeam team) override;
  bool CanPlayCard(const Card&) const override { return true; }
  void OnUpdate() override {}

private:
  void OnInit() override;
  bool CanCast(Card&, const CardCastInfo&) override { return true; }
  bool PlayCard(Card&) override { return true; }

  std::unique_ptr<Deck> allCards;  // owns `deck`
};

}  // namespace Game
