#pragma once

// The local player's hand in a battle: four cards, the next card and the energy bar. It holds the selection,
// and turns a card and its target into a use-card command. A card is paid for and replaced at once, and takes
// effect when the battle server has sent the command back.

#include <memory>
#include <vector>

#include "battle/hud/hand/UseCardGesturesHandler.h"
#include "battle/view/Namespaces.h"
#include "engine/ui/CanvasGroup.h"

namespace GantryEngine {
class Text;
}
namespace Solvane {
class TweenScale;
class UIFillBySize;
}  // namespace Solvane
namespace GameBattle {
class BattleSimulation;
struct CardCastInfo;
}  // namespace GameBattle

namespace Game {

class BattleCardUI;
class BattleGesturesUI;
class HideableUIElement;

class BattleDeckUI : public Component {
public:
  static void Describe(Class<BattleDeckUI>& c);

  /// Binds the hand to a battle's local deck and builds its cards. Call once.
  void Init(std::shared_ptr<BattleSimulation> battle);
  /// Abandons the gesture in progress.
  void StopAcceptingInput();
  /// Whether a pixel lies on the hand, where a card that is let go returns to its place.
  bool Covers(Vector2 pixel) const;
  void SetNextCardVisible(bool visible) { nextCardCanvasGroup->alpha = visible ? 1 : 0; }

  /// The card views by slot. That of an empty slot is inactive and has no card.
  const std::vector<Ref<BattleCardUI>>& GetCards() const { return cards; }
  /// The deck that the hand shows; null before Init.
  Deck* GetDeck() const { return deck; }

  /// Selects a card of the hand; ignored for other cards, and unless the battle is being played.
  virtual void SetSelectedCard(Card* card, PlayerTeam team);
  void ClearSelectedCard();
  bool HasSelectedCard() const { return selectedCard != nullptr; }
  /// The selected card, or null.
  Card* GetSelectedCard() const { return selectedCard; }
  /// The view of the selected card, or none.
  Ref<BattleCardUI> GetSelectedCardUI() const { return selectedCardUI; }
  /// The side for which the card was selected; None without a selection.
  PlayerTeam GetSelectedCardTeam() const { return selectedCardTeam; }

  /// Plays a card and sends its use; false when it cannot be cast or paid for. Either way the selection ends,
  /// and `clientEventId` is a new id, which comes back with the simulation's report of the cast.
  bool UseCard(Card& card, PlayerTeam team, FVector2 targetPosition, int targetEntityId, int& clientEventId);
  UseCardCallback GetUseCardCallback();
  /// Whether a card is in the hand and affordable.
  virtual bool CanPlayCard(const Card& card) const;
  /// Whether the whole energy covers a card's cost.
  virtual bool HasEnoughEnergyToCast(const Card& card) const;

  void OnUpdate() override;

  Ref<HideableUIElement> energyBarContainer;  // only scripts move it
  Ref<BattleGesturesUI> battleGesturesUI;

protected:
  /// Builds the card views.
  virtual void OnInit();
  /// Whether the rules allow a cast.
  virtual bool CanCast(Card& card, const CardCastInfo& castInfo);
  /// Charges a card and draws the next one; false when it cannot be played.
  virtual bool PlayCard(Card& card);

  std::shared_ptr<BattleSimulation> battleSimulation;  // keeps the deck, its cards and the player alive
  Deck* deck = nullptr;
  PlayerTeam playerTeam = PlayerTeam::None;
  Card* selectedCard = nullptr;
  PlayerTeam selectedCardTeam = PlayerTeam::None;

private:
  Ref<BattleCardUI> CreateCardView(Transform& parent, bool isDeckCard);
  void CreateNextCard();
  void CreateCards();
  void UpdateAllDeckCards();
  void UpdateEnergy();

  Ref<Text> energyTxt;
  Ref<UIFillBySize> energyBarBack, energyBarFront;  // the exact energy, and the whole energy
  Ref<TweenScale> energyBarFrontFillTween;
  Ref<SceneNode> energyBarFullIndicator;
  Ref<UIFillBySize> energyBarSelectedCardCost;
  std::vector<Ref<RectTransform>> cardsPositions;  // one a slot
  Ref<RectTransform> cardsContainer, nextCardContainer;
  Ref<CanvasGroup> nextCardCanvasGroup;
  Ref<BattleCardUI> cardBlueprint;
  Ref<SceneNode> deckDisabled;  // covers the hand until it has a deck

  std::vector<Ref<BattleCardUI>> cards;
  Ref<BattleCardUI> selectedCardUI, nextCardUI;
  fint lastEnergy, lastMaxEnergy;  // as the bar shows them
  int lastEnergyInt = 0;
  Player* player = nullptr;
  int playerEventId = 0;  // the next client event id
};

}  // namespace Game
