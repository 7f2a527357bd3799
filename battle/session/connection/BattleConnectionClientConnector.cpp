#include "battle/session/connection/BattleConnectionClientConnector.h"

#include <algorithm>

#include "battle/session/connection/BattleConnectionClient.h"
#include "model/game/GameData.h"

namespace GameBattle {

void BattleConnectionClientConnector::Connect(const std::string& address) {
  if (std::count(address.begin(), address.end(), ':') != 1)
    return GetLog().Error("Invalid server URL: " + address);
  if (state != BattleConnectionState::Disconnected) return;
  server = address;
  SwitchToState(BattleConnectionState::Connecting);
  if (state == BattleConnectionState::Connecting) OnConnect();
}

void BattleConnectionClientConnector::Disconnect() {
  if (state == BattleConnectionState::Disconnected || state == BattleConnectionState::Disconnecting) return;
  SwitchToState(BattleConnectionState::Disconnecting);
  OnDisconnect();
}

void BattleConnectionClientConnector::SendCommand(std::shared_ptr<BattleCommand> command) {
  if (state == BattleConnectionState::Connected) OnSendCommand(std::move(command));
}

void BattleConnectionClientConnector::SwitchToState(BattleConnectionState newState) {
  state = newState;
  if (state == BattleConnectionState::Connected)
    GamePlayer::GameData::GetConnectionStats().ResetRealtimeServerErrors();
  client.DispatchOnBattleConnectionStateChanged(newState);
}

void BattleConnectionClientConnector::SetError(const std::string& error) {
  if (state == BattleConnectionState::Disconnected || state == BattleConnectionState::Disconnecting) return;
  client.DispatchOnBattleError(error);
  if (state == BattleConnectionState::Connecting)
    SwitchToState(BattleConnectionState::Disconnected);
  else
    Disconnect();
}

}  // namespace GameBattle
