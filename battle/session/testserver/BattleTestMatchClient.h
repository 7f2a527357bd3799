#pragma once

#include "battle/session/commands/BattleFrames.h"
#include "engine/network/Udp.h"

namespace GameBattle {

class BattleTestMatch;
class BattleTestServer;

enum class BattleTestMatchClientState {
  WaitingLogin = 0,
  InvalidLogin = 1,
  WaitingFindBattle = 2,
  WaitingStartBattle = 3,
  Playing = 4
};

/// One client as the development server sees it. Nothing that it sends is trusted.
class BattleTestMatchClient {
public:
  /// Sends the greeting.
  BattleTestMatchClient(UdpPeer link, std::string address, BattleTestServer& server);

  BattleTestMatchClientState GetState() const { return state; }
  UdpPeer GetPeer() const { return peer; }
  bool Connected() const { return peerConnected; }
  // What the client has said in its login and its request for a battle.
  const BattlePlayerData& GetPlayer() const { return player; }
  int GetClientVersion() const { return clientVersion; }
  const FindBattleOptions& GetFindOptions() const { return findOptions; }

  void SetMatch(BattleTestMatch& owner) { match = &owner; }
  void StartPlaying(PlayerTeam team);

  /// Handles at most one received command. False when the client is gone, or has broken the protocol and is
  /// disconnected. What a player sent before leaving a battle is still handled.
  bool Update();
  /// Sends a command. One that is too long for a frame raises an OverflowException.
  void SendCommand(const BattleCommand& command);
  /// Ends the link, after the commands sent so far.
  void Disconnect();

  /// Keeps a message for Update; one that does not fit the buffer is discarded.
  void OnPeerDataReceived(std::string_view bytes) { receiveBuffer.Append(bytes); }
  void OnPeerDisconnected() { peerConnected = false; }

private:
  // These give false for a command out of order.
  bool HandleCommand(BattleCommand& command);
  bool HandleLogin(const BattleCommandLogin& login);
  bool HandleFindBattle(const BattleCommandFindBattle& find);
  void HandleBattleCommand(BattleCommand& command);
  bool SpeaksForOwnTeam(const BattleCommand& command) const;

  BattleTestServer& testServer;
  UdpPeer peer;
  std::string endPoint;
  bool peerConnected = true;
  BattleReceiveBuffer receiveBuffer;
  BattleTestMatchClientState state = BattleTestMatchClientState::WaitingLogin;
  BattlePlayerData player;
  int clientVersion = 0;
  FindBattleOptions findOptions;
  BattleTestMatch* match = nullptr;
};

}  // namespace GameBattle
