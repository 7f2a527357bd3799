/*
 * Runs a player's cards from activation to removal, together with the effects placed on that
 * player, and reports both to the listener. AddActiveCard builds a card from the catalog and
 * updates it at once; later updates arrive through PlayersManager, which passes the simulation's
 * callbacks on to its players. The lists hold raw pointers and can change in the middle of a pass,
 * so the update loops walk copies. Init must run before the other calls, as it fetches the
 * managers they use.
 */
#include "battle/rules/players/Player.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleManager.h"
#include "battle/rules/ScratchList.h"
#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/effects/PlayerEffect.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/powerups/PowerUpFactory.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// The answer is relative to the owner: for OpponentTeam, Team1 yields Team2, and any other owner,
// None included, yields Team1.
PlayerTeam Player::GetTargetTeam(PlayerTeam ownerTeam, TargetTeamType targetTeam) {
  switch (targetTeam) {
    case TargetTeamType::SameTeam: return ownerTeam;
    case TargetTeamType::OpponentTeam:
      return ownerTeam == PlayerTeam::Team1 ? PlayerTeam::Team2 : PlayerTeam::Team1;
  }
  return PlayerTeam::None;
}

void Player::Init(Simulation& battleSimulation) {
  simulation = &battleSimulation;
  battleManager = simulation->GetManager<BattleManager>();
  battleContext = simulation->GetManager<BattleContext>();
  powerUpFactory = simulation->GetManager<PowerUpManager>();
}

void Player::AddActiveCard(FVector2 position, int entityId, const std::string& cardId, int cardLevel,
                           int clientEventId) {
  // A fresh card is built from the id and level of the call, so nothing here depends on the
  // instances a Deck holds.
  const std::shared_ptr<Card> card = BuildCard(cardId, cardLevel);
  if (card == nullptr) return simulation->GetLog().Error("No rule for the card: " + cardId);
  const CardCastInfo castInfo{simulation, this, position, entityId};
  // The player stores only a raw pointer, so the active card's lifetime rests on the shared_ptr
  // given to Keep.
  ActiveCard& activeCard = *simulation->Keep(std::make_shared<ActiveCard>(card, castInfo, clientEventId));
  activeCards.push_back(&activeCard);
  simulation->Notify(listener, [&](auto& target) { target.OnCardActivated(*this, activeCard); });
  // The first update happens right away, so a card can be cast, and even removed again, within
  // this call.
  UpdateActiveCard(activeCard);
}

std::shared_ptr<Card> Player::BuildCard(const std::string& cardId, int cardLevel) const {
  const ICardDefinition* definition = battleContext->GetCardsCatalog().FindCardById(cardId);
  if (definition == nullptr) return nullptr;
  const ICardLevelDefinition* levelDefinition = definition->GetLevelDefinition(cardLevel);
  if (levelDefinition == nullptr) return nullptr;
  return CardFactory::GetCardFromDefinition(*definition, *levelDefinition, *powerUpFactory);
}

void Player::Update() {
  UpdateActiveCards();
  // Asked after the cards have run, since one of them may have ended the battle.
  if (!battleManager->Finished()) UpdateEffects();
}

void Player::UpdateActiveCards() {
  // UpdateActiveCard may erase from activeCards, which would break a loop over it. A card
  // activated during the pass is not in the copy, but has already had its first update in
  // AddActiveCard.
  ScratchList<ActiveCard*> cards(tmpActiveCards);
  *cards = activeCards;
  for (ActiveCard* activeCard : cards) UpdateActiveCard(*activeCard);
}

void Player::UpdateActiveCard(ActiveCard& activeCard) {
  if (!simulation->Initialized()) return;  // a listener has ended it
  const ActiveCardUpdateResult result = activeCard.Update(simulation->GetSimulationTime().GetDeltaTime());
  simulation->Notify(listener, [&](auto& target) {
    const int clientEventId = activeCard.GetClientEventId();
    if (result == ActiveCardUpdateResult::CastFailed)
      target.OnCardCastFailed(*this, activeCard, clientEventId);
    if (result == ActiveCardUpdateResult::Casted) target.OnCardCasted(*this, activeCard, clientEventId);
  });
  // A card still waiting to be cast is not ended, even if it is inactive. The listener hears of
  // the cast or the failure before it hears of the removal.
  const bool ended = activeCard.IsCasted() && !activeCard.IsActive();
  if (ended || result == ActiveCardUpdateResult::CastFailed) RemoveActiveCard(activeCard);
}

void Player::RemoveActiveCard(ActiveCard& activeCard) {
  // Erasing before Remove also makes a nested call for the same card return here, so it is
  // reported as deactivated once.
  if (std::erase(activeCards, &activeCard) == 0) return;  // removed with all others while it was updated
  activeCard.Remove();
  simulation->Notify(listener, [&](auto& target) { target.OnCardDeactivated(*this, activeCard); });
}

// Reads the list anew in each round, so cards that a callback removes meanwhile do no harm.
void Player::RemoveAllActiveCards() {
  while (!activeCards.empty()) RemoveActiveCard(*activeCards.back());
}

void Player::UpdateEffects() {
  ScratchList<Effect*> effects(activeEffectsCopy);
  *effects = activeEffects;
  for (Effect* effect : effects) effect->Update(simulation->GetSimulationTime().GetDeltaTime());
}

void Player::AddEffect(Effect& effect) {
  activeEffects.push_back(&effect);
  // The cast gives null for an effect of another kind, and the listener is still called.
  simulation->Notify(
      listener, [&](auto& target) { target.OnEffectActivated(*this, dynamic_cast<PlayerEffect*>(&effect)); });
}

void Player::RemoveEffect(Effect& effect) {
  std::erase(activeEffects, &effect);
  simulation->Notify(listener, [&](auto& target) {
    target.OnEffectDeactivated(*this, dynamic_cast<PlayerEffect*>(&effect));
  });
}

// Deactivate has to lead back to RemoveEffect: that is what shortens the list and lets this loop
// end.
void Player::RemoveAllEffects() {
  while (!activeEffects.empty()) activeEffects.back()->Deactivate();
}

// May run twice, at the end of the battle and when the manager is destroyed; the second run finds
// empty lists.
void Player::Destroy() {
  RemoveAllEffects();
  RemoveAllActiveCards();
}

void PlayersManager::OnInit(const SimulationParameters* parameters) {
  players = ParametersAs<PlayerManagerParameters>(parameters).players;
  // Added before the Init loop so that the neutral player is set up like the others. It has level
  // 0 and no listener.
  players.push_back(std::make_shared<Player>(PlayerTeam::None, 0, nullptr));
  for (const auto& player : players) player->Init(*GetSimulation());
}

void PlayersManager::OnDestroy() {
  for (const auto& player : players) player->Destroy();
}

void PlayersManager::OnUpdate() {
  for (const auto& player : players) player->Update();
}

void PlayersManager::OnBattleFinished() {
  for (const auto& player : players) player->OnBattleFinished();
}

Player* PlayersManager::GetPlayer(PlayerTeam playerTeam) const {
  for (const auto& player : players)
    if (player->GetPlayerTeam() == playerTeam) return player.get();
  return nullptr;
}

}  // namespace GameBattle
