// Scripts and triggers in the running client.

#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "model/game/GameLogic.h"
#include "scripting/GameTaskTriggersManager.h"
#include "scripting/TasksLoader.h"
#include "tasks/runtime/TaskManager.h"
#include "tests/app/ClientTest.h"
#include "ui/framework/UIManager.h"

using namespace Solvane;

namespace {

// Each test changes the scripts and the trigger configuration in memory before the wait or the
// reload that makes the client load them. An edit that comes after that loading has no effect
// until the next one.
class GameTriggers : public ClientTest {
protected:
  /// The text of a packaged resource, to change until the client releases it.
  static std::string& Edit(const char* resource) {
    // The cast writes into the text that the loaded resource itself holds, so callers choose with
    // the operator: += keeps the shipped scripts and adds to them, = replaces the whole text.
    return const_cast<std::string&>(GetResources().Load<TextResource>(resource)->GetText());
  }
  /// Ships one trigger, "Probe", whose task lasts a minute.
  static void ShipProbe() {
    // Appended, because other tasks may be needed beside it, such as SetMenuUsable, which a script
    // below includes.
    Edit("Data/task-config") +=
        "task Probe { params { object eventArgs; } group consecutive { Wait(duration: 60); } }";
    // Replaced whole, so that the probe is the only trigger and whatever runs afterwards was
    // started by it.
    Edit("Data/task-triggers-config") =
        R"(<config><taskTriggers><taskTrigger name="Probe" taskName="Probe"/></taskTriggers></config>)";
  }
  /// Whether the probe runs; it is cancelled if so.
  static bool TakeProbe() {
    const auto triggers = Game::GameTaskTriggersManager::GetInstance();
    // The name is read before the cancel, which ends the very task that it describes. The cancel
    // is called in either case, also when nothing runs.
    const bool running = triggers->GetCurrentTaskTriggerName() == "Probe";
    triggers->CancelCurrentTask(false);
    return running;
  }
  // Must be called before TakeProbe, which cancels the task whose parameter is read here. With no
  // task running, at() throws and the test fails.
  static Value GetProbesEvent() {
    return TaskManager::Instance()->GetRunning().at(0)->GetStatus()->GetParameterValue<Value>("eventArgs");
  }
};

// Every event is checked in the same two steps: the running probe is asked for the event that
// started it, then it is cancelled so that the next event can start it afresh.
TEST_F(GameTriggers, HearTheGamesEventsUnlessTheyAreSkipped) {
  ShipProbe();
  robot.Wait("MainScreen");
  EXPECT_EQ(GetProbesEvent().Get<ShowScreenEventArgs>().screenName, "MainScreen");
  EXPECT_TRUE(TakeProbe());

  robot.Pass(0.1);
  const auto popup = UIManager::Instance()->ShowPopup("WaitingServerPopup");
  // A shown popup is handed over as the object itself, but a closed one only by its name, as the
  // check after ForceClose shows.
  EXPECT_EQ(GetProbesEvent().Get<ShowPopupEventArgs>().popup, popup);
  EXPECT_TRUE(TakeProbe());
  robot.Pass(0.1);
  popup->ForceClose();
  EXPECT_EQ(GetProbesEvent().Get<ClosePopupEventArgs>().popupName, "WaitingServerPopup");
  EXPECT_TRUE(TakeProbe());
  // With no screen or popup changing for a second, the probe starts all the same, and its event is
  // empty.
  robot.Pause(1);
  EXPECT_FALSE(GetProbesEvent().HasValue());
  EXPECT_TRUE(TakeProbe());

  Game::GameTaskTriggersManager::GetInstance()->ForceSkipTaskTriggers();
  // The same second of pause that started the probe above must start nothing now.
  robot.Pause(1);
  EXPECT_FALSE(TakeProbe());
  Edit("Data/local.properties") = "skipTutorial=False";  // decides, from the next loading on
  Game::GameLogic::Instance()->Reload();
  robot.Wait("MainScreen");
  EXPECT_TRUE(TakeProbe());
}

TEST_F(GameTriggers, ALessonThatFailsLeavesNothingLocked) {
  robot.Allow("There is no property");
  ShipProbe();
  // The task first takes hold of the popup's buttons, the popup itself and the menu, then waits a
  // second so that the test can see them locked. Only then does it ask for a property that does
  // not exist, which fails it with everything still locked.
  Edit("Data/task-config") += R"(
    task Faulty {
      params { object popup; }
      group consecutive {
        WaitFrames(frames: 3);
        ShowPopup(name: "SettingsPopup", popup: popup);
        SetUIButtonsState(popup: popup, interactable: false);
        SetUIEnabled(target: popup, enabled: false);
        Include(taskName: "SetMenuUsable", usable: false);
        Wait(duration: 1);
        GetValue(target: popup, propertyName: "Fault", output: popup);
      }
    })";
  Edit("Data/task-triggers-config") =
      R"(<config><taskTriggers><taskTrigger name="Faulty" taskName="Faulty"/></taskTriggers></config>)";
  // Half a second after the popup appears the locks are set, but the script's one second of
  // waiting is not over, so the failure is still to come.
  Play("wait SettingsPopup\npass 0.5");
  UIManager& ui = *UIManager::Instance();
  EXPECT_FALSE(ui.keysEnabled);
  robot.WaitUntil([&] { return ui.keysEnabled; }, "the failure");
  // Goes through the locks one by one: a button inside the popup, the back key twice, and at last
  // a button of the menu.
  Play(R"(tap LanguageButton
          pass 0.5
          back
          gone LanguageSelectorPopup
          back
          gone SettingsPopup
          tap ShopButton)");

