#include "app/GameStates.h"

#include "app/SolvaneSplashScreen.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/device/Device.h"
#include "engine/drawing/Drawing.h"
#include "engine/ui/input/Input.h"
#include "foundation/startup/LaunchOptions.h"
#include "menus/main/FlyingRewardsManager.h"
#include "ui/common/widgets/InputUtils.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/widgets/PixelDragThreshold.h"

namespace Game {

using namespace Solvane;

namespace {

/// Whether a developer has pressed Shift and a key in this frame, outside any text input.
bool ShortcutPressed(char letter) {
  if (!GetLaunchOptions().dev || InputUtils::IsInputFieldFocused()) return false;
  const Input& input = GetInput();
  return input.KeyHeld(Key::Shift) && input.KeyPressed(Key(letter));
}

}  // namespace

void GameStateSplash::OnEnterState() {
  const auto screen = UIManager::Instance()->ShowScreen<SolvaneSplashScreen>("SolvaneSplashScreen",
                                                                             UIScreenShowMode::ClosePrevious);
  screen->onSplashEnded = [this] {
    // A screen that a reload has closed still animates until the end of that frame.
    if (stateMachine->GetState() == GameState::Splash) stateMachine->SwitchToState(GameState::Loading);
  };
}

void GameStateMain::OnEnterState() {
  GetTime().SetTimeScale(1);
  GetDevice().SetScreenSleep(true);
  UIManager::Instance()->ShowScreen("MainScreen", UIScreenShowMode::ClosePrevious);
  GetDrawing().SetAmbientLight(WHITE);
}

void GameStateMain::OnUpdateState() {
  GetTime().SetTimeScale(1);
  if (ShortcutPressed('r')) GameLogic::Instance()->Reload();
}

void GameStateMain::OnExitState() { FlyingRewardsManager::Instance()->ClearAllRewards(); }

void GameStateBattle::OnEnterState() {
  GetDevice().SetScreenSleep(false);
  // The threshold comes first: a search that fails at once has left this state before it returns.
  if (const auto threshold = PixelDragThreshold::Find()) threshold->SetPrevPixelDragThreshold();
  const GameLogic& game = *GameLogic::Instance();
  GameBattle::BattleLogic::Instance()->FindBattle(game.GetFindBattleOptions(), game.GetDeckData(),
                                                  game.GetBattleConfiguration());
}

void GameStateBattle::OnUpdateState() {
  if (ShortcutPressed('r')) GameLogic::Instance()->Reload();
  if (ShortcutPressed('d')) GameBattle::BattleConnectionClient::Instance()->Disconnect();
}

void GameStateBattle::OnExitState() {
  if (const auto threshold = PixelDragThreshold::Find()) threshold->ResetPixelDragThreshold();
}

}  // namespace Game
