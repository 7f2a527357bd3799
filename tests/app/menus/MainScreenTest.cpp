// The pager, the dock, the top bar and what waits for an idle moment.

#include <limits>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/window/Window.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/main/FlyingRewardsManager.h"
#include "menus/main/IdleActionsQueue.h"
#include "menus/rewards/ChestRewardPopup.h"
#include "server/account/Settings.h"
#include "tests/app/MenuTest.h"
#include "tools/robot/Sight.h"

namespace Game {
namespace {

using namespace std::chrono_literals;

// Many tests here hold a Ref to something shown and take its turning false as the sign that it was
// destroyed.
class MainScreenTest : public MenuTest {
protected:
  /// Lets the pager come to rest, and fails unless it shows this tab alone.
  void ExpectTab(const std::string& name) {
    robot.Pass(0.5);
    for (const std::string tab : {"Shop", "Deck", "Home"}) {
      EXPECT_EQ(Robots::FindShown(tab + "Button/selected").size(), tab == name ? 1U : 0U) << tab;
      if (tab == name) {
        EXPECT_NEAR(Robots::FindShown(tab + "Tab").at(0)->GetTransform().GetPosition().x,
                    Screen()->GetTransform().GetPosition().x, 0.001);
      }
    }
  }
  /// Drags from the middle of the home tab, and rests before letting go.
  void DragSlowly(float x) {
    robot.Press("MapSelectorButton");
    robot.MoveTo({x, 0.5F});
    // The rest takes the speed out of the drag, so that distance alone decides. That is why 0.3 of
    // the width does not turn the page here, while a quick drag over 0.2 does.
    robot.Pass(0.1);
    robot.Release();
  }
  // The frame after each event lets the game handle it before the next step, so the pause is noted
  // with the old time and the resume with the earlier one.
  void SetClockBackDuringAPause(std::chrono::seconds span) {
    auto& events = static_cast<NullWindow&>(GetWindow()).events;
    events.push_back({.kind = WindowEvent::Kind::Pause});
    robot.Pass(Robots::Robot::FRAME);
    RunClockWithFrames(GetTime().GetNow() - span);
    events.push_back({.kind = WindowEvent::Kind::Resume});
    robot.Pass(Robots::Robot::FRAME);
  }
  // Shows the flight but gives the player nothing; the caller changes the data. The Ref turns
  // false when the reward has arrived.
  static Ref<FlyingReward> Fly(FlyingRewardType type, int amount, FlyingRewardSize size) {
    return FlyingRewardsManager::Instance()->ShowFlyingReward(type, amount, size,
                                                              Screen()->GetTransform().GetPosition());
  }
  static std::size_t CountIcons() {
    return Screen()->GetNode().GetComponentsBelow<FlyingRewardIcon>().size();
  }
};

TEST_F(MainScreenTest, SwipesAndTheDockTurnThePages) {
  std::vector<std::string> focused;
  // Watching begins when the home tab already has the focus, so the list holds changes alone.
  // Drags that spring back add nothing to it.
  const Subscription watching = Screen()->onTabFocusGained.Subscribe(
      [&](MainScreen&, const auto& args) { focused.push_back(args.GetTab()->GetNode().GetName()); });
  ExpectTab("Home");
  const Transform& home = Robots::FindShown("HomeTab").at(0)->GetTransform();
  const float place = home.GetPosition().x;
  TurnWheel(1);
  EXPECT_EQ(home.GetPosition().x, place) << "the wheel turns no pages";
  // The tabs lie in the order Shop, Deck, Home, so a drag to the right leads from Home to Deck.
  robot.Drag("MapSelectorButton", {0.2F, 0.5F});  // there is no tab on that side
  ExpectTab("Home");
  // It moves 0.15 across and 0.4 along the height, too steep to count as turning a page.
  robot.Drag("MapSelectorButton", {0.65F, 0.9F});  // a flick up that went aslant
  ExpectTab("Home");
  DragSlowly(0.8F);
  ExpectTab("Home");
  robot.Drag("MapSelectorButton", {0.7F, 0.5F});
  ExpectTab("Deck");
  robot.Drag("DeckTab", {0.95F, 0.5F});
  ExpectTab("Shop");
  robot.Tap("HomeButton");
  ExpectTab("Home");
  EXPECT_EQ(focused, (std::vector<std::string>{"DeckTab", "ShopTab", "HomeTab"}));

  // From 0.5 to 2.4 is 1.9 widths, but one drag turns one page at most.
  DragSlowly(2.4F);  // across two tabs
  ExpectTab("Deck");
  static_cast<NullWindow&>(GetWindow()).Resize(1440, 1920);
  // The cast gives null when the tests draw with another device, which is then left alone.
  if (auto* device = dynamic_cast<NullGraphicsDevice*>(&GetDrawing().GetDevice()))
    device->SetSize(1440, 1920);
  robot.Pass(Robots::Robot::FRAME);
  EXPECT_EQ(RectTransform::Of(*Robots::FindShown("DeckTab").at(0)).GetSize().x, 1440)
      << "or a part of the next tab shows";
  ExpectTab("Deck");
  robot.Tap("BuyGoldButton");
  ExpectTab("Shop");

  robot.Tap("HomeButton");  // a lock in the middle of a drag must not leave the pager stuck
  robot.Press("MapSelectorButton");
  robot.MoveTo({0.8F, 0.5F});
  Screen()->Disable();
  robot.Release();
  ExpectTab("Home");
  Screen()->Enable();
  robot.Tap("DeckButton");
  ExpectTab("Deck");
}

TEST_F(MainScreenTest, BadgesCountWhatIsNewBeforeWhatCanBeUpgraded) {
  GameSettings::Settings& settings = *GameSettings::Settings::Instance();
  // Takes away the parts of the owned cards, so that none can be upgraded and the badge starts out
  // empty.
  for (const auto& card : Player().GetDeck()->GetOwnedCards())
    Player().GetInventory().GetCardParts().CheatSetCardParts(card->GetCardType(), 0);
  settings.AddUnlockedCard("Card_Hailstorm");  // the mark of an earlier player
  robot.Pass(0.1);
  EXPECT_TRUE(Robots::FindShown("DeckButton/Badge").empty());

  for (const char* card : {"Card_Pincer", "Card_Needle"})
    Player().GetInventory().GetCardParts().Add(card, 100);
  Play("pass 0.3\nexpect DeckButton/Badge/Ready 2");
  // One of the two upgradable cards is now new as well, and the count of new cards takes the place
  // of the other count.
  settings.AddUnlockedCard("Card_Pincer");
  settings.SetNewShopCardsAvailable();
  Play(
      "pass 0.3\nexpect DeckButton/Badge/New 1\nexpect ShopButton/Badge/New 1\ngone DeckButton/Badge/Ready "
      "0");

  // Switching the badges off and on again must bring them back from the current state, so the
  // upgradable cards are counted again once the new mark is removed.
  Screen()->SetDockButtonsNotificationsEnabled(false);
  Screen()->SetDockButtonsNotificationsEnabled(true);
  settings.RemoveUnlockedCard("Card_Pincer");
  Play("pass 0.3\nexpect DeckButton/Badge/Ready 2\ngone ShopButton/Badge 0");
}

TEST_F(MainScreenTest, GainsFlyIntoTheCountersAndSpendingShowsAtOnce) {
  GamePlayer::CurrencyData& gold = Player().GetInventory().GetGold();
  gold.Set(100);
  Play("pass 0.02\nexpect BuyGoldButton 100");
  // The player has the gold at once, but the counter waits for the coins: after 0.6 seconds it
  // still says 100.
  gold.Add(500);
  const auto first = Fly(FlyingRewardType::Gold, 500, FlyingRewardSize::S);
  Play("pass 0.6\nexpect BuyGoldButton 100");
  EXPECT_EQ(CountIcons(), 35U);
  EXPECT_FALSE(Robots::FindShown("Coin").empty());

  robot.Pass(0.8);  // the second count begins in the middle of the first
  // The coin is drawn apart from the counter, so its place is compared with the icon it should
  // land on.
  const auto counter = TopBar::GetMainTopBar()->GetResource(FlyingRewardType::Gold);
  const Vector3 coin = Robots::FindShown("Coin").at(0)->GetTransform().GetPosition();
  EXPECT_LT(Vector3::Distance(coin, counter->icon->GetTransform().GetPosition()), 1);
  // A second gain begins while the first is still being counted, and neither may be lost: 100 +
  // 500 + 3 is 603.
  gold.Add(3);
  const auto second = Fly(FlyingRewardType::Gold, 3, FlyingRewardSize::Real);
  robot.WaitUntil([&] { return !first && !second; }, "the rewards to arrive");
  robot.Expect("BuyGoldButton", "603");
  EXPECT_EQ(CountIcons(), 0U);

  // The first two levels take 20 and 50, so this sum passes both and leaves 7 of the 100 that
  // level 3 asks for, a bar filled to 0.07.
  Player().GetProgress().AddXp(20 + 50 + 7, GameCatalog::Catalogs::Instance().GetPlayerLevels());
  Fly(FlyingRewardType::XP, 20 + 50 + 7, FlyingRewardSize::Real);
  Play("wait PlayerLevelUpPopup\npass 2.7\nback\ngone PlayerLevelUpPopup");
  Play("expect TopBar/Level 3\nexpect TopBar/Experience \"7 / 100\"");
  EXPECT_FLOAT_EQ(Robots::FindShown("TopBar/Experience").at(0)->GetComponentBelow<UIFillBySize>()->fillAmount,
                  0.07F);

  const auto cut = Fly(FlyingRewardType::Gems, 9, FlyingRewardSize::XL);
  robot.Pass(0.3);
  GameLogic::Instance()->Reload();
  // No frame has passed since the reload, so the flight must be gone as soon as Reload returns.
  EXPECT_FALSE(cut);
  WaitForMenu();
  ExpectCounters();
}

TEST_F(MainScreenTest, AGainIsCountedOnceWhenAPopupBringsItsOwnTopBarMeanwhile) {
  Player().GetInventory().GetGold().Add(500);
  const auto reward = Fly(FlyingRewardType::Gold, 500, FlyingRewardSize::S);
  const auto card = GameCatalog::Catalogs::Instance().GetCards().GetEntries().front();
  // The popup has a top bar of its own, so two are alive when the reward lands. If both counted
  // it, the main one would end up 500 too high.
  const auto popup = CardInfoPopup::Show(*card, *card->GetLevelDefinition(0), CardButtonType::Info);
  robot.WaitUntil([&] { return !reward; }, "the reward to arrive");
  popup->ClosePopup(UIPopupResult::Close);
  robot.WaitUntilGone("CardInfoPopup");
  ExpectCounters();
}

TEST_F(MainScreenTest, ExperienceIsCountedOnceAfterAPopupThatHasShownItToo) {
  // Sets the total first and then lets the difference fly, so the bar must end at xp and not at xp
  // plus amount.
  const auto gain = [this](int xp, int amount) {
    Player().GetProgress().CheatSetXp(xp);
    const auto reward = Fly(FlyingRewardType::XP, amount, FlyingRewardSize::Real);
    robot.WaitUntil([&] { return !reward; }, "the experience to arrive");
    robot.Expect("MainScreen/TopBar/Experience", std::to_string(xp) + " / 20");
  };
  const auto card = GameCatalog::Catalogs::Instance().GetCards().GetEntries().front();
  const auto popup = CardInfoPopup::Show(*card, *card->GetLevelDefinition(0), CardButtonType::Info);
  robot.Pass(0.1);
  popup->ClosePopup(UIPopupResult::Close);  // its top bar lives on to the end of the frame
  // Starts in the same frame in which the popup was closed, while its top bar still exists.
  gain(4, 4);

  Play("tap SettingsButton\npass 0.3");
  Player().GetProgress().CheatSetXp(10);
  Play("back\ngone SettingsPopup");  // which brings the top bar up to date
  // The bar already shows 10 when the flight of 6 begins; counting it again would give 16.
  gain(10, 6);
}

TEST_F(MainScreenTest, TheLargestNumbersOfAServerAreShown) {
  using Limits = std::numeric_limits<int>;
  Player().GetProgress().CheatSetLevel(Limits::max());
  Player().GetProgress().CheatSetXp(1);
  // The popups write the level without separators, the top bar with them.
  Play("wait PlayerLevelUpPopup/Hint\nexpect PlayerLevelUpPopup/Level 2147483647\nback");
  TopBar::GetMainTopBar()->UpdateResources();
  Play("tap ProfileButton\npass 0.3\nexpect PlayerProfilePopup/Player/Level 2147483647\nback");
  robot.Expect("TopBar/Level", "2,147,483,647");

  // The lowest int has no positive counterpart, so negating it would overflow. The reward is shown
  // but not applied, and the counters must still match the player's unchanged gold.
  const auto reward = std::make_shared<GamePlayer::RewardData>("GOLD", Limits::min());
  ChestRewardPopup::Show(GameCatalog::Catalogs::Instance().GetChests().GetEntries().front(), {reward});
  CollectRewards();
  ExpectCounters();
}

TEST_F(MainScreenTest, TextsThatTheCodeWritesFollowTheLanguage) {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  // At one below GetMaxLevel() the bar already says Max instead of a number.
  Player().GetProgress().CheatSetLevel(catalogs.GetPlayerLevels().GetMaxLevel() - 1);
  Player().GetProgress().CheatSetXp(1);
  Cheat("addChest", {"courier_Vault"});
  Play("wait PlayerLevelUpPopup\npass 0.3\nback\ngone PlayerLevelUpPopup");
  robot.Expect("TopBar/Experience", "Max");

  LocalizationManager::Instance()->SetCurrentLanguage(Language::es);
  // Nothing is refreshed in between: the texts must follow the change of language by themselves.
  robot.Expect("TopBar/Experience", "Máx.");
  // Spanish groups the thousands with a no-break space here, where English has a comma.
  robot.Expect("TopBar/BuyGoldButton", "1\u00A0000");
  robot.Expect("HomeTab", LocalizationUtils::FormatTimeSpan(
                              catalogs.GetChests().FindById("courier_Vault")->GetDuration()));
}

TEST_F(MainScreenTest, IdleActionsWaitForPopupsAndEachOtherAndEndWithTheLogin) {
  IdleActionsQueue& queue = IdleActionsQueue::Instance();
  // The actions hold shared copies, because some of them are still queued when locals of the test
  // could be gone.
  const auto ran = std::make_shared<std::string>();
  const auto done = std::make_shared<bool>(false);
  robot.Back();
  robot.Expect("MessagePopup", "Leave the game?");
  // The second function tells when an action is finished, and the queue holds back the next one
  // until then. The first waits for done, the second does not finish at all, so the third has no
  // chance to run.
  queue.AddAction([=] { *ran += "a"; }, [=] { return *done; });
  queue.AddAction([=] { *ran += "b"; }, [] { return false; });
  queue.AddAction([=] { *ran += "c"; });
  robot.Pass(0.3);
  EXPECT_EQ(*ran, "");
  Play("tap MessagePopup/Close\npass 0.5");
  EXPECT_EQ(*ran, "a");
  *done = true;
  robot.Pass(0.1);
  EXPECT_EQ(*ran, "ab");

  GameLogic::Instance()->Reload();
  WaitForMenu();
  // The reload has dropped both the unfinished action and the one behind it, so a new action runs
  // at once and "c" stays missing.
  queue.AddAction([=] { *ran += "d"; });
  robot.Pass(0.1);
  EXPECT_EQ(*ran, "abd");
}

TEST_F(MainScreenTest, OnlyAPauseOfMoreThanFiveMinutesReloads) {
  const auto screen = Screen();
  // The two pauses lie on either side of 300 seconds.
  robot.Pause(299.9);
  EXPECT_EQ(Screen(), screen);
  robot.Pause(301);
  EXPECT_FALSE(screen);
  WaitForMenu();

  const auto nextScreen = Screen();
  // A clock that was set back counts by the size of the jump: 299 seconds are tolerated, a day is
  // not.
  SetClockBackDuringAPause(299s);
  EXPECT_EQ(Screen(), nextScreen);
  SetClockBackDuringAPause(24h);
  EXPECT_FALSE(nextScreen);
  WaitForMenu();

  robot.Back();
  robot.Pass(0.3);
  UIManager::Instance()->GetTopPopup()->ClosePopup(UIPopupResult::Yes);
  // The robot cannot pass more time once the game is quitting, so the failure it throws is the
  // expected result.
  EXPECT_THROW(robot.Pass(0.5), Robots::StepFailure);
  EXPECT_TRUE(GetHost().Quitting());
}

TEST_F(MainScreenTest, AScreenThatIsClosedInItsFirstFrameAsksForNothing) {
  // Without a quest the main screen has a reason to send a request as soon as it runs.
  Player().GetQuests().SetActiveQuest(nullptr);
  UIManager::Instance()->ShowScreen(MainScreen::SCREEN_NAME, UIScreenShowMode::ClosePrevious);
  // No frame passes between the two calls, so the main screen is closed before it has had one.
  UIManager::Instance()->ShowScreen("Empty", UIScreenShowMode::ClosePrevious);
  robot.Pass(0.02);
  EXPECT_TRUE(ServerIdle());
  // Gives a late request or answer a second to turn up before the quest is checked again.
  robot.Pass(1);
  EXPECT_FALSE(Player().GetQuests().GetActiveQuest()->IsValid());
  EXPECT_FALSE(TopBar::GetMainTopBar());
}

}  // namespace
}  // namespace Game
