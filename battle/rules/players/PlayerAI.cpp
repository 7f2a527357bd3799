/*
 * Decides when a computer player acts and with which card, and turns the choice into a player
 * event. Update refills the deck's energy and counts down to the next turn. A turn tries the
 * shuffled hand card by card: TryToPlayCard selects a way of aiming, and those paths meet in
 * TryToUseCard, which pays for the card and calls the dispatcher. PlayerAIManager is such a
 * dispatcher and queues the use for a later step. Choices come from seeded generators, so adding,
 * dropping or reordering a draw changes the decisions that follow.
 */
#include "battle/rules/players/PlayerAI.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleManager.h"
#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/ScratchList.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/map/TrackManager.h"
#include "battle/rules/players/BattlePlayerEvents.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/units/MainShipUnit.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// Works on its own copy, so the caller's configuration keeps its size. Two cards A and B become A,
// B, A, A, A.
DeckConfiguration PlayerAI::FillUpDeck(DeckConfiguration deckConfiguration) {
  std::vector<DeckCard>& cards = deckConfiguration.selectedCards;
  if (cards.empty()) throw BattleSimulationException("The deck of a computer player has no cards");
  const DeckCard first = cards.front();
  while (cards.size() < Deck::MinDeckSize) cards.push_back(first);
  return deckConfiguration;
}

// The player is looked up once, so PlayersManager must already hold its players. Event ids start
// at the team's value shifted by 16 bits, which gives teams separate blocks of 65536 ids: a value
// of 1 would start at 65536, a value of 2 at 131072.
PlayerAI::PlayerAI(PlayerTeam team, Simulation& battleSimulation, IPlayerAiEventsDispatcher& dispatcher,
                   DeterministicRandom& seedSource, const DeckConfiguration& deckConfiguration,
                   const IBattleAiConfiguration& battleAiConfiguration,
                   const IBattleDeckConfiguration& battleDeckConfiguration)
    : nextTurnTime(battleAiConfiguration.GetAiFirstTurnDelay()),
      playerTeam(team),
      player(battleSimulation.GetManager<PlayersManager>()->GetPlayer(team)),
      deck(FillUpDeck(deckConfiguration), battleSimulation, battleDeckConfiguration, team),
      aiConfiguration(battleAiConfiguration),
      simulation(battleSimulation),
      eventsDispatcher(dispatcher),
      random(seedSource.GetNewRandomGenerator()),
      shuffleRandom(seedSource.GetNewRandomGenerator()),
      world(simulation.GetManager<World>()),
      battleManager(simulation.GetManager<BattleManager>()),
      entitiesManager(simulation.GetManager<WorldEntityManager>()),
      trackManager(simulation.GetManager<TrackManager>()),
      playerEventId(static_cast<int>(team) << 16) {}

void PlayerAI::Update(fint deltaTime) {
  // Comes before the checks, so energy also grows before the battle starts and while the AI is
  // switched off.
  deck.Update(deltaTime);
  if (!battleManager->BattleStarted() || !aiConfiguration.UseAi()) return;
  nextTurnTime -= deltaTime;
  if (nextTurnTime > fint::zero) return;
  // Sets a new delay instead of adding to the old one, so time past zero is dropped. The delay is
  // spent even if the turn finds no card to play.
  nextTurnTime =
      random.Range(aiConfiguration.GetAiMinDelayBetweenTurns(), aiConfiguration.GetAiMaxDelayBetweenTurns());
  UseDeckCards();
}

void PlayerAI::UseDeckCards() {
  // The copy keeps the shuffle from changing the hand's slots, and keeps the loop valid when
  // PlayCard puts a new card into one of them.
  ScratchList<Card*> hand(tmpHand);
  *hand = deck.GetVisibleCards();
  // Uses a generator of its own, so the draws for shuffling do not shift those for delays and
  // targets.
  shuffleRandom.Shuffle(*hand);
  int used = 0;
  for (Card* card : hand) {
    if (used == MaxCardsUsedPerTurn) return;
    // A card that finds no valid target does not count as used, and the next one is tried.
    if (deck.CanPlayCard(card) && TryToPlayCard(*card)) used++;
  }
}

