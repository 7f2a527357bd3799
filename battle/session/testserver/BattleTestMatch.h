#pragma once

#include "battle/session/commands/BattleClock.h"
#include "battle/session/testserver/BattleTestMatchClient.h"

namespace GameBattle {

enum class BattleTestMatchState {
  WaitingPlayers = 0,
  WaitingStartBattle = 1,
  Playing = 2,
  WaitingFinishBattle = 3,
  WaitingReportBattleFinished = 4,
  Ended = 5
};

/// One battle on the development server: it grants time, relays between its two clients and reports the
/// result. It ends as soon as one of them is gone.
class BattleTestMatch {
public:
  /// A match for the battle that its first client has asked for.
  BattleTestMatch(BattleTestServer& server, std::unique_ptr<BattleTestMatchClient> client);

  BattleTestMatchState GetState() const { return state; }
  const FindBattleOptions& GetFindOptions() const { return findOptions; }
  /// The clients in the order in which they joined, which is that of their teams.
  const std::vector<std::unique_ptr<BattleTestMatchClient>>& GetClients() const { return clients; }
  /// Whether both players are there.
  bool IsReady() const { return clients.size() == 2; }
  /// Whether one of the clients has logged in with this id.
  bool HasPlayer(const std::string& playerId) const;

  /// Adds a client; with the second one the battle starts at the next update.
  void AddClient(std::unique_ptr<BattleTestMatchClient> client);
  /// Serves one frame. False when the match is over, and its clients are then disconnected.
  bool Update(float deltaTime);
  /// Reports the winner that the first client to finish names; one who is not of the match counts as none.
  void FinishBattle(const BattleCommandBattleFinished& command);

  /// Stamps a command with `forcedTimeStep`, or the current step if that is negative, and sends it to all.
  void SendCommandToAllClients(BattleCommand& command, int forcedTimeStep = -1) {
    SendCommandToAllClientsExceptOne(command, nullptr, forcedTimeStep);
  }
  /// The same, but one client is left out.
  void SendCommandToAllClientsExceptOne(BattleCommand& command, const BattleTestMatchClient* clientToIgnore,
                                        int forcedTimeStep = -1);

private:
  static constexpr float STATE_TIMEOUT = 5;  // seconds

  /// False when the match is over.
  bool UpdateState(float deltaTime);
  void SwitchToState(BattleTestMatchState newState);
  void StartBattle();
  void UpdateTime(float deltaTime);
  void Report(const std::string& winningPlayerId);
  void Clear();

  BattleTestServer& testServer;
  FindBattleOptions findOptions;
  std::vector<std::unique_ptr<BattleTestMatchClient>> clients;
  BattleTestMatchState state = BattleTestMatchState::WaitingPlayers;
  float stateTime = 0;
  BattleClock clock;
  // Shared with the report's callback, which may outlive the match.
  std::shared_ptr<bool> reportCompleted = std::make_shared<bool>(false);
};

}  // namespace GameBattle
