#include "battle/session/BattleLogic.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "tasks/triggers/TaskTriggersManager.h"
#include "tests/app/ClientTest.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

using GamePlayer::GameData;

namespace {

class TutorialSkipping : public ClientTest {
protected:
  TutorialSkipping() : ClientTest({.client = {.tutorial = true}}) {
    robot.Wait("SolvaneSplashScreen");
    Game::GameLogic::Instance()->SwitchToState(Game::GameState::Loading);
    robot.Wait("CharacterDialogPopup/SkipTutorialButton");
  }

  void TapThroughDialog() {
    while (Shown("CharacterDialogPopup")) {
      if (Shown("CharacterDialogPopup/Balloon")) robot.Tap("Blocker");
      robot.Pass(0.5);
    }
  }

  /// Skips, after which the player must stand in an ordinary menu.
  void SkipAndExpectTheMenu(const std::string& button) {
    Solvane::UIManager& ui = *Solvane::UIManager::Instance();
    ui.keysEnabled = false;
    robot.Tap(button);
    EXPECT_TRUE(ui.keysEnabled);
    robot.Wait("MainScreen/FreeChestsButton", 20);
    robot.Pass(1);
    const GamePlayer::PlayerData& player = *GameData::GetPlayer();
    EXPECT_EQ(player.GetTutorialProgress().GetFinishedTutorials(),
              (std::vector<std::string>{"FirstBattle", "SecondBattle", "ThirdBattle"}));
    EXPECT_EQ(player.GetPlayerStats().GetNameChanges(), 1);
    EXPECT_FALSE(Solvane::TaskTriggersService::Instance().IsFirstRun("Post3rdBattle"));
    EXPECT_EQ(GameBattle::BattleLogic::Instance()->GetState(), GameBattle::BattleState::None);
    EXPECT_FALSE(ui.ShowingAnyPopup() || Shown("SkipTutorialButton") || Shown("TutorialHint"));

    // Whatever a game server makes of the skipped battles, no lesson starts any more.
    GameServer::Server::Instance()->Cheat({GameData::GetPlayer(), GameCatalog::Catalogs::Instance(),
                                           "removeFinishedTutorial",
                                           std::vector<std::string>{"ThirdBattle"}});
    robot.WaitUntil([] { return GameServer::Server::Instance()->IsIdle(); }, "the server");
    Solvane::TaskTriggersService::Instance().CheckTriggers();
    EXPECT_FALSE(Solvane::TaskTriggersManager::Instance()->IsExecutingTask());
    Play("tap SettingsButton\nwait SettingsPopup");
  }
};

TEST_F(TutorialSkipping, FromADialog) { SkipAndExpectTheMenu("CharacterDialogPopup/SkipTutorialButton"); }

TEST_F(TutorialSkipping, FromABattle) {
  TapThroughDialog();
  robot.Wait("TutorialHint", 30);
  SkipAndExpectTheMenu("BattleScreen/SkipTutorialButton");
}

TEST_F(TutorialSkipping, IsNotOfferedToAPlayer) {
  GameData::Init(GameData::GetId(), GameData::GetToken(), "PLAYER", GameData::GetPlayer());
  Solvane::UIManager::Instance()->ShowPopup("CharacterDialogPopup");
  EXPECT_EQ(Robots::FindShown("CharacterDialogPopup").size(), 2U);
  EXPECT_EQ(Robots::FindShown("SkipTutorialButton").size(), 1U) << "only the administrator's, from before";
}

}  // namespace