bool PlayerAI::ForceTryToPlayCard(const std::string& cardId) {
  Card* card = deck.GetCard(cardId);
  // Skips CanPlayCard, unlike a normal turn. The use is dispatched even if the card is too
  // expensive or not in the hand; the deck then charges nothing and keeps its hand.
  return card != nullptr && simulation.Initialized() && TryToPlayCard(*card);
}

bool PlayerAI::TryToPlayCard(Card& card) {
  const ICardDefinition& definition = card.GetDefinition();
  const bool spawnsUnits = definition.GetCardAction() == CardActionType::SpawnUnit;
  const bool usesPowerUp = definition.GetCardAction() == CardActionType::UsePowerUp;
  // Combinations of target and action that are not handled leave the switch, are logged and return
  // false, so a turn moves on to another card.
  switch (definition.GetCardTarget()) {
    case CardTargetType::None:
      if (usesPowerUp) return TryToUsePowerupCardAnywhere(card, false);
      break;
    case CardTargetType::Anywhere:
      if (usesPowerUp) return TryToUsePowerupCardAnywhere(card, true);
      break;
    case CardTargetType::NearMothership:
    // Both targets are aimed alike; whether the chosen point is acceptable is left to CanCast.
    case CardTargetType::NearMothershipNotOnTrack:
      if (spawnsUnits) return TryToUseSpawnUnitNearMothership(card);
      break;
    case CardTargetType::MainUnit:
      if (usesPowerUp) return TryToUsePowerUpInTrackUnitCard(card);
      break;
    case CardTargetType::Track:
      if (spawnsUnits || usesPowerUp) return TryToUseCardInTrack(card);
      break;
  }
  simulation.GetLog().Error("AI doesn't know how to use the card: " + definition.GetId());
  return false;
}

bool PlayerAI::TryToUsePowerupCardAnywhere(Card& card, bool preferNearEnemies) {
  FVector2 position;
  ScratchList<Unit*> enemies(tmpEnemies);
  if (preferNearEnemies) entitiesManager->GetNonPlayerTeamUnits(playerTeam, *enemies);
  const int count = static_cast<int>(enemies->size());
  // Picks from the whole list without regard to distance. The index must stay below count, which
  // relies on Range leaving out its upper bound for integers.
  if (count > 0) position = (*enemies)[random.Range(0, count)]->GetPosition();
  // The zero vector stands for "nothing chosen": with no enemy in the list, a random point of the
  // world is used.
  if (position == FVector2::zero) {
    // Separate statements fix the order of the two draws. As arguments of one function call they
    // could be evaluated in either order, and results would differ between compilers.
    position.x = random.Range(fint::zero, world->GetSizeMeters().x);
    position.y = random.Range(fint::zero, world->GetSizeMeters().y);
  }
  return TryToUseCard(card, position);
}

bool PlayerAI::TryToUseSpawnUnitNearMothership(Card& card) {
  for (const MothershipUnit* mothership : entitiesManager->GetPlayerTeamMotherships(playerTeam)) {
    FVector2 direction;
    direction.x = random.Range(-fint::one, fint::one);
    direction.y = random.Range(-fint::one, fint::one);
    const fint distance = random.Range(fint::zero, card.GetDefinition().GetCardTargetRadius());
    // Normalizing leaves the distance alone to decide how far away the point is: direction (0.3,
    // 0.4) becomes (0.6, 0.8), and a distance of 5 gives an offset of (3, 4). There is one attempt
    // per mothership, and the first accepted point ends the search.
    if (TryToUseCard(card, mothership->GetPosition() + direction.GetNormalized() * distance)) return true;
  }
  return false;
}

