/*
 * Keeps the states of a link in order and leaves the work to the hooks of the derived connector.
 * Connect and Disconnect only start a change; the derived OnUpdate completes it through
 * SwitchToState. Since that calls the client's handlers, which may call back, Connect and SetError
 * read the state again after reporting.
 */
#include "battle/session/connection/BattleConnectionClientConnector.h"

#include <algorithm>

#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/scene/Host.h"
#include "engine/scene/Time.h"
#include "model/game/GameData.h"

namespace GameBattle {

void BattleConnectionClientConnector::Connect(const std::string& address) {
  if (std::count(address.begin(), address.end(), ':') != 1)
    return GetLog().Error("Invalid server URL: " + address);
  if (state != BattleConnectionState::Disconnected) return;
  server = address;
  SwitchToState(BattleConnectionState::Connecting);
  // A handler of Connecting may already have called Disconnect.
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

float BattleConnectionClientConnector::TakeElapsedTime() {
  // The frame of the return reports the whole absence as its time. Android holds the program while it takes
  // its events, so there it is the frame after that.
  constexpr int FRAMES_OF_A_RETURN = 2;
  // Read before the count changes: after a pause the count is 2, so the next two frames give 0 and
  // the third gives its real time.
  const bool away = framesLeftOut > 0;
  framesLeftOut = GetHost().Paused() ? FRAMES_OF_A_RETURN : std::max(framesLeftOut - 1, 0);
  return away ? 0 : GetTime().GetUnscaledDeltaTime();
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
  // A link that was still connecting skips Disconnecting, so OnDisconnect is not called for it.
  if (state == BattleConnectionState::Connecting)
    SwitchToState(BattleConnectionState::Disconnected);
  else
    Disconnect();
}

}  // namespace GameBattle
