/*
 * Gives up a battle in two steps: entering closes the start popups, and the next update ends the
 * view and switches to None before it asks for the menu or a reload.
 */
#include "battle/flow/BattleStateCanceled.h"

#include "battle/flow/BattleTeardown.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleSimulationView.h"

namespace GameBattle {

void BattleStateCanceled::OnEnterState() { Game::ScreensFlowManager::Instance().CloseBattleStartPopups(); }

void BattleStateCanceled::OnExitState() { UnloadMapAndDisconnect(); }

void BattleStateCanceled::OnUpdateState() {
  Game::BattleSimulationView::Instance()->EndBattle();
  BattleLogic& flow = *BattleLogic::Instance();
  flow.SwitchToState(BattleState::None);
  if (flow.IsSinglePlayer())
    flow.ReturnToMainMenu();
  else
    flow.ReloadApplication();
}

}  // namespace GameBattle
