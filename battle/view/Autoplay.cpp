/*
 * Plays cards for the user without any input. A countdown runs with the frames; once it is below
 * zero in a started battle, the first suitable card found is played in the local deck and also
 * sent to the server.
 */
#include "battle/view/Autoplay.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/players/Card.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/math/Random.h"
#include "engine/scene/Time.h"

namespace Game {

void AutoplayMultiplayer::UpdateAutoplay() {
  nextTryToUseCardsTime -= GetTime().GetDeltaTime();
  if (nextTryToUseCardsTime >= 0 || !battle->BattleStarted()) return;
  // Rearmed before the hand is searched, so an attempt that finds nothing to play also waits for
  // its next turn.
  nextTryToUseCardsTime = static_cast<float>(Random::Int(1, 3));

  Deck& deck = *battle->GetDeck();
  const std::vector<Card*>& hand = deck.GetVisibleCards();
  if (hand.empty()) return;
  const std::size_t start = Random::Int(0, static_cast<int>(hand.size()));
  for (std::size_t i = 0; i < hand.size(); ++i) {
    // Starts at a random card and wraps around: with 4 cards and start 3 the order is 3, 0, 1, 2.
    Card* card = hand[(start + i) % hand.size()];
    if (!deck.CanPlayCard(card)) continue;
    const ICardDefinition& definition = card->GetDefinition();
    if (definition.GetCardAction() != CardActionType::UsePowerUp ||
        definition.GetCardTarget() != CardTargetType::None)
      continue;
    deck.PlayCard(card);
    BattleConnectionClient::Instance()->SendUseCard(BattleLogic::Instance()->GetPlayerTeam(), {}, -1,
                                                    definition.GetId(), card->GetLevelDefinition().GetLevel(),
                                                    nextUseCardEventId++);
    return;
  }
}

}  // namespace Game
