#pragma once

// A player's hand of four cards, the next card, and the energy that pays for them. It decides whether a card
// may be played and charges its cost. It runs outside the simulation's steps.

#include <memory>
#include <string>
#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

class Deck {
public:
  static constexpr int VisibleCardsCount = 4;
  static constexpr int MinDeckSize = 5;

  /// Fewer than MinDeckSize cards, or a card without a rule, raise a BattleSimulationException.
  Deck(const DeckConfiguration& deckConfiguration, Simulation& simulation,
       const IBattleDeckConfiguration& battleDeckConfiguration, PlayerTeam playerTeam);

  /// Raises the exception that the constructor would raise for too few cards.
  static void CheckSize(const DeckConfiguration& deckConfiguration);

  /// Regenerates energy.
  void Update(fint deltaTime);

  /// Whether the card is in the hand.
  bool CanSelectCard(const Card* card) const;
  /// Whether it is in the hand and affordable.
  bool CanPlayCard(const Card* card) const;
  /// Charges the card and draws the next one into its slot. Returns false, and changes nothing, when it
  /// cannot be played.
  bool PlayCard(Card* card);
  /// The first card with this id: waiting, in the hand or played; or none.
  Card* GetCard(const std::string& cardId) const;

  fint GetEnergy() const { return energy; }
  int GetEnergyInt() const { return energy.ToInt(); }
  fint GetMaxEnergy() const { return maxEnergy; }
  int GetMaxEnergyInt() const { return maxEnergy.ToInt(); }
  void SetEnergyCap(int cap) { energyCap = fint::CreateFromInt(cap); }
  /// The hand by slot; shorter when a starting card is not in the deck.
  const std::vector<Card*>& GetVisibleCards() const { return visibleCards; }
  /// The card that is drawn next; null when none is waiting.
  Card* GetNextCard() const { return nextCard; }

private:
  void UpdateInitialHandCards(const std::vector<std::string>& startingHand);
  Card* SelectNextCard();
  /// Puts the next card into the played card's slot.
  void DrawNextCardFor(Card* playedCard);
  static Card* FindCard(const std::vector<Card*>& list, const std::string& cardId);

  std::vector<std::shared_ptr<Card>> cards;  // owns those below
  fint energy;
  std::vector<Card*> visibleCards;
  std::vector<Card*> inactiveCards;  // waiting, front first; the next card stays here until it is drawn
  std::vector<Card*> usedCards;      // oldest first
  Card* nextCard = nullptr;
  fint maxEnergy;
  fint energyCap;
  BattleManager* battleManager;
  const IBattleDeckConfiguration& battleDeckConfiguration;
};

}  // namespace GameBattle