  // The popup is opened by the script alone, so seeing it again shows that the failed trigger is
  // started anew after a reload.
  Game::GameLogic::Instance()->Reload();
  Play("wait LoadingScreen\nwait SettingsPopup");
}

TEST_F(GameTriggers, ALessonThatFailsInABattleGivesTheHandBack) {
  robot.Allow("There is no property");
  Edit("Data/task-config") += R"(
    task Faulty {
      params { object none; }
      group consecutive {
        SetBattleCardsVisible(visible: false);
        SetBattleDeckBarVisible(visible: false);
        Wait(duration: 1);
        GetValue(target: "", propertyName: "Fault", output: none);
      }
    })";
  // The lock holds the trigger back until the battle is in its Playing state, since the task hides
  // things that belong to a battle.
  Edit("Data/task-triggers-config") = R"(<config><taskTriggers><taskTrigger name="Faulty" taskName="Faulty">
      <lock><battleState state="Playing"/></lock></taskTrigger></taskTriggers></config>)";
  // The two seconds outlast the script's one second of waiting, so the card is tapped after the
  // failure and can be found only if the cards are shown again.
  Play(R"(wait MainScreen
          tap StartSinglePlayerBattleButton
          wait BattleScreen 30
          gone BattleIntroPopup
          pass 2
          tap BattleCardButton0)");
}

TEST_F(GameTriggers, AFailedLoadIsToldAndTriedAgainButASoundOneIsKept) {
  robot.Allow("The task scripts could not be loaded");
  // An unclosed element cannot be parsed, so the loading fails. The text is mended while the
  // message is open, and its button starts the second attempt.
  Edit("Data/task-triggers-config") = "<config>";
  robot.Wait("MessagePopup");
  ShipProbe();
  robot.Tap("MessagePopup/BtnOk");
  robot.Wait("MainScreen");
  EXPECT_TRUE(TaskTriggersManager::Instance()->IsExecutingTask());

  // The same broken text does no harm now: the scripts loaded before are kept, so the main screen
  // comes without a message.
  Edit("Data/task-triggers-config") = "<config>";
  Game::GameLogic::Instance()->Reload();
  robot.Wait("MainScreen");
  EXPECT_FALSE(TaskTriggersService::Instance().IsFirstRun("Probe"));  // the reload has cancelled it
}

TEST_F(GameTriggers, ASecondCallerWaitsForTheLoadThatRuns) {
  ShipProbe();
  std::vector<std::size_t> installed;
  const auto count = [&] { installed.push_back(TaskTriggersSettings::Instance().GetDefinitions().size()); };
  // The second call comes one frame after the first, while that load is still running.
  for (int caller = 0; caller < 2; ++caller) {
    robot.Pass(Robots::Robot::FRAME);
    Game::TasksLoader::LoadTaskManager(count);
  }
  robot.Pass(0.5);
  // Two entries mean that both callbacks were called, once each. The value 1 in each means that
  // the probe's definition was already installed by then, also for the caller who came late.
  EXPECT_EQ(installed, (std::vector<std::size_t>{1, 1}));
  EXPECT_FALSE(GetScenes().FindNode("TasksLoader"));
}

}  // namespace
