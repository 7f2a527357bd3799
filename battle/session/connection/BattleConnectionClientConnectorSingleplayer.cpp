/*
 * Plays the battle server inside the game: commands go in through HandleCommand, and answers wait
 * in pendingCommands until an update hands them to the client. A login is answered with Ok, a
 * battle search starts the clock and fills in both players, and a card use comes back stamped with
 * the current step. While a battle runs, the clock adds its own commands and the AIs add card uses
 * through UseCard. The AIs act on the client's own simulation, so they are built only when that
 * exists.
 */
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/players/Card.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"

namespace GameBattle {

namespace {

// Seconds that the simulated server takes to answer.
constexpr float LOGIN_ANSWER_DELAY = 0.25F;
constexpr float START_ANSWER_DELAY = 0.5F;

/// The settings that give both sides their teams, levels and decks. The tutorial's scripts count on the
/// defaults.
SinglePlayerDebugSettings GetLineUp() {
  if (BattleLogic::GetRulesOrDefault()->battleType == BattleType::Tutorial) return {};
  return BattleConnectionClientConnectorSingleplayer::debugSettings;
}

}  // namespace

void BattleConnectionClientConnectorSingleplayer::OnDisconnect() {
  battlePlaying = false;
  pendingCommands.clear();
  delayedSendCommands.clear();
  ais.clear();
  aisSimulation = nullptr;
}

void BattleConnectionClientConnectorSingleplayer::OnUpdate() {
  const float deltaTime = TakeElapsedTime();
  if (state == BattleConnectionState::Disconnecting) {
    SwitchToState(BattleConnectionState::Disconnected);
  } else if (state == BattleConnectionState::Connecting) {
    SwitchToState(BattleConnectionState::Connected);
    // A handler of Connected may have disconnected, and then no greeting must follow.
    if (state == BattleConnectionState::Connected)
      client.DispatchOnBattleCommandReceived(
          BattleCommandServerInfo(BATTLE_SERVER_VERSION, "Welcome to single player connector"));
  } else if (state == BattleConnectionState::Connected) {
    // Answers go out before the clock and the AIs run, so what those add is handed over in a later
    // update. A handler that disconnects also clears battlePlaying, which skips the battle part of
    // this update.
    DispatchPendingCommands(deltaTime);
    if (battlePlaying) UpdateBattle(deltaTime);
  }
  UpdateDelayedCommands(deltaTime);
}

void BattleConnectionClientConnectorSingleplayer::DispatchPendingCommands(float deltaTime) {
  // The whole queue waits, not just the answer. With frames of 0.1 s, a wait of 0.25 s takes three
  // updates, and the fourth hands the queue over.
  if (delayDispatchTime > 0) {
    delayDispatchTime -= deltaTime;
    return;
  }
  // The queue is emptied first, so commands that handlers send meanwhile wait for a later update
  // instead of changing the list under the loop.
  for (const auto& command : std::exchange(pendingCommands, {}))
    if (state == BattleConnectionState::Connected) client.DispatchOnBattleCommandReceived(*command);
}

void BattleConnectionClientConnectorSingleplayer::UpdateBattle(float deltaTime) {
  // Null when the clock has nothing to send. The command is queued directly, without
  // EnqueueCommand, so it keeps the step that it came with.
  if (const auto due = clock.Update(deltaTime)) {
    pendingCommands.push_back(due);
    battlePlaying = due->type != BattleCommandType::EndBattle;
  }
  if (battlePlaying) UpdateAIs();
}

void BattleConnectionClientConnectorSingleplayer::OnSendCommand(std::shared_ptr<BattleCommand> command) {
  if (debugSettings.simulatedSendDelay > 0)
    delayedSendCommands.push_back({debugSettings.simulatedSendDelay, std::move(command)});
  else
    HandleCommand(std::move(command));
}

void BattleConnectionClientConnectorSingleplayer::UpdateDelayedCommands(float deltaTime) {
  for (DelayedCommand& entry : delayedSendCommands) entry.delay -= deltaTime;
  // Stops at the first command not yet due, so the order of sending is kept even if the delay
  // setting was lowered in between.
  while (!delayedSendCommands.empty() && delayedSendCommands.front().delay < 0) {
    auto command = std::move(delayedSendCommands.front().command);
    delayedSendCommands.pop_front();
    HandleCommand(std::move(command));
  }
}

void BattleConnectionClientConnectorSingleplayer::HandleCommand(std::shared_ptr<BattleCommand> command) {
  if (const auto* received = command->As<BattleCommandLogin>()) {
    login = *received;
    // Step 0 is forced, since the clock is not yet that of the coming battle.
    EnqueueCommand(
        std::make_shared<BattleCommandLoginResponse>(BattleCommandLoginState::Ok, Just(std::string())), 0);
    delayDispatchTime = LOGIN_ANSWER_DELAY;
  } else if (const auto* find = command->As<BattleCommandFindBattle>()) {
    StartBattle(find->options);
  } else if (command->type == BattleCommandType::BattleFinished) {
    // Only the first report ends a battle; if the clock has already ended it, no second EndBattle
    // follows.
    if (std::exchange(battlePlaying, false)) EnqueueCommand(std::make_shared<BattleCommandEndBattle>());
  } else {
    EnqueueCommand(std::move(command));
  }
}

void BattleConnectionClientConnectorSingleplayer::EnqueueCommand(std::shared_ptr<BattleCommand> command,
                                                                 int forcedTimeStep) {
  command->timeStep = forcedTimeStep >= 0 ? forcedTimeStep : clock.GetCurrentStep();
  pendingCommands.push_back(std::move(command));
}

void BattleConnectionClientConnectorSingleplayer::StartBattle(const FindBattleOptions& options) {
  const auto rules = BattleLogic::GetRulesOrDefault();
  // The clock is renewed first, since the battle info and the later stamps come from it.
  clock = BattleClock(rules->battleDuration, rules->suddenDeathDuration);
  battleInfo = clock.CreateBattleInfo(options, NewSinglePlayerSeed());
  AddPlayers();
  EnqueueCommand(std::make_shared<BattleCommandStartBattle>(battleInfo), 0);
  delayDispatchTime = START_ANSWER_DELAY;
  battlePlaying = true;
  ais.clear();
  aisSimulation = nullptr;
}

void BattleConnectionClientConnectorSingleplayer::AddPlayers() {
  const SinglePlayerDebugSettings lineUp = GetLineUp();
  // The player takes the other slot: with assignMainPlayerToFirstTeam the player is in slot 0,
  // Team1, and the opponent in slot 1, with an id such as p7-dummy1 for the login id p7.
  const int opponentSlot = lineUp.assignMainPlayerToFirstTeam ? 1 : 0;
  const auto& playerData = GamePlayer::GameData::GetPlayer();
  BattleInfoData::Players players;
  for (int slot = 0; slot < 2; ++slot) {
    BattlePlayerData& player = *players.emplace_back(std::make_shared<BattlePlayerData>());
    player.playerTeam = slot == 0 ? PlayerTeam::Team1 : PlayerTeam::Team2;
    player.playerType = PlayerType::Human;  // or the simulation would run an opponent of its own
    // Both sides get the player's own rating, or 0 without player data.
    player.rank = playerData == nullptr ? 0 : playerData->GetMMR();
    if (slot == opponentSlot) {
      player.id = login.playerId + "-dummy" + std::to_string(slot);
      player.name = "Dummy " + std::to_string(slot);
      player.level = lineUp.useOpponentDefaultCards ? 0 : lineUp.opponentLevel;
    } else {
      player.id = login.playerId;
      player.name = login.playerName;
      player.level = lineUp.usePlayerDefaultCards ? login.playerLevel : lineUp.playerLevel;
    }
  }
  battleInfo->players = Just(players);
}

void BattleConnectionClientConnectorSingleplayer::UpdateAIs() {
  if (aisSimulation == nullptr) BuildAIs();
  if (aisSimulation == nullptr || !aisSimulation->Initialized()) return;
  const fint now = aisSimulation->GetSimulationTime().GetTime();
  // The AIs advance by simulation time, not frame time, so they get 0 while the simulation stands
  // still.
  const fint elapsed = now - std::exchange(aisLastSimulationTime, now);
  for (const auto& ai : ais) ai->Update(elapsed);
}

void BattleConnectionClientConnectorSingleplayer::BuildAIs() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (battle == nullptr) return;
  aisSimulation = battle->GetSimulation();
  aisRules = BattleLogic::GetRulesOrDefault();
  aisLastSimulationTime = aisSimulation->GetSimulationTime().GetTime();
  for (const auto& player : battleInfo->GetPlayersData()) {
    const bool local = player->id == login.playerId;
    // AutoPlay is read only when the AIs are built; switching it later neither adds nor removes an
    // AI in this battle.
    if (local && !BattleLogic::Instance()->AutoPlay()) continue;
    auto random = DeterministicRandom::CreateStandAloneRandom(NewSinglePlayerSeed());
    const DeckConfiguration deck =
        local ? GetLineUp().GetPlayerDeckConfiguration() : GetLineUp().GetOpponentDeckConfiguration();
    ais.push_back(std::make_unique<PlayerAI>(player->playerTeam, *aisSimulation, *this, random, deck,
                                             *aisRules, *aisRules));
  }
}

PlayerAI* BattleConnectionClientConnectorSingleplayer::GetAI(PlayerTeam playerTeam) const {
  for (const auto& ai : ais)
    if (ai->GetPlayerTeam() == playerTeam) return ai.get();
  // Null before the AIs are built, and for a team without one.
  return nullptr;
}

void BattleConnectionClientConnectorSingleplayer::UseCard(PlayerTeam playerTeam,
                                                          const ICardDefinition& cardDefinition,
                                                          const ICardLevelDefinition& cardLevelDefinition,
                                                          const CardCastInfo& cardCastInfo,
                                                          int clientEventId) {
  // Goes straight to the queue, so simulatedSendDelay does not hold up a card used this way.
  EnqueueCommand(BattleCommandPlayerEvent::UseCard(playerTeam, cardCastInfo.targetPosition,
                                                   cardCastInfo.targetEntityId, cardDefinition.GetId(),
                                                   cardLevelDefinition.GetLevel(), clientEventId));
}

}  // namespace GameBattle
