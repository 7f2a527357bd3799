/*
 * Plays the offline tutorial as a simulated player and checks which lesson runs, which battles
 * count as finished and what is left on the screen. Most tests first skip to the lesson they need,
 * then call PlayUntil, which makes one move after another until a condition holds. A callback
 * given to it runs before each guided move, and that is where the disturbances come in: stray
 * taps, idle minutes, reloads. The current lesson is known by the name of the running trigger,
 * which is empty when none runs. The tests of whole tutorials take the same path from the first
 * battle to the free menu.
 */
#include "tests/app/scripting/TutorialTest.h"

#include <fstream>

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "engine/preferences/Preferences.h"
#include "foundation/localization/LocalizationManager.h"
#include "server/account/Settings.h"

using namespace Robots;

namespace {

class Tutorial : public TutorialTest {
protected:
  /// Lets the battle's time run out now, and leaves the result.
  void RunOutTheClock() {
    GameBattle::BattleSimulation& battle = *GameBattle::Battle::Instance().GetBattleSimulation();
    // The end is set to the present time of the simulation, so a battle must be running when this
    // is called.
    battle.ForceEndBattleTime(battle.GetSimulation()->GetSimulationTime().GetTime());
    robot.Wait("BattleEndedPopup");
    robot.Pass(0.5);
    // Checked while the result is still open: the guidance has to go with the battle and not only
    // with the return to the menu.
    EXPECT_FALSE(GuideSight::IsGuiding() || Shown("TutorialMarker") || Shown("TutorialHint"));
    robot.Tap("BattleEndedPopup/BtnOk");
    WaitForMenu();
  }
  // Reads the whole file at once. One that cannot be opened gives an empty text, in which no event
  // is found.
  static std::string ReadAnalytics() {
    std::ifstream file(GantryEngine::GetPreferences().GetFolder() / "analytics-client.jsonl");
    return {std::istreambuf_iterator<char>(file), {}};
  }
};

TEST_F(Tutorial, LeadsFromTheFirstStartToTheFreeMenuAndStaysOver) {
  std::ifstream file(SOURCE_FOLDER "/tools/robot/tutorial.txt");
  std::string steps;  // without their pictures
  // A line that begins with "follow" is cut down to that word, whatever comes after it. The others
  // stay as they are and get back the line break that getline removes.
  for (std::string line; std::getline(file, line);)
    steps += (line.starts_with("follow") ? "follow" : line) + "\n";
  using Ending = std::pair<bool, bool>;  // whether the computer plays, and whether the main ships hold still
  std::vector<Ending> endings;
  // The rules are read at the moment each battle ends, because they differ from battle to battle.
  const auto listening = GameBattle::Battle::Instance().onBattleEnded.Subscribe([&](auto&...) {
    const auto rules = GameBattle::BattleLogic::GetRulesOrDefault();
    endings.emplace_back(rules->useAI, rules->dummyMainShips);
  });
  ExpectNoFlashes();
  Play(steps);
  // In the first battle nobody plays against the beginner and the main ships hold still; in the
  // second and third the computer plays and they do not.
  EXPECT_EQ(endings, (std::vector<Ending>{{false, true}, {true, false}, {true, false}}));
  ExpectFreeMenu();
  for (const char* event : {"FirstBattleFinished", "SecondBattleFinished", "ThirdBattleFinished"})
    EXPECT_NE(ReadAnalytics().find(event), std::string::npos) << event;
  Reload();
  ExpectFreeMenu();

  // The user is changed before the reload, so what the previous one has finished must not count
  // for the next.
  GameSettings::Settings::Instance()->SetUserIdAndPassword("", "");
  Reload();
  EXPECT_EQ(Lesson(), "FirstBattle") << "a new player has not finished it";
}

// Built on MenuTest directly, because TutorialTest would start the client with the tutorial
// switched on.
TEST_F(MenuTest, AStartWithoutTheTutorialKeyStartsNoTask) {
  robot.Pause(1);
  EXPECT_TRUE(Solvane::TaskManager::Instance()->GetRunning().empty());
}

TEST_F(Tutorial, ShowsTheCourierAndTheUpgradeWhateverElseIsTapped) {
  SkipBattles(1, true);
  // Runs only while the hand points, since that is what the player is asked to tap. The hand must
  // still be there afterwards: neither the taps beside it nor the back key may carry the lesson on
  // or end it.
  const auto fidget = [this] {
    if (GuideSight::FindPointingHand()) {
      Fidget();
      EXPECT_TRUE(GuideSight::FindPointingHand());
    }
  };
  EXPECT_EQ(Lesson(), "CourierLesson");
  PlayLesson(fidget);
  // The courier that came with the prize has to be opened and gone, not merely shown.
  EXPECT_EQ(Player().GetInventory().GetChests().GetAmount(), 0);
  // PlayLesson stops at any change of the trigger's name, also at an empty one between two
  // lessons. This plays on until the next lesson has really begun.
  PlayUntil([] { return Lesson() == "UpgradeLesson"; });
  PlayLesson(fidget);
  EXPECT_EQ(Player().GetDeck()->GetCardLevelFromCardType("Card_Pincer"), 1);
  EXPECT_EQ(Lesson(), "SecondBattle");
  robot.Expect("TutorialProgress", "1/3");
}

// With two battles counted before the courier is seen, the lesson still comes, and the progress
// reads 2/3 where the test above has 1/3.
TEST_F(Tutorial, ALateLessonShowsTheBattlesDoneSoFar) {
  SkipBattles(2, true);
  EXPECT_EQ(Lesson(), "CourierLesson");
  robot.Wait(GuideSight::BALLOON);
  robot.Expect("TutorialProgress", "2/3");
}

TEST_F(Tutorial, ASlowCourierIsNotWaitedFor) {
  // Another courier than the one in the prize, and given before the battle is counted, so that it
  // is there when the next lesson is chosen.
  Cheat("addChest", {"courier_Vault"});
  SkipBattles(1);
  robot.Pass(0.1);
  EXPECT_EQ(Lesson(), "SecondBattle");
}

TEST_F(Tutorial, ABattleThatEndsDuringItsLessonsIsPlayedAgain) {
  robot.Follow();
  robot.Wait("TutorialHint", 20);
  EXPECT_FALSE(Shown("BtnExit"));
  RunOutTheClock();
  EXPECT_FALSE(Finished("FirstBattle"));
  // The name of the trigger alone would already fit in the menu. The dragging hand shows that the
  // player is being taught again.
  PlayUntil([] { return GuideSight::FindDraggingHand().has_value(); });
  EXPECT_EQ(Lesson(), "FirstBattle");
}

TEST_F(Tutorial, ALessonInAMinimisedWindowWaitsWithItsBattle) {
  SkipBattles(1);
  PlayUntil([] { return BattleSight::IsPlaying() && !Solvane::UIManager::Instance()->GetTopPopup(); });
  robot.Pass(1.2);  // the lesson begins with a ship that the computer launches
  GantryEngine::GetHost().SetPaused(true);
  // A hundred frames of 0.1 s are ten seconds in which a paused battle stands still. A lesson that
  // went on would speak of a ship not yet launched, which the search for the unit below would
  // show.
  for (int frame = 0; frame < 100; ++frame) GantryEngine::GetHost().RunFrame(0.1F);
  GantryEngine::GetHost().SetPaused(false);
  robot.Wait(GuideSight::BALLOON);
  EXPECT_TRUE(std::ranges::any_of(
      GameBattle::Battle::Instance().GetBattleSimulation()->GetEntitiesManager()->GetUnits(),
      [](const auto* unit) { return unit->GetDefinition().GetId() == "Shoal"; }))
      << "the captain speaks of it";
}

TEST_F(Tutorial, ALessonThatFailsInABattleLeavesThePlayerAllCards) {
  robot.Allow("Faulty lesson");
  robot.Follow();
  robot.Wait("TutorialHint", 20);
  EXPECT_FALSE(Shown("BattleCardButton1"));
  // Fails the last of the running tasks. The checks below want the whole trigger to end with it
  // and the hidden card to come back.
  const auto lesson = Solvane::TaskManager::Instance()->GetRunning().back();
  lesson->Fail("Faulty lesson");
  robot.Pass(0.5);
  EXPECT_EQ(Lesson(), "");
  EXPECT_TRUE(Shown("BattleCardButton1"));
}

TEST_F(Tutorial, ItsBattlesIgnoreTheTeamAndTheDecksThatATesterHasChosen) {
  // A reference to the connector's shared settings, so that the changes reach the battle that is
  // started next.
  auto& settings = GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings;
  GameBattle::DeckConfiguration deck = settings.GetDefaultDeckConfiguration();
  // Each setting from here on would spoil the first lesson if it were obeyed: a deck without the
  // card to be taught, the other team, chosen cards and an opponent of level 5 instead of 0.
  std::erase_if(deck.selectedCards,
                [](const auto& card) { return card.definition->GetId() == "Card_Pincer"; });
  settings.SetPlayerDeckConfiguration(deck);
  settings.assignMainPlayerToFirstTeam = settings.usePlayerDefaultCards = settings.useOpponentDefaultCards =
      false;
  settings.opponentLevel = 5;
  robot.Follow();
  robot.Wait("TutorialHint", 20);
  EXPECT_TRUE(Shown("TutorialMarker")) << "the lesson on the Pincer is the first, and marks the mothership";
  EXPECT_TRUE(GameBattle::BattleLogic::Instance()->UserIsPlayer1());
  EXPECT_EQ(GameBattle::BattleLogic::Instance()->GetOpponentBattleInfo()->level, 0);
}

TEST_F(Tutorial, AfterItsLessonsABattleCountsWithoutAWin) {
  SkipBattles(2);
  // From now on PlayUntil plays only the cards that the hand asks for, so no victory can explain
  // that the battle counts.
  fights = false;
  // A balloon on the screen means that the lessons of this battle are not over, so its end must
  // not count yet.
  PlayUntil([] { return BattleSight::IsPlaying() && Shown(GuideSight::BALLOON); });
  RunOutTheClock();  // while the captain speaks
  EXPECT_FALSE(Finished("ThirdBattle"));
  // A card to play and time run out without a win: this time the battle counts, because its
  // lessons are done.
  PlayUntil([] { return BattleSight::IsPlaying() && Shown("BattleCardButton0"); });
  RunOutTheClock();
  EXPECT_TRUE(Finished("ThirdBattle"));
  PlayUntil([] { return Shown("ChangeNamePopup"); });
  // Past the keyboard and the popup: a name is not forced on anybody.
  Play("pass 0.5\nback\nback\nfollow\nfollow");
  ExpectFreeMenu();
}

TEST_F(Tutorial, AReloadBeginsItAnewOffline) {
  SkipBattles(1, true);
  // Stops in the middle of the courier's lesson. The second reload below comes in the middle of a
  // battle, with the hand dragging a card, and has to remove the hand and give the keys back.
  PlayUntil([] { return Shown("ChestInfoPopup"); });
  Reload();
  EXPECT_EQ(Lesson(), "FirstBattle");
  PlayUntil([] { return GuideSight::FindDraggingHand().has_value(); });
  Reload();
  EXPECT_EQ(Lesson(), "FirstBattle");
  EXPECT_FALSE(GuideSight::FindDraggingHand());
  EXPECT_TRUE(Solvane::UIManager::Instance()->keysEnabled);
}

#ifndef NDEBUG  // the sanitizers make minutes of them
// GoogleTest skips suites whose name begins with DISABLED_. The macro renames the class and its
// tests alike, so it has to stand above them all.
#define WholeTutorial DISABLED_WholeTutorial
#endif

/// Whole tutorials of difficult players.
class WholeTutorial : public TutorialTest {
protected:
  // Offline no server rewards the first battle, so the prize is given between the two stretches;
  // the lessons on the courier and the upgrade need it.
  void PlayAll(const std::function<void()>& before = {}) {
    PlayUntil([] { return Finished("FirstBattle"); }, before);
    GivePrize();
    PlayUntil([] { return Lesson() == "Post3rdBattle"; }, before);
    PlayLesson(before);
    ExpectFreeMenu();
  }
  /// The trigger that runs, what the captain says and where he points: it tells all lessons apart.
  static std::string DescribeLesson() {
    std::string text = Lesson();
    for (const char* name : {"CharacterDialogPopup", "TutorialHint"})
      for (const auto& node : FindShown(name))
        for (const std::string& line : ReadTexts(*node)) text += " " + line;
    // Only the height counts, in whole hundreds of pixels: a hand at y = 437 adds " at 4". Small
    // movements within such a band do not make a new lesson.
    const auto hand = GuideSight::FindPointingHand();
    return text + (hand ? " at " + std::to_string(int(hand->y / 100)) : "");
  }
  /// Whether the lesson on the screen is seen for the first time.
  bool IsNewLesson() {
    robot.Pass(1);
    // Nothing is remembered unless there is guidance after the second has passed. The insertion
    // succeeds once for each description, so a lesson is new a single time in a test.
    return GuideSight::IsGuiding() && seen.insert(DescribeLesson()).second;
  }

