/*
 * Runs a battle between two clients as a state machine that advances once per frame, from waiting
 * for the second client through play and the report of the result to the end. The state is
 * advanced first and the clients are served after it; while served, they call back with results
 * and with commands to relay. Each change of state restarts the timer that limits the wait for a
 * result, the wait for the report and the final state.
 */
#include "battle/session/testserver/BattleTestMatch.h"

#include <algorithm>
#include <limits>

#include "battle/session/testserver/BattleTestServer.h"
#include "engine/math/Random.h"

namespace GameBattle {

// The options are copied before the body moves the client away.
BattleTestMatch::BattleTestMatch(BattleTestServer& server, std::unique_ptr<BattleTestMatchClient> client)
    : testServer(server), findOptions(client->GetFindOptions()) {
  AddClient(std::move(client));
}

bool BattleTestMatch::HasPlayer(const std::string& playerId) const {
  return std::any_of(clients.begin(), clients.end(),
                     [&](const auto& client) { return client->GetPlayer().id == playerId; });
}

void BattleTestMatch::AddClient(std::unique_ptr<BattleTestMatchClient> client) {
  // The client keeps a plain pointer to this match, so the match must stay at its address while it
  // owns the client.
  client->SetMatch(*this);
  clients.push_back(std::move(client));
  if (IsReady()) SwitchToState(BattleTestMatchState::WaitingStartBattle);
}

void BattleTestMatch::SwitchToState(BattleTestMatchState newState) {
  state = newState;
  stateTime = 0;
}

bool BattleTestMatch::Update(float deltaTime) {
  // An exception while the state advances is logged and then ends this match like a normal finish,
  // without reaching the server's loop.
  try {
    if (UpdateState(deltaTime)) {
      bool complete = true;
      // Each client is served, since a result may come in the frame in which the other player leaves.
      for (const auto& client : clients) complete &= client->Update();
      if (complete) return true;
    }
  } catch (const std::exception& error) {
    testServer.GetLogger().LogException(error);
  }
  Clear();
  return false;
}

bool BattleTestMatch::UpdateState(float deltaTime) {
  stateTime += deltaTime;
  // The limit itself is still in time: with frames of 0.5 seconds, the tenth brings 5.0 and
  // changes nothing, and the eleventh brings 5.5 and times out.
  const bool timedOut = stateTime > STATE_TIMEOUT;
  switch (state) {
    case BattleTestMatchState::WaitingPlayers: break;
    case BattleTestMatchState::WaitingStartBattle: StartBattle(); break;
    case BattleTestMatchState::Playing: UpdateTime(deltaTime); break;
    case BattleTestMatchState::WaitingFinishBattle:
      if (timedOut) Report("");
      break;
    case BattleTestMatchState::WaitingReportBattleFinished:
      // The flag is set when the reporter calls back, whether or not the report succeeded.
      if (*reportCompleted || timedOut) {
        BattleCommandEndBattle end;
        SendCommandToAllClients(end);
        SwitchToState(BattleTestMatchState::Ended);
      }
      break;
    // The clients are still served until the timeout, unless one leaves first; then Update
    // disconnects them.
    case BattleTestMatchState::Ended: return !timedOut;
  }
  return true;
}

void BattleTestMatch::StartBattle() {
  const BattleTestServerConfiguration& configuration = testServer.GetConfiguration();
  clock = BattleClock(configuration.GetBattleDuration(), configuration.GetSuddenDeathDuration());
  BattleCommandStartBattle start(
      clock.CreateBattleInfo(findOptions, GantryEngine::Random::Int(0, std::numeric_limits<int>::max())));
  BattleInfoData::Players players;
  for (const auto& client : clients) {
    // This sets the team in the client's player data, so it must come before the copy made for the
    // battle info.
    client->StartPlaying(client == clients.front() ? PlayerTeam::Team1 : PlayerTeam::Team2);
    players.push_back(std::make_shared<BattlePlayerData>(client->GetPlayer()));
  }
  start.battleInfo->players = Just(players);
  SendCommandToAllClients(start);
  SwitchToState(BattleTestMatchState::Playing);
  // Sends what is due at time zero. It follows the switch to Playing because it may itself move on
  // to WaitingFinishBattle, which a later switch would overwrite.
  UpdateTime(0);
}

void BattleTestMatch::UpdateTime(float deltaTime) {
  const auto due = clock.Update(deltaTime);
  if (due == nullptr) return;
  // The command carries the clock's own step for it, not the step current at sending.
  SendCommandToAllClients(*due, due->timeStep);
  if (due->type == BattleCommandType::EndBattle) SwitchToState(BattleTestMatchState::WaitingFinishBattle);
}

void BattleTestMatch::FinishBattle(const BattleCommandBattleFinished& command) {
  // Once a report is under way, a second client's result no longer passes this check.
  if (state == BattleTestMatchState::Playing || state == BattleTestMatchState::WaitingFinishBattle)
    Report(HasPlayer(command.winningPlayerId) ? command.winningPlayerId : "");
}

void BattleTestMatch::Report(const std::string& winningPlayerId) {
  SwitchToState(BattleTestMatchState::WaitingReportBattleFinished);
  testServer.GetExternalApiReporter().ReportBattleFinished(
      testServer.GetConfiguration().GetApiServerUrl(), findOptions.battleId, winningPlayerId,
      [completed = reportCompleted](bool) { *completed = true; });
}

void BattleTestMatch::SendCommandToAllClientsExceptOne(BattleCommand& command,
                                                       const BattleTestMatchClient* clientToIgnore,
                                                       int forcedTimeStep) {
  // The stamp is written into the caller's command, so a relayed command loses the step its sender
  // gave it. Zero is a valid forced step.
  command.timeStep = forcedTimeStep >= 0 ? forcedTimeStep : clock.GetCurrentStep();
  testServer.LogTraffic("TestServer.BattleTestMatch Sending command: " + EnumText(command.type) +
                        " to all clients with timeStep " + std::to_string(command.timeStep));
  for (const auto& client : clients)
    if (client.get() != clientToIgnore) client->SendCommand(command);
}

void BattleTestMatch::Clear() {
  for (const auto& client : clients) client->Disconnect();
}

}  // namespace GameBattle
