/*
 * Hands BattleLogic a function that adds one state object for each stage of a battle, from None to
 * Canceled. The state None also clears what the previous battle left behind.
 */
#include "battle/flow/RegisterBattleFlow.h"

#include "battle/flow/BattleStateCanceled.h"
#include "battle/flow/BattleStateEnded.h"
#include "battle/flow/BattleStateFinding.h"
#include "battle/flow/BattleStatePlaying.h"
#include "battle/flow/BattleStateStarting.h"
#include "battle/flow/EarlyCommands.h"
#include "battle/session/BattleLogic.h"

namespace GameBattle {
namespace {

/// Between battles: forgets what belonged to the last one.
class BattleStateNone final : public BattleStateLogic {
  void OnEnterState() override {
    // The cast holds because AddBattleStates, which adds this state, takes nothing but a
    // BattleLogic.
    auto& flow = static_cast<BattleLogic&>(*stateMachine);
    flow.overridePlayerName.clear();
    flow.overrideOpponentName.clear();
    // Called for its side effect: it ends the subscription, and the discarded result frees
    // commands that were never played.
    EarlyCommands::Instance().Take();
  }
};

void AddBattleStates(BattleLogic& flow) {
  flow.AddState<BattleStateNone>(BattleState::None);
  flow.AddState<BattleStateFinding>(BattleState::Finding);
  flow.AddState<BattleStateStarting>(BattleState::Starting);
  flow.AddState<BattleStatePlaying>(BattleState::Playing);
  flow.AddState<BattleStateEnded>(BattleState::Ended);
  flow.AddState<BattleStateCanceled>(BattleState::Canceled);
}

}  // namespace
}  // namespace GameBattle

void Game::RegisterBattleFlow(GantryEngine::Registry&) {
  GameBattle::BattleLogic::SetStatesSetup(GameBattle::AddBattleStates);
}
