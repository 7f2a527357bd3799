// The cheats popup under the robot's finger, against the offline server. With PICTURES set to a folder, the
// tests save a picture of every page.

#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "devtools/cheats/DeckEditor.h"
#include "engine/device/null/NullDevice.h"
#include "engine/preferences/Preferences.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/sound/SoundManager.h"
#include "model/catalogs/GameConstants.h"
#include "server/account/Settings.h"
#include "server/account/SocialManager.h"
#include "tests/app/OnlineMenuTest.h"

using namespace Solvane;
using GamePlayer::GameData;
using GameSettings::Settings;

namespace {

// Opens the popup before each test and collects the cheats sent to the server, so that tests can
// check both the request and what it did to the player.
class Cheats : public MenuTest {
protected:
  Cheats() : MenuTest({.client = {.dev = true}, .height = 2340}) {}

  void SetUp() override {
    MenuTest::SetUp();
    // The log is where the requests are seen. From a line ending in "cheatId=addCard,
    // parameters=x]" it keeps "cheatId=addCard, parameters=x"; lines without a cheatId are
    // ignored. This must be subscribed before the popup opens, and lasts as long as the fixture.
    listening = GetLog().onMessage.Subscribe([this](LogLevel, const std::string& line) {
      const std::size_t start = line.find("cheatId=");
      if (start != line.npos) requests.push_back(line.substr(start, line.rfind(']') - start));
    });
    Open();
  }
  void Open() { Play("tap SettingsButton\ntap CheatsButton\npass 0.1"); }
  /// Taps the links that lead to a page.
  void GoTo(std::initializer_list<const char*> links, const std::string& title) {
    for (const char* link : links) robot.Tap(link);
    Expect(title);
  }
  void Expect(const std::string& text) { robot.Expect("CheatsPopup", text); }
  /// Taps a control, which must send exactly this cheat, and waits for the page to show the reply.
  void Send(const std::string& control, const std::string& cheatId, const std::string& parameters) {
    // Drops what earlier taps and direct calls of Cheat have logged, so that the comparison below
    // sees this tap alone.
    requests.clear();
    robot.Tap(control);
    WaitForServer();
    robot.Pass(0.04);
    // Compares the whole list: no request, a second one or another order of parameters all fail.
    EXPECT_EQ(requests, std::vector{"cheatId=" + cheatId + ", parameters=" + parameters}) << control;
  }
  // Tap throws on a locked control. The text is compared too, because a control that is missing
  // altogether must not pass for a locked one.
  void ExpectLocked(const std::string& control) {
    try {
      robot.Tap(control);
      ADD_FAILURE() << control << " is not locked";
    } catch (const Robots::StepFailure& failure) {
      EXPECT_EQ(failure.what(), control + " is locked");
    }
  }
  void WaitForReload() {
    // The loading screen has to be seen first; otherwise the menu from before the reload could
    // already satisfy WaitForMenu.
    robot.Wait("LoadingScreen");
    WaitForMenu();
  }

  // The server's clock in seconds, by which expiration times are reckoned, so tests must not use
  // the machine's own.
  static std::int64_t Now() { return GameServer::Server::Instance()->GetServerTime().GetNow(); }
  /// Lets time pass until a second has just begun, so that the next tap falls within it.
  std::int64_t NextSecond() {
    // Used within the arguments of Send, it runs before the tap. The time a test expects and the
    // time the popup computes then fall in the same second.
    const std::int64_t before = Now();
    robot.WaitUntil([&] { return Now() > before; }, "the next second");
    return Now();
  }

