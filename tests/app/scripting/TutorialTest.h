#pragma once

#include "battle/session/Battle.h"
#include "engine/drawing/Drawing.h"
#include "scripting/GameTaskTriggersManager.h"
#include "tasks/runtime/TaskManager.h"
#include "tests/app/MenuTest.h"
#include "tools/robot/BattleSight.h"
#include "tools/robot/GuideSight.h"
#include "ui/common/popups/WaitingServerPopup.h"

/// The offline client, started with -tutorial, at the captain's first line. If pictures are wanted, it takes
/// one of each lesson that it follows.
class TutorialTest : public MenuTest {
protected:
  TutorialTest() : MenuTest({.client = {.tutorial = true}}) {}

  static Game::GameTaskTriggersManager& Triggers() { return *Game::GameTaskTriggersManager::GetInstance(); }
  static std::string Lesson() { return Triggers().GetCurrentTaskTriggerName(); }
  static bool Finished(const std::string& id) {
    return std::ranges::count(Player().GetTutorialProgress().GetFinishedTutorials(), id) > 0;
  }

  /// Grants the courier and the card parts that a game server gives for the first battle.
  void GivePrize() {
    for (const auto& [id, values] : {std::pair("addChest", std::vector<std::string>{"courier_Tutorial1"}),
                                     std::pair("setCardParts", std::vector<std::string>{"Card_Pincer", "2"})})
      GameServer::Server::Instance()->Cheat(
          {GamePlayer::GameData::GetPlayer(), GameCatalog::Catalogs::Instance(), id, values});
    WaitForServer();
  }
  /// Counts the first battles as done.
  void SkipBattles(int count, bool prize = false) {
    Triggers().CancelCurrentTask(false);
    const auto waiting = Game::WaitingServerPopup::Show();  // keeps all locks closed
    for (const auto& battle : GameCatalog::Catalogs::Instance().GetTutorialProgress().GetEntries())
      if (count-- > 0) Cheat("addFinishedTutorial", {battle->GetId()});
    if (prize) GivePrize();
    Screen()->Refresh();
    waiting->ForceClose();
  }
  void Reload() {
    Game::GameLogic::Instance()->Reload();
    WaitForMenu();
  }

  /// Does what is asked, or else what a beginner would do, until a condition holds. `before` comes before
  /// each line of the captain and each gesture of his hand.
  void PlayUntil(const std::function<bool()>& done, const std::function<void()>& before = {}) {
    for (int moves = 0; !done(); ++moves) {
      if (moves == 10000) throw Robots::StepFailure("stuck:\n" + robot.List());
      if (before && Robots::GuideSight::IsGuiding()) before();
      MakeMove();
    }
  }
  void PlayLesson(const std::function<void()>& before = {}) {
    PlayUntil([lesson = Lesson()] { return Lesson() != lesson; }, before);
  }

  /// Taps all over the screen but where the hand points and where testers skip, swipes, and presses the back
  /// key.
  void Fidget() {
    const GantryEngine::Rect screen = GantryEngine::GetDrawing().GetScreenRect();
    for (float y = 0.04F; y < 1; y += 0.115F) {
      for (float x = 0.15F; x < 1; x += 0.235F) {
        const GantryEngine::Vector2 pixel{x * screen.width, y * screen.height};
        const auto hand = Robots::GuideSight::FindPointingHand();
        if ((hand && (*hand - pixel).GetMagnitude() < 260) || (x > 0.7F && y > 0.8F && y < 0.92F)) continue;
        robot.PressAt(pixel);
        robot.Release();
      }
    }
    robot.PressAt({screen.width * 0.1F, screen.height * 0.6F});
    robot.MoveTo({0.9F, 0.6F});
    robot.Release();
    robot.Back();
    robot.Pass(0.1);
  }

  /// Fails unless the tutorial has left the menu to the player.
  void ExpectFreeMenu() {
    robot.Pass(1);
    EXPECT_TRUE(Solvane::TaskManager::Instance()->GetRunning().empty());
    EXPECT_FALSE(ShowingAnyPopup());
    EXPECT_FALSE(Shown("TutorialProgress"));
    EXPECT_TRUE(Shown("FreeChestsButton"));
    Play("tap DeckButton\nwait DeckCards\nback\nwait MessagePopup");
  }

  bool fights = true;  // whether PlayUntil also plays the cards that nobody asks for

private:
  std::string NamePicture() { return WantsPictures() ? GetPictureFile(std::to_string(++pictures)) : ""; }

  void MakeMove() {
    const auto popup = Solvane::UIManager::Instance()->GetTopPopup();
    const std::string name = popup && popup->Interactable() ? popup->GetNode().GetName() : "";
    if (name == "BattleEndedPopup" || name == "TutorialFleetDescPopup")
      robot.Tap(name + "/BtnOk");
    else if (name == "ChestRewardPopup" || name == "CardLevelUpPopup" || name == "PlayerLevelUpPopup")
      robot.Tap(name);
    else if (name == "ChangeNamePopup")
      Play("tap NameInput\ntype Marisol\ntap ContinueButton");
    else if (Robots::GuideSight::IsGuiding())
      robot.Follow(NamePicture());
    else if (!popup && Robots::BattleSight::IsPlaying() && fights)
      robot.PlayBattle(Robots::Robot::FRAME);
    robot.Pass(0.15);
  }

  int pictures = 100;
};
