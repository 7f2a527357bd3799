/*
 * Moves a player's cards between three lists of raw pointers: waiting, in the hand and used. The
 * constructor builds the cards, deals the hand and then picks the next card. PlayCard charges
 * energy, puts the next card into the hand and the played one on the used list. Once the waiting
 * list is empty, SelectNextCard turns the used list into the new waiting one, so play order
 * decides the order of return. Energy grows only through Update.
 */
#include "battle/rules/players/Deck.h"

#include <algorithm>

#include "battle/rules/BattleManager.h"
#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/definitions/DeckConfiguration.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// Five cards leave one waiting behind a hand of four, so there is a next card to draw.
void Deck::CheckSize(const DeckConfiguration& deckConfiguration) {
  if (deckConfiguration.selectedCards.size() >= MinDeckSize) return;
  throw BattleSimulationException("The number of selected cards in DeckConfiguration must be at lest " +
                                  std::to_string(MinDeckSize));
}

namespace {

std::shared_ptr<Card> BuildCard(const DeckCard& selected, IPowerUpFactory& powerUpFactory) {
  if (selected.definition == nullptr || selected.levelDefinition == nullptr)
    throw BattleSimulationException("The deck holds a card without a definition");
  std::shared_ptr<Card> card =
      CardFactory::GetCardFromDefinition(*selected.definition, *selected.levelDefinition, powerUpFactory);
  if (card == nullptr)
    throw BattleSimulationException("No rule for the card in the deck: " + selected.definition->GetId());
  return card;
}

}  // namespace

Deck::Deck(const DeckConfiguration& deckConfiguration, Simulation& simulation,
           const IBattleDeckConfiguration& deckRules, PlayerTeam playerTeam)
    : battleManager(simulation.GetManager<BattleManager>()), battleDeckConfiguration(deckRules) {
  CheckSize(deckConfiguration);
  PowerUpManager& powerUpFactory = *simulation.GetManager<PowerUpManager>();
  for (const DeckCard& selected : deckConfiguration.selectedCards) {
    // The lists below take raw pointers. They stay valid while `cards` grows, because only the
    // shared_ptr is moved, not the card.
    cards.push_back(BuildCard(selected, powerUpFactory));
    inactiveCards.push_back(cards.back().get());
  }
  // A team other than Team1 gets the opponent's starting hand.
  UpdateInitialHandCards(playerTeam == PlayerTeam::Team1 ? deckRules.GetPlayerStartingHand()
                                                         : deckRules.GetOpponentStartingHand());
  energy = fint::CreateFromInt(deckRules.GetStartingEnergy());
  maxEnergy = fint::CreateFromInt(deckRules.GetMaxEnergy());
  SetEnergyCap(deckRules.GetEnergyCap());
  // Has to follow the deal, which could otherwise take the same card into the hand.
  nextCard = SelectNextCard();
}

void Deck::UpdateInitialHandCards(const std::vector<std::string>& startingHand) {
  const auto draw = [this](Card* card) {
    visibleCards.push_back(card);
    inactiveCards.erase(std::find(inactiveCards.begin(), inactiveCards.end(), card));
  };
  // A drawn card leaves the waiting list at once, so an id listed twice draws two cards only if
  // the deck holds two copies.
  for (const std::string& cardId : startingHand)
    if (Card* card = FindCard(inactiveCards, cardId)) draw(card);
  // Counts the listed ids, not the cards found. Three ids, one of them not in the deck, give two
  // cards plus one filler: a hand of three.
  for (std::size_t i = startingHand.size(); i < VisibleCardsCount; i++)
    if (Card* card = SelectNextCard()) draw(card);
}

Card* Deck::SelectNextCard() {
  // Only looks at the front card and leaves it in the list; DrawNextCardFor removes it later.
  if (inactiveCards.empty()) inactiveCards.swap(usedCards);
  return inactiveCards.empty() ? nullptr : inactiveCards.front();
}

void Deck::Update(fint deltaTime) {
  const fint gain = deltaTime * battleDeckConfiguration.GetEnergyPerSecond();
  const fint multiplier = battleManager->PlayingLastMinute()
                              ? battleDeckConfiguration.GetLastMinuteEnergyMultiplier()
                              : fint::one;
  // The bound is energyCap, not maxEnergy. A cap lowered below the current energy takes effect
  // here, at the next update.
  energy = FMath::Clamp(energy + gain * multiplier, fint::zero, energyCap);
}

bool Deck::CanSelectCard(const Card* card) const {
  return std::find(visibleCards.begin(), visibleCards.end(), card) != visibleCards.end();
}

bool Deck::CanPlayCard(const Card* card) const {
  // The hand test comes first, so a null pointer or a card from elsewhere is rejected before it is
  // dereferenced.
  return CanSelectCard(card) && GetEnergyInt() >= card->GetDefinition().GetEnergyCost();
}

bool Deck::PlayCard(Card* card) {
  if (!CanPlayCard(card)) return false;
  energy -= fint::CreateFromInt(card->GetDefinition().GetEnergyCost()) *
            battleDeckConfiguration.GetEnergyCostMultiplier();
  DrawNextCardFor(card);
  return true;
}

void Deck::DrawNextCardFor(Card* playedCard) {
  if (nextCard == nullptr) return;  // every card is in the hand, so the played one stays there
  std::replace(visibleCards.begin(), visibleCards.end(), playedCard, nextCard);
  inactiveCards.erase(std::find(inactiveCards.begin(), inactiveCards.end(), nextCard));
  // Must precede SelectNextCard. In a deck of five the waiting list is empty by now, so the played
  // card is swapped back in and becomes the next card at once.
  usedCards.push_back(playedCard);
  nextCard = SelectNextCard();
}

Card* Deck::FindCard(const std::vector<Card*>& list, const std::string& cardId) {
  const auto found = std::find_if(list.begin(), list.end(),
                                  [&](const Card* card) { return card->GetDefinition().GetId() == cardId; });
  return found == list.end() ? nullptr : *found;
}

Card* Deck::GetCard(const std::string& cardId) const {
  // Among copies with the same id, a waiting one is found before one in the hand.
  for (const auto* list : {&inactiveCards, &visibleCards, &usedCards})
    if (Card* card = FindCard(*list, cardId)) return card;
  return nullptr;
}

}  // namespace GameBattle