  // Refers to the static settings that the game itself reads, so a change on either side is seen
  // by the other at once, and they outlive the fixture.
  GameBattle::SinglePlayerDebugSettings& settings =
      GameBattle::BattleConnectionClientConnectorSingleplayer::debugSettings;
  std::vector<std::string> requests;
  Subscription listening;
};

TEST_F(Cheats, AmountsStayWithinTheirBounds) {
  TakePicture("Main");
  // These amounts are set directly, near the bounds that the buttons below must keep.
  Cheat("setPlayerGold", {"500"});
  Cheat("setPlayerGems", {"2147483000"});
  Cheat("setPlayerMmr", {"50"});
  GoTo({"Player"}, "Player");
  TakePicture("Player");
  Send("Gold/+1000", "setPlayerGold", "1500");
  Expect("Gold: 1500");
  // 2147483000 + 10000 would overflow a 32-bit int, so the request stops at its largest value,
  // 2147483647.
  Send("Gems/+10000", "setPlayerGems", "2147483647");
  // 50 - 100 stops at 0, not at -50.
  Send("MMR/-100", "setPlayerMmr", "0");
  Send("XP/+1", "setPlayerXp", "1");
  Send("Level/+5", "setPlayerLevel", "5");
  // From 5 another 5 would make 10, but the highest level is 9.
  Send("Level/+5", "setPlayerLevel", "9");
  EXPECT_EQ(std::tuple(Gems(), Player().GetMMR(), Player().GetProgress().GetLevel(),
                       Player().GetProgress().GetXp()),
            std::tuple(2147483647, 0, 9, 1));
  Send("Force Shop Cards Refresh", "setShopCardsExpirationTime", "0");

  GoTo({"Rewards Received Today"}, "PlayerRewardsReceivedToday");
  // The second parameter is when the count expires, a day of 86400 seconds from now. The next
  // button moves that time to 30 seconds from now and must keep the count of 5.
  Send("+5", "setGoldRewardsReceivedToday", "5," + std::to_string(NextSecond() + 86400));
  Send("Expire in 30 seconds", "setGoldRewardsReceivedToday", "5," + std::to_string(NextSecond() + 30));
  Expect("Gold Rewards Received Today: 5");
  // A second may pass between the tap and this line, hence the tolerance of 1.
  EXPECT_NEAR(Player().GetPlayerRewards().GetRewardsReceivedToday().GetRemainingSeconds(Now()), 30, 1);
  TakePicture("PlayerRewardsReceivedToday");
  GoTo({"<<"}, "Player");
  GoTo({"<<"}, "Main");
  // Main is the topmost page, so it offers no way back.
  EXPECT_EQ(robot.List().find("[<<]"), std::string::npos);
}

TEST_F(Cheats, ChestsAreAddedOpenedAndRemoved) {
  auto& chests = Player().GetInventory().GetChests();
  while (chests.GetAmount() > 0) Cheat("removeChest", {std::to_string(chests.GetChests()[0]->GetId())});
  GoTo({"Player", "Chests"}, "PlayerChests");
  // The chooser starts at the first entry, and one step back from there leads round to the last.
  const std::string last = GameCatalog::Catalogs::Instance().GetChests().GetEntries().back()->GetId();
  // The loop below adds chests until there is no room. It also stops at a failure, or a chest that
  // was not added would keep it going for ever.
  Play("tap \"Add Chest/<<\"\ntap +1");
  while (chests.CanAddChest() && !HasFailure()) Send("Add Chest: " + last, "addChest", last + ",1");
  ExpectLocked("Add Chest: " + last);
  ExpectLocked("+1");
  TakePicture("PlayerChests");
  using GamePlayer::ChestState;
  // The #2 picks the second button of that name on the page, whereas the cheat names the chest by
  // its id, which is 2 as well. The seconds count from now: 30 leaves the chest opening and 0 has
  // it opened, while -1 closes it again.
  for (const auto& [button, seconds, state] : {std::tuple("Open in 30s#2", "30", ChestState::Opening),
                                               {"Close#2", "-1", ChestState::Closed},
                                               {"Open#2", "0", ChestState::Opened}}) {
    Send(button, "setChestOpeningTime", std::string("2,") + seconds);
    // The state depends on the clock, so the check waits until the second of the cheat is over.
    NextSecond();
    EXPECT_EQ(chests.FindById(2)->GetChestState(Now()), state);
  }
  Send("X#3", "removeChest", "2");  // the first is the header's
  EXPECT_EQ(chests.FindById(2), nullptr);

  // A time so long ago would have brought many free chests, but no more than 2 are kept.
  Cheat("setFreeChestOpeningTime", {"0"});
  GoTo({"<<", "Free Chests"}, "PlayerFreeChests");
  Expect("Available Free Chests: 2");
  const int interval = GameData::GetGameConstants().GetTimeBetweenFreeChestsInSeconds();
  // One free chest comes with each interval since the stored time. One interval ago thus leaves
  // one chest, and a further interval back gives the second.
  const std::int64_t oneLeft = NextSecond() - interval;
  Send("Remove Free Chest", "setFreeChestOpeningTime", std::to_string(oneLeft));
  Expect("Available Free Chests: 1");
  TakePicture("PlayerFreeChests");
  Send("Add Free Chest", "setFreeChestOpeningTime", std::to_string(oneLeft - interval));
  // At that moment 2 * interval - 30 seconds have passed since the stored time: one chest is
  // there, and the second lacks 30 seconds.
  Send("Set Next Free Chest To Open in 30 seconds", "setFreeChestOpeningTime",
       std::to_string(NextSecond() + 30 - 2 * interval));
  EXPECT_NEAR(Player().GetFreeChest().GetSecondsToNextFreeChest(Now()), 30, 1);
}

TEST_F(Cheats, CardsAndTheirPartsAreAddedAndRemoved) {
  const GamePlayer::DeckData& deck = *Player().GetDeck();
  const auto ids = Game::CheatMenu::CardChoices::FromCatalog().cardsIds;
  ASSERT_TRUE(std::ranges::is_sorted(ids));
  // The first card in the list that the player lacks, which is the one the page offers to add
  // without any choosing.
  const std::string card =
      *std::ranges::find_if(ids, [&](auto& id) { return !deck.FindOwnedCardByCardType(id); });
  // Must be read before the card is added: it is the id that the new card gets, and the cheats
  // below name the card by it.
  const std::string id = std::to_string(deck.GetNextCardId());
  GoTo({"Player", "Cards"}, "PlayerCards");
  TakePicture("PlayerCards");
  // A card selected for battle cannot be removed.
  ExpectLocked(deck.GetSelectedCardsTypes().at(0) + "/X");
  Send("Add Card: " + card, "addCard", card);
  EXPECT_TRUE(Settings::Instance()->IsUnlockedCard(card));
  // The new card has level 0, below which it cannot go. The next two lines raise it to 1 and take
  // it back.
  ExpectLocked(card + "/-Lvl");
  Send(card + "/+Lvl", "setCardLevel", id + ",1");
  Send(card + "/-Lvl", "setCardLevel", id + ",0");
  Send(card + "/X", "removeCard", id);
  // Removal must undo both effects of adding: the card in the deck and its unlocked mark in the
  // settings.
  EXPECT_FALSE(deck.FindOwnedCardByCardType(card) || Settings::Instance()->IsUnlockedCard(card));

  const auto& parts = Player().GetInventory().GetCardParts();
  // Clears the parts that the player starts with, so that the amounts below count from zero.
  for (const std::string& type : parts.GetCardsTypes()) Cheat("setCardParts", {type, "0"});
  const std::string first = ids[0];
  GoTo({"<<", "Card Parts"}, "PlayerCardParts");
  Send("Add Card Part: " + first, "setCardParts", first + ",1");
  // 1 - 10 is sent as -9, not limited by the popup. The card then leaves the list, so the plain
  // +10 below belongs to the next card: 1 + 10 = 11, and 11 + 100 = 111.
  Send("-10", "setCardParts", first + ",-9");
  Send("Add Card Part: " + ids[1], "setCardParts", ids[1] + ",1");
  Send("+10", "setCardParts", ids[1] + ",11");
  Send("+100", "setCardParts", ids[1] + ",111");
  Expect("[" + ids[1] + ", 111]");
  TakePicture("PlayerCardParts");
  // A row can be named by any of its texts, here by its amount.
  Send("111/X", "setCardParts", ids[1] + ",0");
  // A sum of 0 also shows that the -9 was not kept as a negative amount.
  EXPECT_EQ(parts.GetAllAmounts(), 0);
}

TEST_F(Cheats, TheQuestAndTheTutorialMove) {
  GoTo({"Player", "Quests"}, "PlayerQuests");
  TakePicture("PlayerQuests");
  // Held through all the cheats that follow; the new expiration time is read from this same
  // object.
  const auto quest = Player().GetQuests().GetActiveQuest();
  const int target = quest->GetTargetAmount(GameCatalog::Catalogs::Instance().GetQuests());
  // The cheat sets what remains, but the page shows what is done: with a target of 10 and 1
  // remaining it would read 9 / 10.
  for (const auto& [button, left] : {std::pair("Set Remaining to 1", 1), {"Complete Quest", 0}}) {
    Send(button, "setRemainingAmountForActiveQuest", std::to_string(left));
    Expect("Active quest progress:  " + std::to_string(target - left) + " / " + std::to_string(target));
  }
  const std::int64_t soon = NextSecond() + 30;
  Send("Expire In 30 Seconds", "setActiveQuestExpirationTime", std::to_string(soon));
  EXPECT_EQ(quest->GetExpirationTime(), soon);
  Send("Expire Now", "setActiveQuestExpirationTime", "0");

  GoTo({"<<", "Tutorial"}, "PlayerTutorial");
  const std::string step = GameCatalog::Catalogs::Instance().GetTutorialProgress().GetEntries()[0]->GetId();
  // Several rows have such a button, and the plain name finds the first, which is that of the
  // catalog's first entry.
  Send("active", "setActiveTutorialId", step);
  Expect("Active Tutorial: " + step);
  ExpectLocked("active");
  TakePicture("PlayerTutorial");
  // Finishing the lesson also ends its being active. Each button locks once its step is done, so
  // "end" opens again only through "un-end".
  Send("end", "addFinishedTutorial", step);
  Expect("Active Tutorial: ");
  ExpectLocked("end");
  Send("un-end", "removeFinishedTutorial", step);
  ExpectLocked("un-end");
}

TEST_F(Cheats, BattleSettingsAreStoredAtClosingAndReadAfterTheLogin) {
  GoTo({"Battle Options"}, "Battle");
  TakePicture("Battle");
  // A switch is labelled with its present value and a tap turns it over: "Player Is Blue/TRUE"
  // becomes false and "Dummy Units/FALSE" true. The default rules must be switched off before
  // single rules can be changed. The typed 9x9 is no number, and is stored as 10.
  Play(R"(tap "Player Is Blue/TRUE"
          tap "Fake LAG/-0.50"
          tap "Use Default Rules/TRUE"
          tap "Dummy Units/FALSE"
          tap "Units Speed/+0.25"
          tap "Battle Speed/TextField"
          type 9x9
          pass 0.1)");
  TakePicture("BattleRules");
  // Changes the eighth card, so that copying the first card to all has something to overwrite.
  Play(R"(tap "Default Cards/TRUE"
          tap >>#8)");
  TakePicture("BattleDeck");
  Play(R"(tap "Copy first card to all"
          tap "Set Max Level"
          tap X)");
  robot.WaitUntilGone("CheatsPopup");

  // Wipes the settings in memory. What the checks find after the reload can then come only from
  // what closing the popup stored.
  settings = {};
  Game::GameLogic::Instance()->Reload();
  WaitForReload();
  EXPECT_FALSE(settings.assignMainPlayerToFirstTeam);
  EXPECT_EQ(settings.simulatedSendDelay, 0);
  EXPECT_TRUE(settings.GetBattleConfiguration()->dummyUnits);
  EXPECT_EQ(settings.GetBattleConfiguration()->unitsSpeedMultiplier.ToFloat(), 1.25F);
  EXPECT_EQ(settings.GetBattleConfiguration()->battleSpeedMultiplier.ToFloat(), 10);
  EXPECT_EQ(settings.opponentLevel, 9);
  const auto cards = settings.GetOpponentDeckConfiguration().selectedCards;
  ASSERT_EQ(cards.size(), 8U);
  EXPECT_EQ(cards[7].definition, cards[0].definition);
  // A level beyond the last gives the highest definition, so 99 stands for the maximum of
  // whichever card this is.
  EXPECT_EQ(cards[7].definition->GetLevelDefinition(99), cards[7].levelDefinition);

  // The popup must also cope with a deck of fewer than 8 cards, and neither fill it up nor reach
  // past its end.
  settings.SetOpponentDeckConfiguration({{cards.begin(), cards.begin() + 5}});
  Open();
  Play("tap \"Battle Options\"\ntap \"Set Min Level\"");
  const auto fewer = settings.GetOpponentDeckConfiguration().selectedCards;
  ASSERT_EQ(fewer.size(), 5U);
  EXPECT_EQ(fewer[4].levelDefinition->GetLevel(), 0);
}

TEST_F(Cheats, TheAccountIsSwitchedOrStartedAnew) {
  GoTo({"Info"}, "Info");
  Expect("User Id: " + GameData::GetId());
  // The page may show the user's id but not the password.
  EXPECT_EQ(robot.List().find(Settings::Instance()->GetUserPassword()), std::string::npos);
  TakePicture("Info");
  GoTo({"<<", "Misc", "Switch User"}, "SwitchUser");
  Play("tap TextField\ntype grace\npass 0.1");
  TakePicture("SwitchUser");
  robot.Tap("Switch");
  robot.WaitUntil([] { return Settings::Instance()->GetUserId() == "grace"; }, "the new credentials");
  // Nothing was cleared since the start of the test, so this is the only cheat that the visit to
  // these pages has sent.
  EXPECT_EQ(requests, std::vector<std::string>{"cheatId=createNewUserPassword, parameters=grace"});
  WaitForReload();
  EXPECT_TRUE(GetPreferences().Has("GameSettingsDebugSettings"));

  // Moves the volumes and the automatic login away from their defaults, so that the reset by "New
  // Player" can be told from values that never changed. The volume is held in two places, and both
  // must follow.
  Settings::Instance()->SetMusicVolume(0);
  SoundManager::Instance()->SetMusicVolume(0);
  GameSocial::SocialManager::Instance()->SetAutoLogin(true);
  Open();
  Play("tap Player\ntap \"New Player\"");
  // Checked before the reload ends, as the login that follows brings a new id.
  EXPECT_EQ(Settings::Instance()->GetUserId(), "");
  WaitForReload();
  EXPECT_EQ(Settings::Instance()->GetMusicVolume(), 1);
  EXPECT_EQ(SoundManager::Instance()->GetMusicVolume(), 1);
  EXPECT_FALSE(GameSocial::SocialManager::Instance()->AutoLogin());
  EXPECT_FALSE(GetPreferences().Has("GameSettingsDebugSettings"));
}

class OnlineCheats : public OnlineMenuTest {};

TEST_F(OnlineCheats, AnUnknownUserLeavesTheAccountAlone) {
  std::string login = SampleReplies::Login();
  // The first login is already over, so the changed role counts only after the reload below.
  http.On("/v1/login", {.body = login.replace(login.find("PLAYER"), 6, "TESTER")});
  http.On("/v1/cheat", {.body = R"({"str":""})"});
  Game::GameLogic::Instance()->Reload();
  WaitForMenu();
  Play(R"(tap SettingsButton
          tap CheatsButton
          tap Misc
          tap "Switch User"
          tap TextField
          type nobody
          pass 0.1
          tap Switch
          pass 0.5
          expect CheatsPopup "User nobody not found")");
  // Id and password are compared together, since a switch of just one of them would lock the
  // player out.
  EXPECT_EQ(Settings::Instance()->GetUserId() + " " + Settings::Instance()->GetUserPassword(),
            std::string("ada ") + SampleReplies::PASSWORD);
}

TEST_F(Cheats, TheDeviceTheConsoleAndTheLanguagesAreTested) {
  GoTo({"Misc"}, "Misc");
  TakePicture("Misc");
  robot.Tap("Vibration Test");
  // The null device does nothing but count, which makes the vibration visible to a test.
  EXPECT_EQ(static_cast<NullDevice&>(GetDevice()).vibrations, 1);

  // A warning must not open the console, which would cover the popup and its button for the next
  // tap.
  GetLog().Warning("Only a warning");
  Play(R"(allow Test error
          tap "Log Error Test"
          pass 0.1
          expect ErrorsConsole "Error: Test error")");
  EXPECT_EQ(robot.List().find("[Reload]"), std::string::npos) << "the console covers the popup";
  TakePicture("ErrorsConsole");
  Play(R"(tap "Clear Log"
          tap >>
          tap "Change Language: Spanish-es")");
  EXPECT_EQ(LocalizationManager::Instance()->GetCurrentLanguage(), Language::es);

  Play(R"(tap "Localization Test"
          gone CheatsPopup
          pass 0.5
          expect LocalizationTestPopup "Español - Spanish [es]")");
  TakePicture("LocalizationTest");
  // One step forward and two back end at English, one before Spanish. Browsing only previews a
  // language; the game keeps Spanish until Change is tapped.
  Play(R"(tap LocalizationTestPopup/Next
          tap LocalizationTestPopup/Previous
          tap LocalizationTestPopup/Previous
          expect LocalizationTestPopup "English - English [en]")");
  EXPECT_EQ(LocalizationManager::Instance()->GetCurrentLanguage(), Language::es);
  robot.Tap("LocalizationTestPopup/Change");
  EXPECT_EQ(LocalizationManager::Instance()->GetCurrentLanguage(), Language::en);
}

}  // namespace
