// Chests, the quest and the battle buttons of the home tab, against the offline server, or the tests' own
// where it has to be slow.

#include <regex>

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "menus/home/MainScreenTabHome.h"
#include "menus/main/MenuUtils.h"
#include "tests/app/OnlineMenuTest.h"
#include "tests/model/ShippedCatalogs.h"
#include "tools/robot/Sight.h"

namespace Game {
namespace {

using namespace std::chrono_literals;

// The helpers change the player's data directly. AddParcel and SetQuest also refresh what is
// shown, while SetSecondsLeft leaves it to the widgets to notice.
class HomeTabTest : public MenuTest {
protected:
  void SetUp() override {
    MenuTest::SetUp();
    InstallOnlineCatalogs();
  }

  // Needs the main screen to be up. The reference lasts no longer than that screen, so ask again
  // after a reload.
  static MainScreenTabHome& Home() {
    return *Screen()->GetMainScreenTab<MainScreenTabHome>().ValueOrDefault();
  }
  /// How many free couriers look ready to open.
  static int CountReadyFreeCouriers() {
    return int(std::ranges::count_if(
        Robots::FindShown("FreeChestsButton").at(0)->GetComponentsBelow<ChestUIIcon>(),
        [](const auto& icon) { return icon->animable->GetAnimator()->GetCurrentState() == "Opened"; }));
  }
  static GamePlayer::ChestsData& Chests() { return Player().GetInventory().GetChests(); }
  static GameQuest::QuestData& Quest() { return *Player().GetQuests().GetActiveQuest(); }

