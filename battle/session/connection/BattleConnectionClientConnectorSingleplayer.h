#pragma once

// Plays the battle server's part inside the client, so that a battle against the computer runs on the same
// commands as a network battle. The computer players run here, beside the simulation, and their card uses
// enter the same stream as the player's.

#include <deque>

#include "battle/rules/players/PlayerAI.h"
#include "battle/session/commands/BattleClock.h"
#include "battle/session/connection/BattleConnectionClientConnector.h"
#include "battle/session/connection/SinglePlayerDebugSettings.h"

namespace GameBattle {

class BattleConnectionClientConnectorSingleplayer final : public BattleConnectionClientConnector,
                                                          public IPlayerAiEventsDispatcher {
public:
  static inline SinglePlayerDebugSettings debugSettings;

  using BattleConnectionClientConnector::BattleConnectionClientConnector;

  float GetLatency() const override { return debugSettings.simulatedSendDelay; }

  /// Queues a command for the client, stamped with `forcedTimeStep`, or with the current step if that is
  /// negative.
  void EnqueueCommand(std::shared_ptr<BattleCommand> command, int forcedTimeStep = -1);
  /// The first computer player of a team, or null.
  PlayerAI* GetAI(PlayerTeam playerTeam) const;

  void UseCard(PlayerTeam playerTeam, const ICardDefinition& cardDefinition,
               const ICardLevelDefinition& cardLevelDefinition, const CardCastInfo& cardCastInfo,
               int clientEventId) override;

private:
  /// A command of the player on its simulated way to the server.
  struct DelayedCommand {
    float delay;  // seconds still to wait
    std::shared_ptr<BattleCommand> command;
  };

  void OnConnect() override {}
  void OnDisconnect() override;
  void OnUpdate() override;
  void OnSendCommand(std::shared_ptr<BattleCommand> command) override;

  void DispatchPendingCommands(float deltaTime);
  void UpdateDelayedCommands(float deltaTime);
  void UpdateBattle(float deltaTime);
  void HandleCommand(std::shared_ptr<BattleCommand> command);
  void StartBattle(const FindBattleOptions& options);
  void AddPlayers();
  void UpdateAIs();
  void BuildAIs();

  std::vector<std::shared_ptr<BattleCommand>> pendingCommands;  // for the client
  std::deque<DelayedCommand> delayedSendCommands;
  float delayDispatchTime = 0;  // seconds for which pending commands are held back
  BattleCommandLogin login;
  bool battlePlaying = false;
  BattleClock clock;
  std::shared_ptr<BattleInfoData> battleInfo;

  // The computer players hold plain references to the simulation and the rules, which are kept alive here.
  std::shared_ptr<Simulation> aisSimulation;  // null until they are built
  std::shared_ptr<BattleConfigurationData> aisRules;
  std::vector<std::unique_ptr<PlayerAI>> ais;
  fint aisLastSimulationTime;
};

}  // namespace GameBattle
