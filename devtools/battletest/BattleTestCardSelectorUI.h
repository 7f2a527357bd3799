#pragma once

#include <map>

#include "battle/hud/hand/DraggableCardUI.h"
#include "devtools/CyclicSelection.h"

namespace Game {

/// The card of a selector. Wherever it is dropped, it is cast for the selector's team.
class BattleTestCardUI final : public DraggableCardUI {
public:
  static void Describe(Class<BattleTestCardUI>& c);

  /// Ties the view to the hand and to a team.
  void SetData(Ref<BattleDeckUI> hand, PlayerTeam team);
  /// Shows a card, which the caller keeps alive.
  void Init(Card& shown) { ShowCard(shown); }

  void OnCreate() override;

private:
  PlayerTeam GetPlayerTeam() const override { return playerTeam; }
  void OnEndDrag(PointerEvent& event) override;

  PlayerTeam playerTeam = PlayerTeam::None;
};

/// Picks any card at any level for one team, and remembers the card and each card's level between runs.
class BattleTestCardSelectorUI final : public Component {
public:
  static void Describe(Class<BattleTestCardSelectorUI>& c);

  /// Binds the selector to the hand and shows the stored card, or else the first.
  void Init(Ref<BattleDeckUI> deckUI);

  void OnCreate() override;

private:
  std::string GetKeyPrefix() const { return playerTeam == PlayerTeam::Team1 ? "Player" : "Opponent"; }
  std::string GetCardKey() const { return GetKeyPrefix() + "BattleTestSelectedCardId"; }
  std::string GetLevelKey() const {
    return GetKeyPrefix() + "BattleTestCard" + cards.Get().GetId() + "Level";
  }
  int CountLevels() const;
  void StepCard(int step);
  void StepLevel(int step);
  /// Shows the selected card at its stored level.
  void UpdateSelection();

  Ref<BattleTestCardUI> cardUI;
  Ref<Button> buttonPrevCard, buttonNextCard, buttonPrevLevel, buttonNextLevel;
  PlayerTeam playerTeam = PlayerTeam::Team1;

  CyclicSelection<GameCatalog::CardDefinition> cards;
  int selectedCardLevel = 0;
  // A deploy preview points at its card until the cast, so no card that was shown is ever freed.
  std::map<const ICardLevelDefinition*, std::shared_ptr<Card>> builtCards;
};

}  // namespace Game
