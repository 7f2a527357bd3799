#pragma once

// The fixture for all that shows a battle; BattleStage.h tells what the stage can do.
//
//   TEST_F(BattlePictureTest, Squall) {
//     stage.Start({.computers = false, .map = "MapRime", .screen = true});
//     Pass(6);
//     stage.Cast(PlayerTeam::Team1, "Card_Squall", {5, 11});
//     Pass(2);
//     TakePicture().SavePng("squall.png");
//   }

#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/window/sdl/SdlWindow.h"
#include "tests/battle/view/BattleStage.h"
#include "tests/foundation/HeadlessTest.h"

namespace Game {

class BattleViewTest : public HeadlessTest {
protected:
  explicit BattleViewTest(Backends backends = Backends::Headless()) : HeadlessTest({}, std::move(backends)) {
    GetDrawing().rendering = false;
  }

  /// Starts a battle in which only the test plays cards, and waits until it may.
  void StartQuietBattle(BattleSetup setup = {}) {
    setup.computers = false;
    stage.Start(setup);
    for (int tenths = 0; tenths < 100 && !stage.Running().BattleStarted(); ++tenths) Pass(0.1);
    ASSERT_TRUE(stage.Running().BattleStarted());
  }

  /// The logged errors and exceptions.
  Lines GetErrors() const {
    Lines errors = logged;
    std::erase_if(errors, [](const std::string& line) { return !line.starts_with("E"); });
    return errors;
  }

  BattleStage stage{host};
};

/// The same on a display that really draws.
class BattlePictureTest : public BattleViewTest {
protected:
  explicit BattlePictureTest(int width = 1080, int height = 1920)
      : BattleViewTest(WithPictures(width, height)) {}

  /// What the display shows after one more frame.
  Picture TakePicture() {
    GetDrawing().rendering = true;
    Pass(1 / 60.0);
    GetDrawing().rendering = false;
    return GetDrawing().GetDevice().Read(0, window.GetWidth(), window.GetHeight());
  }

private:
  static Backends WithPictures(int width, int height) {
    Backends backends = Backends::Headless(width, height);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const SdlWindow surface("Battle", 1920, 2520);  // only its graphics context is wanted, which outlives it
    backends.graphics = std::make_unique<GlesGraphicsDevice>(*backends.window);
    return backends;
  }
};

}  // namespace Game
