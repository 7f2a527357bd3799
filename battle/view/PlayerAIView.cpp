/*
 * Turns battle events into chat messages of the bot's team, one at a time. Events and the watch on
 * the mothership look up a reaction and offer it to ExecuteReaction, which may make it the pending
 * one. Update counts its delay down, and SendPendingReaction then shows a message and starts the
 * cooldown. What is offered in the meantime is dropped, not queued.
 */
#include "battle/view/PlayerAIView.h"

#include "battle/rules/players/PlayerAI.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/session/Battle.h"
#include "engine/math/Random.h"
#include "engine/scene/Time.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/views/ViewCatalogs.h"

namespace Game {

PlayerAIView::PlayerAIView(const PlayerAI& ai, std::shared_ptr<BattleSimulation> battle)
    : botTeam(ai.GetPlayerTeam()), battleSimulation(std::move(battle)) {
  Battle& facade = Battle::Instance();
  subscriptions.push_back(facade.onBattleStarted.Subscribe([this](Battle&, const BattleStartedEventArgs&) {
    ExecuteReaction(FindReaction(BotReactionTrigger::BattleStarted, botTeam));
  }));
  subscriptions.push_back(facade.onBattleEnded.Subscribe([this](Battle&, const BattleEndedEventArgs& end) {
    // The winner is the team concerned, so a victory of the bot and one of its opponent lead to
    // different lookups.
    ExecuteReaction(FindReaction(BotReactionTrigger::BattleWon, end.GetWinningTeam()));
  }));
  subscriptions.push_back(facade.onUnitDestroyed.Subscribe(
      [this](Battle&, const UnitDestroyedEventArgs& loss) { OnUnitDestroyed(loss.GetUnit()); }));
}

void PlayerAIView::EndBattle() {
  subscriptions.clear();
  pendingReaction = nullptr;
}

void PlayerAIView::Update() {
  const float deltaTime = GetTime().GetDeltaTime();
  if (cooldown > 0) cooldown -= deltaTime;
  // The mothership is watched just while no reaction is pending, and no more once it was seen
  // active.
  if (pendingReaction != nullptr) {
    pendingReactionDelay -= deltaTime;
    if (pendingReactionDelay <= 0) SendPendingReaction();
  } else if (!motherShipActivated) {
    WatchMothership();
  }
}

PlayerAIView::Reaction PlayerAIView::FindReaction(BotReactionTrigger trigger, PlayerTeam concerned) const {
  // The target is relative to the bot: an event about its own team asks for SameTeam, one about
  // the other team for OpponentTeam.
  return GameCatalog::ViewCatalogs::Instance().GetBotReactions().FindReaction(
      trigger, concerned == botTeam ? TargetTeamType::SameTeam : TargetTeamType::OpponentTeam);
}

void PlayerAIView::ExecuteReaction(const Reaction& reaction) {
  // SendPendingReaction picks from the types without a check, so a reaction without types must not
  // become pending.
  if (reaction == nullptr || reaction->GetReactionTypes().empty()) return;
  // With a chance of 30, the rolls 0 to 29 pass. The roll is made only if the bot is free to
  // speak.
  if (pendingReaction != nullptr || cooldown > 0 || Random::Int(0, 100) >= reaction->GetTriggerChance())
    return;
  const auto& constants = GamePlayer::GameData::GetGameConstants();
  pendingReaction = reaction;
  pendingReactionDelay = Random::Float(constants.GetMinBotReactionDelay().ToFloat(),
                                       constants.GetMaxBotReactionDelay().ToFloat());
}

void PlayerAIView::SendPendingReaction() {
  // Empties the pending slot before the message is shown, while the local copy keeps the reaction
  // alive for the lines below.
  const Reaction reaction = std::exchange(pendingReaction, nullptr);
  // The cooldown starts even if there is no screen to show the message.
  cooldown = GamePlayer::GameData::GetGameConstants().GetBotReactionsCooldown().ToFloat();
  const auto& types = reaction->GetReactionTypes();
  const BattleMessageType type = types[Random::Int(0, static_cast<int>(types.size()))];
  if (IBattleScreen* screen = Battle::Instance().GetBattleScreen()) screen->ShowBattleMessage(botTeam, type);
}

void PlayerAIView::WatchMothership() {
  // Without a mothership nothing changes, and the next update that gets here looks again.
  UnitUtils::GetMothership(*battleSimulation, botTeam).IfPresent([this](const MothershipUnit* mothership) {
    // Damage is checked before the flag is set. A mothership first seen damaged and active at once
    // would otherwise go unanswered, since the watch ends with the flag.
    if (mothership->GotDamaged())
      ExecuteReaction(FindReaction(BotReactionTrigger::MotherShipEarlyActivation, botTeam));
    motherShipActivated = mothership->IsActive();
  });
}

void PlayerAIView::OnUnitDestroyed(const Unit& unit) {
  // Companions of either team have a trigger of their own. Other track units get no reaction here,
  // and the remaining units get one only if they died young.
  if (CompanionShipUnit::Covers(unit.GetKind())) {
    ExecuteReaction(FindReaction(BotReactionTrigger::CompanionDestroyed, unit.GetPlayerTeam()));
  } else if (!TrackUnit::Covers(unit.GetKind())) {
    const Reaction reaction = FindReaction(BotReactionTrigger::UnitPreKilled, unit.GetPlayerTeam());
    const fint lifetime = unit.GetSimulationTime().GetTime() - unit.GetEntity()->GetCreationTime();
    // With a duration of 3, a unit that lived for 2 is answered and one that lived for 3 is not.
    // The null check is needed here because the duration is read before ExecuteReaction makes its
    // own.
    if (reaction != nullptr && lifetime < reaction->GetDuration()) ExecuteReaction(reaction);
  }
}

}  // namespace Game
