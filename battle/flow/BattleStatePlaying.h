#pragma once

#include "battle/session/BattleState.h"
#include "engine/scene/Event.h"

namespace GameBattle {

/// Passes the battle server's commands to the view, and ends the battle a moment after its rules have.
class BattleStatePlaying final : public BattleStateLogic {
private:
  /// Unscaled seconds for which the field is still watched after the finish.
  static constexpr float WAIT_TO_END_TIME = 2;

  void OnEnterState() override;
  void OnExitState() override;
  void OnUpdateState() override;
  void OnConnectionLost();

  float battleFinishedTime = 0;
  bool connectionLostBeforeBattleFinished = false;
  Subscription commands, connectionStates;
};

}  // namespace GameBattle
