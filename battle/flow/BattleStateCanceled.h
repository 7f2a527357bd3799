#pragma once

#include "battle/session/BattleState.h"

namespace GameBattle {

/// Drops the battle in the next frame. A network battle ends in a reload, any other in the menu.
class BattleStateCanceled final : public BattleStateLogic {
private:
  void OnEnterState() override;
  void OnExitState() override;
  void OnUpdateState() override;
};

}  // namespace GameBattle