bool PlayerAI::TryToUsePowerUpInTrackUnitCard(Card& card) {
  const auto& motherships = entitiesManager->GetPlayerTeamMotherships(playerTeam);
  // The target is named by its entity id, so the position is just zero. The empty check must come
  // first, since front() needs an element.
  return !motherships.empty() &&
         TryToUseCard(card, FVector2::zero, motherships.front()->GetEntity()->GetId());
}

bool PlayerAI::TryToUseCardInTrack(Card& card) {
  const Track* track = trackManager->GetFirstTrack();
  if (track == nullptr) return false;
  const fint distance = random.Range(fint::zero, track->GetLength());
  // With the upper bound left out, a track of 3 lanes gives a value from 0 to 3.
  const fint lane = fint::CreateFromInt(random.Range(0, track->GetTrackLanesCount() + 1));
  return TryToUseCard(card, track->GetInterpolatedLanePosition(lane, distance));
}

bool PlayerAI::TryToUseCard(Card& card, FVector2 targetPosition, int targetEntityId) {
  const CardCastInfo castInfo{&simulation, player, targetPosition, targetEntityId};
  // Asked before anything changes, so a refused card costs no energy and uses up no event id.
  if (!card.CanCast(castInfo)) return false;
  deck.PlayCard(&card);
  // The card has left the hand by now, but the reference is still valid because the deck owns its
  // cards for its whole life.
  eventsDispatcher.UseCard(playerTeam, card.GetDefinition(), card.GetLevelDefinition(), castInfo,
                           playerEventId++);
  return true;
}

void PlayerAIManager::OnInitDependencies() {
  random = GetManager<DeterministicRandom>();
  eventsHandler = GetManager<BattlePlayerEventsHandler>();
  battleContext = GetManager<BattleContext>();
}

void PlayerAIManager::OnInit(const SimulationParameters* parameters) {
  // The opponents draw their seeds from one shared generator, so their order in the parameters
  // affects which seeds they get.
  for (const PlayerAIParameters& ai : ParametersAs<PlayerAIManagerParameters>(parameters).ais) {
    ais.push_back(std::make_unique<PlayerAI>(ai.playerTeam, *GetSimulation(), *this, *random,
                                             ai.deckConfiguration, battleContext->GetBattleAiConfiguration(),
                                             battleContext->GetBattleDeckConfiguration()));
  }
}

void PlayerAIManager::OnUpdate() {
  for (const auto& ai : ais) {
    if (!GetSimulation()->Initialized()) return;  // a listener has ended it
    ai->Update(GetSimulationTime().GetDeltaTime());
  }
}

PlayerAI* PlayerAIManager::GetAI(PlayerTeam playerTeam) const {
  for (const auto& ai : ais)
    if (ai->GetPlayerTeam() == playerTeam) return ai.get();
  return nullptr;
}

void PlayerAIManager::UseCard(PlayerTeam playerTeam, const ICardDefinition& cardDefinition,
                              const ICardLevelDefinition& cardLevelDefinition,
                              const CardCastInfo& cardCastInfo, int clientEventId) {
  BattlePlayerEventData playerEvent;
  playerEvent.type = BattlePlayerEventDataType::UseCard;
  // One second of steps ahead: at step 100 with 20 steps per second, the event is set for step
  // 120. The deck has already been charged by then.
  playerEvent.step = GetSimulationTime().GetStep() + GetSimulation()->GetStepsPerSecond();
  playerEvent.playerTeam = playerTeam;
  playerEvent.position = cardCastInfo.targetPosition;
  playerEvent.entityId = cardCastInfo.targetEntityId;
  playerEvent.cardId = cardDefinition.GetId();
  playerEvent.cardLevel = cardLevelDefinition.GetLevel();
  playerEvent.clientEventId = clientEventId;
  eventsHandler->AddEvent(playerEvent);
}

}  // namespace GameBattle
