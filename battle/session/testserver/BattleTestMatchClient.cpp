/*
 * Takes one player from the greeting through login and the request for a battle into a match.
 * Received bytes wait in a buffer until Update takes out a command and hands it to the handler for
 * its type; a login or request out of order, or an exception, closes the link. The owner moves the
 * client on between these steps: the server reads its state to place it in a match, and the match
 * starts its play. Battle commands then go through the match, which reports results and relays the
 * rest.
 */
#include "battle/session/testserver/BattleTestMatchClient.h"

#include "battle/session/testserver/BattleTestServer.h"

namespace GameBattle {

BattleTestMatchClient::BattleTestMatchClient(UdpPeer link, std::string address, BattleTestServer& server)
    : testServer(server), peer(link), endPoint(std::move(address)) {
  SendCommand(BattleCommandServerInfo(BATTLE_SERVER_VERSION, "Welcome to test server!"));
}

void BattleTestMatchClient::StartPlaying(PlayerTeam team) {
  player.playerTeam = team;
  state = BattleTestMatchClientState::Playing;
}

void BattleTestMatchClient::SendCommand(const BattleCommand& command) {
  testServer.GetNetServer().Send(peer, EncodeFrame(command));
}

void BattleTestMatchClient::Disconnect() {
  // The flag is cleared before the link is closed, so repeated calls do nothing, and neither does
  // a call after the peer has left.
  if (std::exchange(peerConnected, false)) testServer.GetNetServer().Disconnect(peer);
}

bool BattleTestMatchClient::Update() {
  try {
    // A player who leaves during play with two whole frames buffered, say an event and then the
    // result, has them handled in two updates; the third returns false. In other states a lost
    // link ends the client at once.
    if (!peerConnected && (state != BattleTestMatchClientState::Playing || !receiveBuffer.HasFrame()))
      return false;
    const auto command = receiveBuffer.Extract();
    if (command == nullptr || HandleCommand(*command)) return true;
  } catch (const std::exception& error) {
    testServer.GetLogger().LogException(error);
  }
  Disconnect();
  return false;
}

bool BattleTestMatchClient::HandleCommand(BattleCommand& command) {
  testServer.LogTraffic("TestServer: Received command " + EnumText(command.type) + " from " + endPoint);
  switch (command.type) {
    case BattleCommandType::Login: return HandleLogin(*command.As<BattleCommandLogin>());
    case BattleCommandType::FindBattle: return HandleFindBattle(*command.As<BattleCommandFindBattle>());
    case BattleCommandType::PlayerEvent:
    case BattleCommandType::SimulationHash:
    case BattleCommandType::BattleFinished:
    case BattleCommandType::Message: HandleBattleCommand(command); return true;
    // Other types are ignored and do not cost the client its connection.
    default: return true;
  }
}

bool BattleTestMatchClient::HandleLogin(const BattleCommandLogin& login) {
  if (state != BattleTestMatchClientState::WaitingLogin) return false;
  clientVersion = login.clientVersion;
  if (clientVersion != BATTLE_CLIENT_VERSION) {
    state = BattleTestMatchClientState::InvalidLogin;
    SendCommand(BattleCommandLoginResponse(BattleCommandLoginState::Error,
                                           Just(std::string("Invalid battle client version"))));
    // True keeps Update from disconnecting; the server recognises the refusal by the state.
    return true;
  }
  player.id = login.playerId;
  player.level = login.playerLevel;
  player.name = login.playerName.empty() ? login.playerId : login.playerName;
  player.rank = 100;
  state = BattleTestMatchClientState::WaitingFindBattle;
  SendCommand(BattleCommandLoginResponse(BattleCommandLoginState::Ok));
  return true;
}

bool BattleTestMatchClient::HandleFindBattle(const BattleCommandFindBattle& find) {
  if (state != BattleTestMatchClientState::WaitingFindBattle) return false;
  findOptions = find.options;
  // The server checks for this state right after Update and then looks for a match with the same
  // battle id.
  state = BattleTestMatchClientState::WaitingStartBattle;
  return true;
}

void BattleTestMatchClient::HandleBattleCommand(BattleCommand& command) {
  // The exception is caught in Update, which logs it and disconnects the client.
  if (match == nullptr)
    throw InvalidOperationException("The command " + EnumText(command.type) + " came from " + endPoint +
                                    ", which is in no match");
  // A result is not checked against the sender's team, as the match checks the named winner
  // itself. A hash goes only to the other client. Events and messages go back to their sender too,
  // with the match's time step; those for another team are dropped without a disconnect.
  if (const auto* finished = command.As<BattleCommandBattleFinished>())
    match->FinishBattle(*finished);
  else if (command.type == BattleCommandType::SimulationHash)
    match->SendCommandToAllClientsExceptOne(command, this);
  else if (SpeaksForOwnTeam(command))
    match->SendCommandToAllClients(command);
}

bool BattleTestMatchClient::SpeaksForOwnTeam(const BattleCommand& command) const {
  // Before StartPlaying no team has been assigned, so there is nothing to compare with.
  if (state != BattleTestMatchClientState::Playing) return false;
  if (const auto* message = command.As<BattleCommandMessage>())
    return message->playerTeam == player.playerTeam;
  // Only messages and player events get here, so the cast must succeed. An event that cannot be
  // read is refused.
  const auto event = command.As<BattleCommandPlayerEvent>()->ReadEvent();
  return event != nullptr && event->playerTeam == player.playerTeam;
}

}  // namespace GameBattle
