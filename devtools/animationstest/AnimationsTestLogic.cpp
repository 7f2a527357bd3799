/*
 * Takes the scene through two states. The loading state starts the shared loading work, then polls
 * it at each update with its own time and update count, and switches when that reports the end.
 * The main state resets the time scale and opens the screen, and has no way back to loading.
 */
#include "devtools/animationstest/AnimationsTestLogic.h"

#include "devtools/TestSceneLoading.h"
#include "engine/device/Device.h"
#include "engine/drawing/Drawing.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

class AnimationsTestStateLoading final : public AnimationsTestStateLogic {
  void OnEnterState() override {
    loading.Begin();
    // Progress starts at 10 percent. No callback is passed, since the main state does what is
    // left.
    loading.Load(10);
  }
  void OnUpdateState() override {
    if (loading.Finished(stateTime, stateUpdatesCount)) stateMachine->SwitchToState(AnimationsTest::Main);
  }

  TestSceneLoading loading;
};

class AnimationsTestStateMain final : public AnimationsTestStateLogic {
  void OnEnterState() override {
    GetTime().SetTimeScale(1);
    GetDevice().SetScreenSleep(true);
    UIManager::Instance()->ShowScreen("AnimationsTestScreen", UIScreenShowMode::ClosePrevious);
    GetDrawing().SetAmbientLight(WHITE);
  }
};

}  // namespace

void AnimationsTestLogic::Describe(Class<AnimationsTestLogic>& c) {
  c.Name("AnimationsTest.Model.AnimationsTestLogic");
}

void AnimationsTestLogic::OnSetupStates() {
  AddState<AnimationsTestStateLoading>(AnimationsTest::Loading);
  AddState<AnimationsTestStateMain>(AnimationsTest::Main);
}

}  // namespace Game
