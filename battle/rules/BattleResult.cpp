/*
 * Looks up a team's kills in the result list, where the first match counts.
 */
#include "battle/rules/BattleResult.h"

namespace GameBattle {

int BattleResult::GetKilledMainShips(PlayerTeam team) const {
  for (const BattlePlayerResult& result : playerResults)
    if (result.playerTeam == team) return result.killedMainShips;
  return 0;
}

}  // namespace GameBattle
