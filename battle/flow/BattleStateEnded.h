#pragma once

#include "battle/session/BattleState.h"
#include "foundation/steppers/SimpleStepper.h"
#include "server/Server.h"
#include "ui/common/popups/WaitingServerPopup.h"

namespace GameBattle {

/// Reports the result to the battle server, collects the rewards from the game server and runs the rules' end
/// task, which shows the result. In autoplay the next battle follows at once.
class BattleStateEnded final : public BattleStateLogic {
private:
  void OnEnterState() override;
  void OnExitState() override;
  void OnUpdateState() override { updateStepper->Update(); }

  Routine EndBattleStepper();
  Routine StartNextBattle();
  Routine ShowBattleResults(GamePlayer::Rewards rewards, int deltaMMR);
  void HideWaitingServerPopup();
  void LeaveBattle();

  Ref<Game::WaitingServerPopup> waitingServerPopup;
  std::unique_ptr<SimpleStepper> updateStepper;
};

}  // namespace GameBattle
