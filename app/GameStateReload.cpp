/*
 * Abandons the battle and tears down on entry, then lets the steps decide, update by update, when
 * Loading follows.
 */
#include "app/GameStateReload.h"

#include "battle/flow/BattleTeardown.h"

namespace Game {

void GameStateReload::OnEnterState() { ReloadSteps::TearDown(GameBattle::AbandonBattle); }

void GameStateReload::OnUpdateState() {
  steps.Update(*GameLogic::Instance(), [this] { stateMachine->SwitchToState(GameState::Loading); });
}

}  // namespace Game
