#pragma once

#include "battle/session/commands/BattleCommand.h"

namespace GameBattle {

class BattleConnectionClient;

enum class BattleConnectionState {
  Disconnected = 0,
  Connecting = 1,
  Connected = 2,
  ConnectedWaitingFirstCommand = 3,
  Disconnecting = 4
};
constexpr auto EnumTable(BattleConnectionState) {
  using enum BattleConnectionState;
  return EnumMembers<BattleConnectionState>({{"Disconnected", Disconnected},
                                             {"Connecting", Connecting},
                                             {"Connected", Connected},
                                             {"ConnectedWaitingFirstCommand", ConnectedWaitingFirstCommand},
                                             {"Disconnecting", Disconnecting}});
}

/// The state machine of a link to a battle server, which the network and the single-player connector share.
/// Whatever it reports to the client may call back into it.
class BattleConnectionClientConnector {
public:
  explicit BattleConnectionClientConnector(BattleConnectionClient& owner) : client(owner) {}
  virtual ~BattleConnectionClientConnector() = default;

  BattleConnectionState GetState() const { return state; }
  /// The round-trip time in seconds.
  virtual float GetLatency() const { return 0; }

  /// Starts connecting to "host:port", if the state is Disconnected. Any other text is logged as an error.
  void Connect(const std::string& address);
  /// Starts disconnecting; the next update completes it.
  void Disconnect();
  /// Advances the link by one frame.
  void Update() { OnUpdate(); }
  /// Sends a command in the state Connected, and drops it in any other.
  void SendCommand(std::shared_ptr<BattleCommand> command);

protected:
  virtual void OnConnect() = 0;
  virtual void OnDisconnect() = 0;
  virtual void OnUpdate() = 0;
  virtual void OnSendCommand(std::shared_ptr<BattleCommand> command) = 0;

  /// Stores the state and raises the client's event.
  void SwitchToState(BattleConnectionState newState);
  /// Reports an error and ends the link, unless that is ending already.
  void SetError(const std::string& error);
  /// This frame's seconds, but none of the time in the background. Each update asks for them once.
  float TakeElapsedTime();

  BattleConnectionClient& client;
  std::string server;  // "host:port"
  BattleConnectionState state = BattleConnectionState::Disconnected;

private:
  int framesLeftOut = 0;  // that still belong to a time in the background
};

}  // namespace GameBattle