  /// Gives the player a chest of three hours.
  static void AddParcel() {
    Chests().AddChest("courier_Parcel", 0);
    Screen()->Refresh();
  }
  static void SetSecondsLeft(int slot, int seconds) {
    // The start only has to be other than zero for the chest to count as opening; with zero
    // seconds left it is ready at once. Slots count from zero here but from one in the robot's
    // names, so slot 0 is ChestSlot#1.
    Chests().GetChests().at(slot)->CheatSetChestOpeningStartAndEndServerTime(1, GetServerNow() + seconds);
  }
  /// Gives the player the quest to win three battles, with so many still to win.
  void SetQuest(int remaining, int seconds) {
    // The quest must become the active one first, because Quest() below reaches for whichever is
    // active.
    Player().GetQuests().SetActiveQuest(
        std::make_shared<GameQuest::QuestData>("Victories", GetServerNow() + seconds, 0, false));
    Quest().CheatSetRemainingAmount(remaining, GameCatalog::Catalogs::Instance().GetQuests(), Player());
    Home().GetNode().GetComponentBelow<QuestChestUI>()->Refresh();
  }
};

TEST_F(HomeTabTest, AChestIsStartedWaitedForAndOpened) {
  Cheat("addChest", {"courier_Parcel"});
  // The Ref turns false once its object is destroyed, which is how the test notices a rebuilt row.
  const Ref<ChestUI> slot = Home().chestsContainer->GetUIItems().at(0);
  Play(R"(
    expect ChestSlot#1 3h
    expect ChestSlot#4 Empty
    tap ChestSlot#1
    tap ChestInfoPopup/StartUnlockButton
    wait ChestSlot#1/Opening
    expect ChestSlot#1/Cost 18
  )");
  Screen()->Refresh();
  ASSERT_TRUE(slot) << "The row was rebuilt though no chest had come or gone";

  Skip(1h);
  // A moment has gone by since the start and the timer rounds down, so it is not 2h.
  robot.Expect("ChestSlot#1/Timer", "1h 59m");
  // Of the three hours 20 minutes are left now, which cost 2 gems.
  Skip(2h - 20min);
  Play("expect ChestSlot#1/Cost 2\ntap ChestSlot#1\nwait ChestInfoPopup");
  // The info popup is still open while its chest becomes ready, and must close without being told.
  Skip(20min);
  const int gold = Gold();
  Play("gone ChestInfoPopup 0\nexpect ChestSlot#1 Open!\ntap ChestSlot#1\nwait ChestRewardPopup");
  EXPECT_EQ(slot->GetState(), ChestUI::State::Available);
  CollectRewards();
  EXPECT_GT(Gold(), gold);
  ExpectCounters();
}

TEST_F(HomeTabTest, GemsOpenAChestAtOnce) {
  AddParcel();
  AddParcel();
  // With the first chest opening, the second counts as locked, and its popup offers to open it for
  // 18 gems.
  SetSecondsLeft(0, 1000);
  // One gem less than the price, to test the border; the later 18 is the exact price and leaves 0.
  Cheat("setPlayerGems", {"17"});
  Play(R"(
    tap ChestSlot#2
    tap ChestInfoPopup/OpenLockedButton
    expect MessagePopup "Need more gems"
    tap MessagePopup/Close
  )");
  EXPECT_EQ(Gems(), 17);
  Player().GetInventory().GetGems().Set(18);
  robot.Tap("ChestInfoPopup/OpenLockedButton");
  CollectRewards();
  EXPECT_EQ(Gems(), 0);
  EXPECT_EQ(Chests().GetAmount(), 1);
  ExpectCounters();

  Cheat("setPlayerGems", {"10"});
  Play("expect ChestSlot#2 Empty\ntap ChestSlot#1\npass 0.3");
  SetSecondsLeft(0, 4);
  robot.Tap("ChestInfoPopup/OpenNowButton");  // not worth a gem
  // An idle server shows that the tap sent no request. The popup stays open, so the same button is
  // used again below.
  EXPECT_TRUE(ServerIdle());
  SetSecondsLeft(0, 1000);
  // 1000 seconds cost 2 gems, which leaves 8 of the 10.
  robot.Tap("ChestInfoPopup/OpenNowButton");
  CollectRewards();
  EXPECT_EQ(Gems(), 8);
  ExpectCounters();
}

TEST_F(HomeTabTest, EightSlotsFitIntoTheRow) {
  auto& catalogs = GameCatalog::Catalogs::Instance();
  FillFromJson(R"({"Value": "8"})", *catalogs.GetGameConstants().FindById("MaxChests"));
  // Uses shared_from_this because the catalogs already have an owner; a second shared_ptr made
  // from the plain reference would delete them twice.
  GameCatalog::Catalogs::SetInstance(catalogs.shared_from_this());
  for (int slot = 0; slot < 8; ++slot) AddParcel();
  // The outermost slots are the first to fall off the screen if the row is too wide, and then
  // could not be tapped.
  for (const char* outer : {"ChestSlot#1", "ChestSlot#8"}) {
    robot.Tap(outer);
    robot.Wait("ChestInfoPopup");
    EXPECT_TRUE(Robots::FindShown("ChestInfoPopup/Pointers").empty()) << "They stand above four slots";
    Play("tap ChestInfoPopup/Close\ngone ChestInfoPopup");
  }
}

TEST_F(HomeTabTest, TheStartButtonNeverTakesGems) {
  AddParcel();
  AddParcel();
  Player().GetInventory().GetGems().Set(100);
  robot.Tap("ChestSlot#2");
  // The popup was opened while no chest was opening, so it still offers a free start. Now another
  // chest takes that place, and the tap must not turn into a paid opening.
  SetSecondsLeft(0, 1000);
  Play("tap ChestInfoPopup/StartUnlockButton\ngone ChestInfoPopup\nexpect ChestSlot#2 3h");
  // Gems are compared after the answer, as a reply could still change them.
  WaitForServer();
  EXPECT_EQ(Gems(), 100);
}

TEST_F(HomeTabTest, AFreeChestComesWithTime) {
  // A chest collected just now means that the next one is a full wait away, so the tap below must
  // do nothing.
  Player().GetFreeChest().SetLastChestOpeningServerTime(GetServerNow());
  robot.Tap("FreeChestsButton");
  EXPECT_TRUE(ServerIdle());
  EXPECT_FALSE(ShowingAnyPopup());
  EXPECT_EQ(CountReadyFreeCouriers(), 0);
  Screen()->Refresh();
  const int seconds = Player().GetFreeChest().GetSecondsToNextFreeChest(GetServerNow());
  robot.Expect("FreeChestsButton/Waiting", LocalizationUtils::FormatTimeSpan(seconds));
  // Slightly more than a second, so that the label has surely ticked once.
  robot.Pass(1.1);
  robot.Expect("FreeChestsButton/Waiting", LocalizationUtils::FormatTimeSpan(seconds - 1));

  Skip(std::chrono::seconds(seconds));
  const int gold = Gold();
  EXPECT_EQ(CountReadyFreeCouriers(), 1);
  Play("expect FreeChestsButton Collect\ntap FreeChestsButton");
  CollectRewards();
  EXPECT_GT(Gold(), gold);
  ExpectCounters();
  robot.Wait("FreeChestsButton/Waiting");
}

TEST_F(HomeTabTest, AQuestIsExplainedClaimedAndReplaced) {
  // A day or more is written in days and hours; below that, 3725 seconds become 1:02:05.
  SetQuest(3, 86'400 + 4 * 3600);
  robot.Expect("QuestChestButton", "1d 4h");
  // One of three battles still to win shows as 2/3.
  SetQuest(1, 3725);
  Play(R"(
    expect QuestChestButton 2/3
    expect QuestChestButton 1:02:05
  )");
  EXPECT_FLOAT_EQ(Robots::FindShown("QuestChestButton").at(0)->GetComponentBelow<Slider>()->GetValue(),
                  2 / 3.0F);
  // The tooltip is closed in two ways: by a second tap on the quest and by a tap somewhere else.
  Play(R"(
    tap QuestChestButton
    pass 0.4
    expect QuestTooltip "Win 3 battles to earn a courier."
    tap QuestChestButton
    gone QuestTooltip 1
    tap QuestChestButton
    wait QuestTooltip
    tap ChestSlot#1
    gone QuestTooltip 1
  )");

  Cheat("setRemainingAmountForActiveQuest", {"0"});
  Skip(2h);  // a completed quest outlasts its time
  // Counted before the claim, since the quest's reward is expected to hold card parts.
  const int parts = Player().GetInventory().GetCardParts().GetAllAmounts();
  Play("expect QuestChestButton Collect\ntap QuestChestButton");
  CollectRewards();
  EXPECT_GT(Player().GetInventory().GetCardParts().GetAllAmounts(), parts);
  ExpectCounters();
  robot.Wait("QuestChestButton/Running");
  EXPECT_FALSE(Quest().Claimed());
}

TEST_F(HomeTabTest, AQuestIsClaimedOnce) {
  SetQuest(0, 3725);
  robot.Tap("QuestChestButton");
  CollectRewards();
  // Gold is read after the first claim, so that only a second one could change it.
  const int gold = Gold();
  Play("pass 0.5\ntap QuestChestButton");
  EXPECT_TRUE(ServerIdle());
  WaitForServer();
  EXPECT_EQ(Gold(), gold);
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(HomeTabTest, ANewQuestIsAskedForOnceASecondAndNotDuringTheTutorial) {
  const auto widget = Home().GetNode().GetComponentBelow<QuestChestUI>();
  int replies = 0;
  SetQuest(1, 0);
  for (int frame = 0; frame < 170; ++frame) {
    robot.Pass(Robots::Robot::FRAME);
    // An answer brings a quest with time left. It is counted and then made to expire at once, so
    // the widget has reason to ask again; without the limit there would be far more than three
    // answers.
    if (Quest().GetRemainingSeconds(GetServerNow()) > 0) ++replies;
    Quest().CheatSetExpirationTime(0);
    widget->Refresh();
  }
  EXPECT_GE(replies, 2);
  EXPECT_LE(replies, 3);

  // An answer still on its way would otherwise put a quest back after it is cleared below.
  WaitForServer();
  Player().GetQuests().SetActiveQuest(nullptr);
  Player().GetTutorialProgress().CheatRemoveFinishedTutorial("ThirdBattle");
  Play("pass 2\nexpect QuestChestButton \"Next quest\"");
  // Even after nullptr was set there is an object to ask; it just is not valid.
  EXPECT_FALSE(Quest().IsValid());
}

TEST_F(HomeTabTest, EveryRequestSurvivesAReload) {
  // Each row pairs the steps that send a request with the state they need. The last row has no
  // steps: an expired quest asks for its successor, after a second's pause so that the limit on
  // asking has run out.
  const std::pair<const char*, std::function<void()>> requests[] = {
      {"tap ChestSlot#1\ntap ChestInfoPopup/StartUnlockButton", [] { AddParcel(); }},
      {"tap ChestSlot#1\ntap ChestInfoPopup/OpenNowButton", [] { AddParcel(), SetSecondsLeft(0, 20); }},
      {"tap ChestSlot#1", [] { AddParcel(), SetSecondsLeft(0, 0); }},
      {"tap FreeChestsButton", [] { Player().GetFreeChest().SetLastChestOpeningServerTime(0); }},
      {"tap QuestChestButton", [this] { SetQuest(0, 100); }},
      {"", [this] { robot.Pass(1), SetQuest(1, 0); }},
  };
  for (const auto& [steps, prepare] : requests) {
    SCOPED_TRACE(steps);
    prepare();
    Play(steps);
    // The reload proves something only while a request is under way, so an idle server ends the
    // test here.
    ASSERT_FALSE(ServerIdle());
    GameLogic::Instance()->Reload();
    WaitForMenu();
    EXPECT_FALSE(ShowingAnyPopup());
    ExpectCounters();
  }
}

TEST_F(HomeTabTest, AReplyClosesTheWaitingPopupOfASlotThatIsGone) {
  AddParcel();
  SetSecondsLeft(0, 0);
  robot.Tap("ChestSlot#1");
  // The slot that sent the request is destroyed by this, yet the answer must still close the
  // waiting popup. Chests keep their places: the first slot ends up empty and the new one stays in
  // the second.
  AddParcel();  // rebuilds the row
  WaitForServer();
  Play("gone WaitingServerPopup 1\nexpect ChestSlot#1 Empty\nexpect ChestSlot#2 3h");
}

TEST_F(HomeTabTest, AChestThatOnlyTheServerKnowsHasNoPictureAndStillOpens) {
  const std::string shipped = GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText();
  // Renaming the chest throughout the shipped catalogs gives one that has a definition but no
  // picture.
  GameCatalog::Catalogs::LoadFromJson(
      std::regex_replace(shipped, std::regex("courier_Parcel"), "courier_Comet"));
  int reports = 0;
  // The counter is declared before the subscription and so outlives it, since locals are destroyed
  // in reverse order.
  const Subscription counting = GetLog().onMessage.Subscribe(
      [&](LogLevel, const std::string& line) { reports += line.starts_with("Missing chest icon"); });
  robot.Allow("courier_Comet");
  Chests().AddChest("courier_Comet", 0);
  Chests().AddChest("courier_Unheard", 0);  // not even in the catalog
  Screen()->Refresh();
  // The shipped catalogs give this chest one minute, unlike the three hours of the online ones.
  Play("expect ChestSlot#1 1m\nwait ChestSlot#2/Closed");
  SetSecondsLeft(0, 0);
  Play("wait ChestSlot#1/Ready\ntap ChestSlot#1");
  CollectRewards();
  EXPECT_EQ(Chests().GetAmount(), 1);
  // One report in all, though the icon was drawn again after refreshes and changes of state.
  EXPECT_EQ(reports, 1);
}

TEST_F(HomeTabTest, ADoubleTapStartsOneSearchOrCancelsIt) {
  const auto doubleTap = [this] {
    // The first pause is short enough for the second tap to count as part of a double tap; the
    // longer one lets things settle before the next pair.
    for (const double pause : {0.35, 0.6}) {
      robot.PressAt({540, 250});  // where both buttons lie, Battle and Cancel
      robot.Release();
      robot.Pass(pause);
    }
  };
  doubleTap();
  EXPECT_TRUE(ShowingAnyPopup());
  doubleTap();
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(HomeTabTest, TheRulesOfABattleDependOnTheRoleAndTheDevelopersSettings) {
  using enum GameBattle::BattleConnectionConnectorType;
  using GamePlayer::GameData;
  EXPECT_EQ(MainScreenTabHome::GetBattleConfiguration(Multiplayer), nullptr);
  EXPECT_TRUE(MainScreenTabHome::GetBattleConfiguration(Singleplayer)->cheatsEnabled);
  // The same player logs in again with an ordinary role, which loses the cheats of the
  // singleplayer battle.
  GameData::Init(GameData::GetId(), GameData::GetToken(), GamePlayer::UserRoles::Player,
                 GameData::GetPlayer());
  EXPECT_EQ(MainScreenTabHome::GetBattleConfiguration(Singleplayer), nullptr);
  auto& settings = GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings;
  settings.useDefaultConfiguration = false;
  EXPECT_EQ(MainScreenTabHome::GetBattleConfiguration(Multiplayer), settings.GetBattleConfiguration());
  // The settings are static and would carry over into later tests. EXPECT does not leave the test
  // on failure, so this line is still reached.
  settings.useDefaultConfiguration = true;

  robot.Tap("StartSinglePlayerBattleButton");
  EXPECT_EQ(GameLogic::Instance()->GetState(), GameState::Battle);
  EXPECT_EQ(GameLogic::Instance()->GetFindBattleOptions().GetMapId(), "MapTraining");
  EXPECT_EQ(GameBattle::BattleLogic::Instance()->overrideOpponentName, "Trainer");
  EXPECT_EQ(GameBattle::BattleConnectionClient::Instance()->GetConnectorType(), Singleplayer);
}

using SlowServerTest = OnlineMenuTest;

TEST_F(SlowServerTest, OneChestIsStartedAtATimeAlsoFromANewScreen) {
  constexpr char START[] = "/v1/player/chest/startOpening";
  // With no answer coming, the start stays pending. A pending start already counts as an opening
  // chest, so the other slot offers only to open for gems.
  http.On(START, {.fault = TestHttpServer::Fault::Silence});
  Player().GetInventory().GetChests().RemoveChest(3);  // the one that is opening
  Player().GetInventory().GetChests().AddChest("courier_Parcel", 0);
  Screen()->Refresh();
  Play(R"(
    tap ChestSlot#1
    tap ChestInfoPopup/StartUnlockButton
    wait ChestSlot#1/Waiting
    tap ChestSlot#3
    wait ChestInfoPopup/OpenLockedButton
    tap ChestInfoPopup/Close
    gone ChestInfoPopup
    tap StartMultiplayerBattleButton
    tap BtnCancel
    wait ChestSlot#1/Waiting
    tap ChestSlot#1
  )");
  EXPECT_FALSE(ShowingAnyPopup());

  // The two times lie 10800 seconds apart, the three hours of a parcel.
  http.On(START, {.body = R"({"chest": {"chestOpeningStartServerTime": 2000000000,
                                        "chestOpeningEndServerTime": 2000010800}})"});
  Play("wait ChestSlot#1/Opening\ngone ChestSlot#1/Waiting 0\ntap ChestSlot#1\nwait ChestInfoPopup");
  // Neither the second tap nor the new screen after the cancelled search sent the request again.
  EXPECT_EQ(Sent(START).size(), 1U);
}

}  // namespace
}  // namespace Game
