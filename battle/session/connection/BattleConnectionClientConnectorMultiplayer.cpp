/*
 * Runs a battle link over a UDP host, one step per frame. The first update after Connect opens the
 * host; later ones poll its events, send a queued command and hand over received ones. Bytes enter
 * receiveBuffer in OnTransportEvent and leave it as commands in DispatchReceivedCommands, where
 * the first valid one makes the link Connected. Once connecting has begun, the host lives until an
 * update finds the state Disconnecting, so a handler may end the link while events are still being
 * worked through.
 */
#include "battle/session/connection/BattleConnectionClientConnectorMultiplayer.h"

#include <algorithm>
#include <system_error>

#include "base/NumberText.h"
#include "battle/session/connection/BattleConnectionClient.h"

namespace GameBattle {

float BattleConnectionClientConnectorMultiplayer::GetLatency() const {
  return netClient == nullptr ? 0 : static_cast<float>(netClient->GetPing(serverPeer)) / 1000;
}

void BattleConnectionClientConnectorMultiplayer::OnSendCommand(std::shared_ptr<BattleCommand> command) {
  pendingCommands.push_back(std::move(command));
}

bool BattleConnectionClientConnectorMultiplayer::LinkIsUp() const {
  return state == BattleConnectionState::Connected ||
         state == BattleConnectionState::ConnectedWaitingFirstCommand;
}

void BattleConnectionClientConnectorMultiplayer::OnUpdate() {
  // Taken even while disconnected, because it also counts the frames after a pause.
  const float deltaTime = TakeElapsedTime();
  if (state == BattleConnectionState::Disconnected) return;
  if (state == BattleConnectionState::Disconnecting) {
    netClient = nullptr;
    pendingCommands.clear();
    return SwitchToState(BattleConnectionState::Disconnected);
  }
  if (netClient == nullptr) return RequestConnection();

  // A link that comes up in this Poll waits for the next frame. The state is tested again before
  // each step because the one before may have ended the link.
  const bool wasUp = LinkIsUp();
  Poll();
  if (wasUp && LinkIsUp()) SendPendingCommand();
  if (wasUp && LinkIsUp()) DispatchReceivedCommands(deltaTime);
}

void BattleConnectionClientConnectorMultiplayer::RequestConnection() {
  receiveBuffer.Clear();
  closeReason = {};
  try {
    const std::size_t colon = server.find(':');
    // Text that is no number becomes 0 and fails the range check just like 70000, so the catch
    // below reports it.
    const long long port = ReadInteger(server.substr(colon + 1)).ValueOr(0);
    if (port < 1 || port > 65535) throw FormatException("Invalid port in server URL: " + server);
    netClient = GetUdp().StartClient({client.connectionKey, std::chrono::milliseconds(2500)});
    serverPeer = netClient->Connect(server.substr(0, colon), static_cast<std::uint16_t>(port));
  } catch (const Exception& error) {
    netClient = nullptr;
    GetLog().Exception(error);
    SetError(error.what());
  }
}

void BattleConnectionClientConnectorMultiplayer::Poll() {
  for (const UdpEvent& event : netClient->Poll())
    if (state != BattleConnectionState::Disconnecting) OnTransportEvent(event);
}

void BattleConnectionClientConnectorMultiplayer::OnTransportEvent(const UdpEvent& event) {
  switch (event.kind) {
    case UdpEvent::Kind::Connected: return SwitchToState(BattleConnectionState::ConnectedWaitingFirstCommand);
    case UdpEvent::Kind::Message:
      if (!receiveBuffer.Append(event.bytes))
        GetLog().Warning(
            "NetListener_NetworkReceiveEvent(): Receive buffer is full, discarding incoming packet");
      return;
    case UdpEvent::Kind::Disconnected:
      closeReason = Just(event.reason);
      // A link still connecting fails at once. One that is up keeps the reason until
      // DispatchReceivedCommands has handed over the whole frames still held.
      if (!LinkIsUp()) OnServerGone();
      return;
    case UdpEvent::Kind::NetworkError: {
      const std::string text = "BattleConnectionClientConnectorSocketUdp Network Error";
      return Fail(text + ": " + std::generic_category().message(event.socketError), text);
    }
  }
}

void BattleConnectionClientConnectorMultiplayer::SendPendingCommand() {
  if (pendingCommands.empty()) return;
  // Taken off the queue before sending, so a command that fails is not tried again.
  const auto command = std::move(pendingCommands.front());
  pendingCommands.pop_front();
  try {
    netClient->Send(serverPeer, EncodeFrame(*command));
  } catch (const OverflowException& error) {
    GetLog().Exception(error);  // the command is at fault, not the link
  } catch (const UdpException& error) {
    GetLog().Exception(error);
    SetError(error.what());
  }
}

void BattleConnectionClientConnectorMultiplayer::DispatchReceivedCommands(float deltaTime) {
  // As many as a phone gets in this time that draws 60 frames a second, or a slower one would fall behind.
  // After a time in the background the battle catches up frame by frame, or all that is shown would race.
  const float most = std::max(deltaTime * 60, 1.0F);
  try {
    if (closeReason.IsPresent() && !receiveBuffer.HasFrame()) return OnServerGone();
    for (int count = 1; count <= most && LinkIsUp() && receiveBuffer.HasFrame(); ++count) {
      const auto command = receiveBuffer.Extract();
      if (command == nullptr) continue;
      // Connected comes before the first command is handed over, so its handlers can already send.
      if (state == BattleConnectionState::ConnectedWaitingFirstCommand)
        SwitchToState(BattleConnectionState::Connected);
      if (state == BattleConnectionState::Connected) client.DispatchOnBattleCommandReceived(*command);
    }
  } catch (const FormatException& error) {
    // After an impossible length the start of the next frame can't be found, so the link ends.
    Fail(error.what(), error.what());
  }
}

void BattleConnectionClientConnectorMultiplayer::OnServerGone() {
  const std::string reason = EnumText(closeReason.ValueOrDefault());
  if (LinkIsUp()) GetLog().Warning("Server connection lost");
  Fail("BattleConnectionClientConnectorSocketUdp: Disconnected (" + reason + ")", reason);
}

// Goes through Disconnecting even from Connecting, unlike SetError, because the host is open and
// the next update must release it.
void BattleConnectionClientConnectorMultiplayer::Fail(const std::string& warning, const std::string& error) {
  GetLog().Warning(warning);
  client.DispatchOnBattleError(error);
  Disconnect();
}

}  // namespace GameBattle
