#pragma once

#include "engine/scene/FrameClock.h"
#include "foundation/localization/LocalizationUtils.h"
#include "menus/main/MainScreen.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "tests/app/ClientTest.h"
#include "ui/framework/UIManager.h"

/// The offline client on the home tab, early on a day, so that nothing expires by surprise at midnight.
class MenuTest : public ClientTest {
protected:
  explicit MenuTest(Robots::RobotOptions options = {}) : ClientTest(std::move(options)) {}

  void SetUp() override {
    using namespace std::chrono;
    GantryEngine::RunClockWithFrames(sys_days(2030y / May / 4) + 6h);
    robot.Wait("SolvaneSplashScreen");
    Game::GameLogic::Instance()->SwitchToState(Game::GameState::Loading);
    WaitForMenu();
  }

  static GamePlayer::PlayerData& Player() { return *GamePlayer::GameData::GetPlayer(); }
  static int Gold() { return Player().GetInventory().GetGold().GetAmount(); }
  static int Gems() { return Player().GetInventory().GetGems().GetAmount(); }
  static bool ServerIdle() { return GameServer::Server::Instance()->IsIdle(); }
  static bool ShowingAnyPopup() { return Solvane::UIManager::Instance()->ShowingAnyPopup(); }
  static GantryEngine::Ref<Game::MainScreen> Screen() {
    return Solvane::FindActiveScreen<Game::MainScreen>();
  }

  void WaitForServer() { robot.WaitUntil(ServerIdle, "the server"); }
  /// Waits for the main screen, and for the replies to what it asks by itself.
  void WaitForMenu() {
    robot.WaitUntil([] { return bool(Screen()); }, "the main screen");
    robot.Pass(0.05);
    WaitForServer();
  }
  /// Changes the player through the server, and has the menu redrawn.
  void Cheat(const std::string& id, std::vector<std::string> values) {
    GameServer::Server::Instance()->Cheat(
        {GamePlayer::GameData::GetPlayer(), GameCatalog::Catalogs::Instance(), id, std::move(values)});
    WaitForServer();
    Game::TopBar::GetMainTopBar()->UpdateResources();
    Screen()->Refresh();
  }
  /// Sets the device's clock forward without a pause, and lets the countdowns notice.
  void Skip(std::chrono::seconds span) {
    GantryEngine::RunClockWithFrames(GantryEngine::GetTime().GetNow() + span);
    robot.Pass(1.1);
  }
  /// From now on the test fails when the menu flashes up between two popups, for so few frames that no tap
  /// can have opened the second one.
  static void ExpectNoFlashes() {
    const auto watch = [last = std::string(), frames = 0]() mutable {
      const auto popup = Solvane::UIManager::Instance()->GetTopPopup();
      const int between = popup ? std::exchange(frames, 0) : ++frames;
      if (!popup) return;
      const std::string name = popup->GetNode().GetName();
      EXPECT_FALSE(between > 0 && between < 5 && !last.empty())
          << "what lies below flashes up between " << last << " and " << name;
      last = name;
    };
    GantryEngine::GetHost().AddToFrame(GantryEngine::FrameStep::Cameras, watch);
  }
  /// Taps where the home tab's planet lies, whatever covers it.
  void TapTheMiddle() {
    robot.PressAt({540, 960});
    robot.Release();
  }
  /// Turns the mouse wheel over the middle of the screen.
  void TurnWheel(float notches) {
    using enum GantryEngine::WindowEvent::Kind;
    auto& events = static_cast<GantryEngine::NullWindow&>(GantryEngine::GetWindow()).events;
    events.push_back({.kind = PointerMove, .position = {540, 960}});
    events.push_back({.kind = Scroll, .scroll = {0, notches}});
    robot.Pass(Robots::Robot::FRAME);
  }
  /// Taps through the rewards of a chest.
  void CollectRewards() {
    robot.Wait("ChestRewardPopup");
    const auto popup = Solvane::UIManager::Instance()->GetTopPopup();
    for (int taps = 0; popup && popup->OpeningOrOpen(); ++taps) {
      ASSERT_LT(taps, 100);
      robot.Tap("ChestRewardPopup");
      robot.Pass(0.1);
    }
    robot.WaitUntil([&] { return !popup; }, "the rewards to close");
  }
  /// Fails unless the top bar shows the gold and gems that the player has.
  void ExpectCounters() {
    robot.Expect("MainScreen/BuyGoldButton", Game::LocalizationUtils::FormatNumber(Gold()));
    robot.Expect("MainScreen/BuyGemsButton", Game::LocalizationUtils::FormatNumber(Gems()));
  }
};
