#pragma once

#include <vector>

#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

struct BattlePlayerResult {
  PlayerTeam playerTeam = PlayerTeam::None;
  int killedMainShips = 0;
};

/// The outcome that the battle session reports to the servers.
struct BattleResult {
  PlayerTeam winningPlayerTeam = PlayerTeam::None;  // None: a draw
  int finishedOnStep = 0;
  std::vector<BattlePlayerResult> playerResults{{PlayerTeam::Team1}, {PlayerTeam::Team2}};

  /// Main ships that this team destroyed; 0 for a team without an entry.
  int GetKilledMainShips(PlayerTeam team) const;
  /// Whether the winner destroyed all three main ships.
  bool IsFullScore() const { return GetKilledMainShips(winningPlayerTeam) == 3; }
};

}  // namespace GameBattle
