/*
 * Gives the game one place to send battle commands and to hear what comes back, whichever
 * connector does the work. Each Send method fills in a command and passes it through SendCommand
 * to the connector, which drops it unless connected. In the other direction the connector, driven
 * by OnUpdate, calls the Dispatch methods, which raise the events. Handlers run inside those
 * calls, so they may send, disconnect or even replace the connector in the middle of its update.
 */
#include "battle/session/connection/BattleConnectionClient.h"

#include "base/NumberText.h"
#include "battle/session/Battle.h"
#include "battle/session/connection/BattleConnectionClientConnectorMultiplayer.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "engine/scene/Time.h"
#include "server/Server.h"

namespace GameBattle {

namespace {

/// Time grants and hashes would drown the log.
bool ShouldLogCommand(const BattleCommand& command) {
  // IsReady is asked before Instance is used; until the server object is ready, no command is
  // logged.
  return command.type != BattleCommandType::Time && command.type != BattleCommandType::SimulationHash &&
         GameServer::Server::IsReady() && GameServer::Server::Instance()->LogActions();
}

}  // namespace

void BattleConnectionClient::Describe(Class<BattleConnectionClient>& c) {
  c.Name("GameBattle.Connection.BattleConnectionClient")
      .Field<&BattleConnectionClient::connectorType>("connectorType")
      .Private()
      .Authored()
      .Field<&BattleConnectionClient::connectionKey>("connectionKey")
      .Secret();
}

void BattleConnectionClient::SetConnectorType(BattleConnectionConnectorType value) {
  if (GetState() != BattleConnectionState::Disconnected)
    return GetLog().Error(
        "Can't switch communication connector type while the current connector is connected");
  // Setting the same kind again keeps the present connector instead of building a new one.
  if (value == connectorType) return;
  connectorType = value;
  UpdateConnector();
}

// Builds a fresh connector, so nothing of the old one's state or queues carries over. A value that
// is neither kind keeps the present connector, or falls back to single-player when there is none;
// after the first call, connector is therefore never null.
void BattleConnectionClient::UpdateConnector() {
  if (connectorType == BattleConnectionConnectorType::Multiplayer)
    connector = std::make_shared<BattleConnectionClientConnectorMultiplayer>(*this);
  else if (connectorType == BattleConnectionConnectorType::Singleplayer || connector == nullptr)
    connector = std::make_shared<BattleConnectionClientConnectorSingleplayer>(*this);
}

void BattleConnectionClient::OnUpdate() {
  // A handler may change the kind of connector while this one is still at work.
  if (const auto current = connector) current->Update();
}

void BattleConnectionClient::Connect(const std::string& url) {
  // Kept even when the connector then refuses the text or is already connected.
  serverUrl = url;
  connector->Connect(url);
}

void BattleConnectionClient::SendLogin(const std::string& playerId, int playerLevel, const std::string& token,
                                       const std::string& playerName) {
  // Cleared before the login goes out, so the end of the previous battle is not taken for the end
  // of the next one.
  endBattleReceived = false;
  currentPlayerId = playerId;
  auto login = std::make_shared<BattleCommandLogin>();
  login->playerId = playerId;
  login->playerLevel = playerLevel;
  login->token = token;
  login->playerName = playerName;
  login->clientVersion = BATTLE_CLIENT_VERSION;
  SendCommand(login);
}

void BattleConnectionClient::SendFindBattle(const FindBattleOptions& findBattleOptions) {
  auto find = std::make_shared<BattleCommandFindBattle>();
  find->options = findBattleOptions;
  SendCommand(find);
}

void BattleConnectionClient::SendSimulationHash(int step, const std::string& hash) {
  auto command = std::make_shared<BattleCommandSimulationHash>();
  command->step = step;
  command->hash = hash;
  SendCommand(command);
}

void BattleConnectionClient::SendUseCard(PlayerTeam team, FVector2 position, int entityId,
                                         const std::string& cardId, int cardLevel, int clientEventId) {
  SendCommand(BattleCommandPlayerEvent::UseCard(team, position, entityId, cardId, cardLevel, clientEventId));
  // Team and time are noted for LogReceivedCommand, which measures the delay until this card use
  // comes back. A second use before the answer overwrites them, so the delay then counts from the
  // later one.
  lastUseCardPlayerTeam = team;
  lastUseCardSendTime = GetTime().GetUnscaledTime();
}

void BattleConnectionClient::SendMessage(PlayerTeam team, BattleMessageType messageType) {
  auto message = std::make_shared<BattleCommandMessage>();
  message->playerTeam = team;
  message->messageId = messageType;
  SendCommand(message);
}

void BattleConnectionClient::SendFinishBattle(int finishedOnStep, const std::string& winningPlayerId,
                                              bool isWinFullScore, int team1Score, int team2Score) {
  auto finished = std::make_shared<BattleCommandBattleFinished>();
  finished->step = finishedOnStep;
  finished->winningPlayerId = winningPlayerId;
  finished->isWinFullScore = isWinFullScore;
  finished->team1Score = team1Score;
  finished->team2Score = team2Score;
  SendCommand(finished);
}

void BattleConnectionClient::SendCommand(std::shared_ptr<BattleCommand> command) {
  // Logged before the connector decides, so a command in the log may still have been dropped.
  if (ShouldLogCommand(*command))
    GetLog().Info("BattleConnectionClient.SendCommand(): " + command->ToString());
  connector->SendCommand(std::move(command));
}

void BattleConnectionClient::DispatchOnBattleConnectionStateChanged(BattleConnectionState state) {
  GetLog().Guard(this, [&] { onBattleConnectionStateChanged.Raise(state); });
}

void BattleConnectionClient::DispatchOnBattleCommandReceived(const BattleCommand& command) {
  if (ShouldLogCommand(command)) LogReceivedCommand(command);
  // Set before the event, so handlers of this very command already see IsEndBattleReceived as
  // true.
  if (command.type == BattleCommandType::EndBattle) endBattleReceived = true;
  GetLog().Guard(this, [&] { onBattleCommandReceived.Raise(command); });
}

void BattleConnectionClient::DispatchOnBattleError(const std::string& error) {
  GetLog().Guard(this, [&] { onBattleError.Raise(error); });
}

void BattleConnectionClient::LogReceivedCommand(const BattleCommand& command) const {
  GetLog().Info("BattleConnectionClient: Received command: " + EnumText(command.type) +
                " from server with timeStep " + std::to_string(command.timeStep));
  const auto* playerEvent = command.As<BattleCommandPlayerEvent>();
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (playerEvent == nullptr || battle == nullptr) return;
  const auto event = playerEvent->ReadEvent();
  if (event == nullptr || event->type != BattlePlayerEventDataType::UseCard ||
      event->playerTeam != lastUseCardPlayerTeam)
    return;
  const Simulation& simulation = *battle->GetSimulation();
  const auto delay = static_cast<float>(GetTime().GetUnscaledTime() - lastUseCardSendTime);
  // The command's step turned into seconds of simulation time: step 100 at 20 steps a second is 5
  // s. With the simulation at 4.8 s, the log says 0.2 s until the cast; a negative number means
  // that the step has already passed.
  const float castTime =
      static_cast<float>(command.timeStep) / static_cast<float>(simulation.GetStepsPerSecond());
  GetLog().Info("Delay between sending 'use card' command and receiving 'use card' command: " +
                FloatText(delay) + " seconds, time until really casted: " +
                FloatText(castTime - simulation.GetSimulationTime().GetTime().ToFloat()));
}

}  // namespace GameBattle