  std::set<std::string> seen;
};

TEST_F(WholeTutorial, InEnglish) { PlayAll(); }

TEST_F(WholeTutorial, InSpanish) {
  Solvane::LocalizationManager::Instance()->SetCurrentLanguage(Solvane::Language::es);
  PlayAll();
}

TEST_F(WholeTutorial, WithTapsEverywhereAndTheBackKey) {
  PlayAll([this] {
    robot.Back();
    if (!Shown(GuideSight::BALLOON)) Fidget();
  });
}

TEST_F(WholeTutorial, WithoutAFight) {
  fights = false;
  PlayAll();
}

TEST_F(WholeTutorial, WithFiveIdleMinutesAtEachLesson) {
  PlayAll([this] {
    if (!IsNewLesson()) return;
    // 1200 frames of 0.25 s make 300 s, the five minutes.
    for (int frame = 0; frame < 1200; ++frame) GantryEngine::GetHost().RunFrame(0.25F);
  });
}

TEST_F(WholeTutorial, WithAReloadAtEachLesson) {
  // Offline a reload loses the progress, so it is put back as a game server would have kept it.
  PlayAll([this] {
    // Since each lesson is new only once, the same one does not cause a second reload when it is
    // reached again, and the tutorial moves on.
    if (Lesson() == "Post3rdBattle" || !IsNewLesson()) return;
    // The lessons whose names end so, on the courier and the upgrade, need the prize of the first
    // battle, which is lost with the rest. This, the count and the name must be read before the
    // reload.
    const bool prize = Lesson().ends_with("Lesson");
    const int battles = int(Player().GetTutorialProgress().GetFinishedTutorials().size());
    const std::string runCount = "taskTrigger-" + Lesson();
    Reload();
    GantryEngine::GetPreferences().SetInt(runCount, 0);  // so that the rest of the lesson is reached, too
    // Also cancels the first battle's lesson, with which the reload has begun.
    SkipBattles(battles, prize);
  });
}

}  // namespace
