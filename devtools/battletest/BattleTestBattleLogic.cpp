/*
 * Fits the game's battle flow to the test scene by replacing two of its states: one names the
 * saved map for loading, the other opens the test's own screen. A return to the menu becomes a
 * reload, which is passed to the scene's state machine.
 */
#include "devtools/battletest/BattleTestBattleLogic.h"

#include "battle/flow/BattleStateFinding.h"
#include "battle/flow/BattleStateStarting.h"
#include "devtools/battletest/BattleTestLogic.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

class BattleTestBattleStateFinding final : public GameBattle::BattleStateFinding {
  std::string GetLoadingMapId() const override { return BattleTestStateBattle::GetSavedSelectedMapId(); }
};

class BattleTestBattleStateStarting final : public GameBattle::BattleStateStarting {
  Ref<BattleScreen> CreateBattleScreen() override {
    return UIManager::Instance()->ShowScreen<BattleScreen>("BattleTestBattleScreen",
                                                           UIScreenShowMode::ClosePrevious);
  }
};

}  // namespace

void BattleTestBattleLogic::Describe(Class<BattleTestBattleLogic>& c) {
  c.Name("BattleTest.Model.BattleTestBattleLogic").Extends<BattleLogic>();
}

void BattleTestBattleLogic::OnSetupStates() {
  // The base goes first, so that the states added below take the place of its own for Finding and
  // Starting.
  BattleLogic::OnSetupStates();
  AddState<BattleTestBattleStateFinding>(GameBattle::BattleState::Finding);
  AddState<BattleTestBattleStateStarting>(GameBattle::BattleState::Starting);
}

void BattleTestBattleLogic::ReloadApplication() {
  BattleTestLogic& scene = *BattleTestLogic::Instance();
  if (scene.GetState() == BattleTest::Battle) scene.Reload();  // or a reload is under way
}

}  // namespace Game
