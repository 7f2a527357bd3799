#pragma once

// The game's one link to a battle server, over the network or to the single-player connector. It is updated
// before the battle flow and the battle view, so both see this frame's commands.

#include "battle/session/connection/BattleConnectionClientConnector.h"
#include "engine/scene/Event.h"
#include "foundation/singletons/SceneActorSingleton.h"
#include "model/battle/BattleConnectionConnectorType.h"

namespace GameBattle {

class BattleConnectionClient : public SceneActorSingleton<BattleConnectionClient> {
public:
  static void Describe(Class<BattleConnectionClient>& c);

  // What a handler throws is logged, and the link goes on.
  /// Every switch of the connector's state.
  Event<BattleConnectionState> onBattleConnectionStateChanged;
  /// Every command from the server. A handler that keeps one copies it.
  Event<const BattleCommand&> onBattleCommandReceived;
  /// The reason of a failure, just before the link ends.
  Event<const std::string&> onBattleError;

  /// The transport's key, which the battle server must share. The development server uses this one.
  std::string connectionKey;

  BattleConnectionConnectorType GetConnectorType() const { return connectorType; }
  /// Changes the kind of connector. Refused with an error in the log unless the state is Disconnected.
  void SetConnectorType(BattleConnectionConnectorType value);
  BattleConnectionClientConnector& GetConnector() const { return *connector; }
  BattleConnectionState GetState() const { return connector->GetState(); }
  bool Connected() const { return GetState() == BattleConnectionState::Connected; }
  /// The round-trip time in seconds.
  float GetLatency() const { return connector->GetLatency(); }
  /// The last text given to Connect.
  const std::string& GetServerUrl() const { return serverUrl; }
  /// The player id of the last login, whether or not it could be sent.
  const std::string& GetCurrentPlayerId() const { return currentPlayerId; }
  /// Whether the server has ended the battle since the last login.
  bool IsEndBattleReceived() const { return endBattleReceived; }

  /// Starts connecting to "host:port". The state becomes Connected with the server's greeting.
  void Connect(const std::string& url);
  /// Starts disconnecting; the state is Disconnected after the next update.
  void Disconnect() { connector->Disconnect(); }

  // Commands are dropped unless the state is Connected.
  /// Logs in with the session key from matchmaking.
  void SendLogin(const std::string& playerId, int playerLevel, const std::string& token,
                 const std::string& playerName);
  /// Asks for the battle that matchmaking named.
  void SendFindBattle(const FindBattleOptions& findBattleOptions);
  /// Sends the simulation's state hash after a step.
  void SendSimulationHash(int step, const std::string& hash);
  /// Sends one use of a card, which comes back stamped with its step.
  void SendUseCard(PlayerTeam team, FVector2 position, int entityId, const std::string& cardId, int cardLevel,
                   int clientEventId);
  /// Sends a quick chat message.
  void SendMessage(PlayerTeam team, BattleMessageType messageType);
  /// Reports the battle's result; the winner is empty for a draw.
  void SendFinishBattle(int finishedOnStep, const std::string& winningPlayerId, bool isWinFullScore,
                        int team1Score, int team2Score);

  // The connectors raise the events through these.
  void DispatchOnBattleConnectionStateChanged(BattleConnectionState state);
  void DispatchOnBattleCommandReceived(const BattleCommand& command);
  void DispatchOnBattleError(const std::string& error);

  void OnUpdate() override;

protected:
  void Initialize() override { UpdateConnector(); }

private:
  void UpdateConnector();
  void SendCommand(std::shared_ptr<BattleCommand> command);
  void LogReceivedCommand(const BattleCommand& command) const;

  BattleConnectionConnectorType connectorType = BattleConnectionConnectorType::Singleplayer;
  std::shared_ptr<BattleConnectionClientConnector> connector;
  std::string currentPlayerId;
  bool endBattleReceived = false;
  std::string serverUrl;
  PlayerTeam lastUseCardPlayerTeam = PlayerTeam::None;
  double lastUseCardSendTime = 0;  // unscaled
};

}  // namespace GameBattle
