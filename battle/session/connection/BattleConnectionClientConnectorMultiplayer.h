#pragma once

#include <deque>

#include "battle/session/commands/BattleFrames.h"
#include "battle/session/connection/BattleConnectionClientConnector.h"
#include "engine/network/Udp.h"

namespace GameBattle {

/// The link to a battle server over reliable UDP. Each frame it sends at most one command, and hands over at
/// most one for each 1/60 s that the frame took. When the server closes the link, the commands already
/// received are still handed over.
class BattleConnectionClientConnectorMultiplayer final : public BattleConnectionClientConnector {
public:
  using BattleConnectionClientConnector::BattleConnectionClientConnector;

  float GetLatency() const override;

private:
  void OnConnect() override {}
  void OnDisconnect() override {}
  void OnUpdate() override;
  void OnSendCommand(std::shared_ptr<BattleCommand> command) override;

  void RequestConnection();
  void Poll();
  void OnTransportEvent(const UdpEvent& event);
  void SendPendingCommand();
  void DispatchReceivedCommands(float deltaTime);
  void OnServerGone();
  void Fail(const std::string& warning, const std::string& error);
  bool LinkIsUp() const;

  std::unique_ptr<UdpHost> netClient;  // from the connection request until Disconnected
  UdpPeer serverPeer = 0;
  Optional<DisconnectReason> closeReason;  // once the transport has lost the server
  std::deque<std::shared_ptr<BattleCommand>> pendingCommands;
  BattleReceiveBuffer receiveBuffer;
};

}  // namespace GameBattle
