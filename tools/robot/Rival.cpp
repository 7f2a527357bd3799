#include "tools/robot/Rival.h"

#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/Robot.h"
#include "tools/robot/Sight.h"

namespace Robots {

namespace {

constexpr const char* BATTLE_BUTTON = "StartMultiplayerBattleButton";
constexpr double RIVALS_TURN = 0.25;  // seconds between two looks at the display

void TakeRivalsTurn(Robot& robot) {
  if (BattleSight::IsPlaying()) return robot.Spar(RIVALS_TURN);
  if (IsReachable("BtnOk")) {
    robot.Tap("BtnOk");
  } else if (IsReachable(BATTLE_BUTTON)) {
    GamePlayer::GameData::GetPlayer()->SetName("Robot");  // the offline server gives everybody the same name
    robot.Tap(BATTLE_BUTTON);
  } else if (Game::GameLogic::Instance()->GetState() == Game::GameState::Main) {
    robot.Back();  // a popup of the menu that has no such button
  }
  robot.Pass(RIVALS_TURN);
}

}  // namespace

void PlayAsRival(Robot& robot, const std::function<bool()>& wanted) {
  robot.Allow("");
  robot.Pass(RIVALS_TURN);
  while (wanted()) GantryEngine::GetLog().Guard(nullptr, [&robot] { TakeRivalsTurn(robot); });
}

void StandBy(Robot& robot, const std::function<bool()>& wanted) {
  robot.Allow("");
  while (wanted()) robot.Pass(RIVALS_TURN);
}

}  // namespace Robots
