/*
 * Lets the robot's monkey loose on the menu, which must end on the main screen without popups, and
 * checks that an empty screen under a waiting popup is reported.
 */
#include "tests/app/MenuTest.h"
#include "tools/robot/Monkey.h"
#include "ui/common/popups/WaitingServerPopup.h"

namespace {

using MonkeyTest = MenuTest;

TEST_F(MonkeyTest, FindsNoFaultAndComesHome) {
  Play("monkey 1 20");
  EXPECT_TRUE(Screen());
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(MonkeyTest, ReportsADeadEnd) {
  Solvane::UIManager::Instance()->ShowScreen("Empty", Solvane::UIScreenShowMode::ClosePrevious);
  Game::WaitingServerPopup::Show();
  EXPECT_THROW(Robots::PlayAsMonkey(robot, 1, 0, 10), Robots::StepFailure);
}

}  // namespace
