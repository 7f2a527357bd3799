// From the splash to the menu, offline and against a server that fails in every way.

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/device/null/NullDevice.h"
#include "engine/preferences/Preferences.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/FrameClock.h"
#include "engine/sound/Sound.h"
#include "engine/sound/null/NullSoundDevice.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/window/Window.h"
#include "model/catalogs/CatalogCache.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "server/account/Settings.h"
#include "tasks/triggers/TaskTriggersService.h"
#include "tests/app/ClientTest.h"
#include "tests/server/SampleReplies.h"
#include "tests/server/TestHttpServer.h"
#include "ui/framework/UIManager.h"

using namespace Solvane;
using namespace std::chrono_literals;
using Game::GameLogic;
using Game::GameState;
using GamePlayer::GameData;

namespace {

constexpr char LOGIN_PATH[] = "/v1/login";
// The last part, c1, is also the id under which the cache holds this catalog.
constexpr char CATALOG_PATH[] = "/v1/catalog/c1";

// Lets frames pass until the game reaches a state, whose name tells in a failure what was awaited.
void WaitForState(Robots::Robot& robot, GameState state) {
  robot.WaitUntil([&] { return GameLogic::Instance()->GetState() == state; }, EnumText(state));
}

class OfflineStart : public ClientTest {};

TEST_F(OfflineStart, GoesThroughSplashAndLoadingToTheMenu) {
  robot.Wait("SolvaneSplashScreen");
  robot.Pass(0.1);
  EXPECT_FALSE(static_cast<NullSoundDevice&>(GetSound().GetDevice()).sounds.empty());
  robot.Wait("LoadingScreen");
  const double loadingStart = GetTime().GetUnscaledTime();
  // The splash takes about 2.3 seconds, counted from the client's start.
  EXPECT_NEAR(loadingStart, 2.3, 0.1);
  robot.Expect("LoadingScreen/Version", "v1.0.0 Fake");
  robot.Wait("MainScreen");
  // Loading must stay visible for about half a second, even though offline answers come quickly.
  EXPECT_GT(GetTime().GetUnscaledTime() - loadingStart, 0.48);
  EXPECT_EQ(GameLogic::Instance()->GetState(), GameState::Main);
  EXPECT_EQ(GameSettings::Settings::Instance()->GetUserId(), GameData::GetId());
  EXPECT_FALSE(GameData::GetPlayer()->GetDeck()->GetOwnedCards().empty());
}

TEST_F(OfflineStart, AReloadClosesEverythingAndTellsOfLastingTrouble) {
  WaitForState(robot, GameState::Main);
  UIManager& ui = *UIManager::Instance();
  std::vector<UIPopupResult> results;
  // Each popup adds its result when it closes, so three entries of Cancel prove that the reload
  // closed all three and told their callers.
  for (int i = 0; i < 3; ++i)
    ui.ShowPopup("WaitingServerPopup", [&](UIPopup&, UIPopupResult result) { results.push_back(result); });
  ui.keysEnabled = false;
  GameData::GetConnectionStats().IncrementMatchmakingErrors();
  GameData::GetConnectionStats().IncrementMatchmakingErrors();
  GameLogic::Instance()->Reload();
  robot.Wait("Empty");
  robot.Wait("LoadingScreen");
  EXPECT_EQ(results, std::vector(3, UIPopupResult::Cancel));
  EXPECT_TRUE(ui.keysEnabled);

  // With the two above this makes three matchmaking errors, and now the reload must end in a
  // message.
  GameData::GetConnectionStats().IncrementMatchmakingErrors();
  GameLogic::Instance()->Reload();
  robot.Pass(1);
  GameLogic::Instance()->Reload();  // must not close the popup of the first one
  robot.Pass(1);
  robot.Expect("MessagePopup", "No connection");
  robot.Tap("MessagePopup/Close");
  robot.Wait("MainScreen");
}

TEST_F(OfflineStart, ABattleKeepsTheScreenAwakeAndDragsFinelyUntilAReloadDropsIt) {
  using namespace GameBattle;
  WaitForState(robot, GameState::Main);
  // Both are references, so later checks read the present values. The menu's threshold is copied,
  // to compare with it after the reload.
  const bool& screenSleep = static_cast<NullDevice&>(GetDevice()).screenSleep;
  const int& dragThreshold = EventSystem::GetCurrent()->pixelDragThreshold;
  const int menuThreshold = dragThreshold;

  BattleConnectionClient::Instance()->SetConnectorType(BattleConnectionConnectorType::Singleplayer);
  GameLogic::Instance()->FindBattle({"MapTraining", ""}, GameData::GetPlayer()->GetDeck(), nullptr);
  robot.WaitUntil([] { return BattleLogic::Instance()->GetState() == BattleState::Playing; }, "the battle",
                  20);
  EXPECT_FALSE(screenSleep);
  EXPECT_LT(dragThreshold, menuThreshold);
  EXPECT_TRUE(GetScenes().Get("MapTraining"));

  GameLogic::Instance()->Reload();
  robot.Wait("MainScreen");
  EXPECT_TRUE(screenSleep);
  EXPECT_EQ(dragThreshold, menuThreshold);
  EXPECT_FALSE(GetScenes().Get("MapTraining"));
  EXPECT_EQ(BattleLogic::Instance()->GetState(), BattleState::None);
}

TEST(DeveloperKeys, ShiftAndRReloadsOnlyWithDev) {
  for (const bool dev : {false, true}) {
    Robots::Robot robot({.client = {.dev = dev}});
    WaitForState(robot, GameState::Main);
    // No key is released in between, so Shift still counts as held when the r arrives.
    for (const Key key : {Key::Shift, Key{'r'}})
      static_cast<NullWindow&>(GetWindow())
          .events.push_back({.kind = WindowEvent::Kind::KeyDown, .key = key});
    robot.Pass(0.2);
    EXPECT_EQ(GameLogic::Instance()->GetState(), dev ? GameState::Loading : GameState::Main);
    robot.End();
  }
}

/// A client with an empty profile whose server answers well, until a test says otherwise.
struct OnlineClient {
  OnlineClient() {
    // The server is polled within the client's own frames, so it answers only while the robot lets
    // time pass.
    GetHost().AddToFrame(FrameStep::Input, [this] { http.Poll(); });
    http.On(LOGIN_PATH, {.body = SampleReplies::Login()});
    http.On(CATALOG_PATH, {.body = catalog});
  }

  // Waits for the splash first, since the switch to loading is made from that state.
  void SkipSplash() {
    WaitForState(robot, GameState::Splash);
    GameLogic::Instance()->SwitchToState(GameState::Loading);
  }
  /// Waits for the message popup, and closes it by a button.
  void Answer(const std::string& text, const std::string& button) {
    robot.Wait("MessagePopup");
    robot.Expect("MessagePopup", text);
    const Ref<UIPopup> popup = UIManager::Instance()->GetTopPopup();
    robot.Tap("MessagePopup/" + button);
    // Without this wait, the next look for a message popup could find the one that is just
    // closing.
    robot.WaitUntil([&] { return !popup; }, "the popup to close");
  }
  // Counts from the start, or from the last time a test cleared the list.
  int CountRequests(const std::string& path) const {
    return int(std::ranges::count(http.requests, path, &TestHttpServer::Request::path));
  }

  // The order of these members matters: the robot needs the server's address, and the catalog is
  // loaded through the resources of the client that the robot has started. The constructor's body,
  // which hands the catalog to the server, runs after all three.
  TestHttpServer http;
  Robots::Robot robot{{.client = {.server = http.GetUrl()}}};
  const std::string catalog = GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText();
};

class OnlineStart : public testing::Test, protected OnlineClient {
protected:
  void TearDown() override { robot.End(); }
};

TEST_F(OnlineStart, MakesAnAccountAndLaterUsesItAndTheCachedCatalog) {
  robot.Wait("LoadingScreen");
  robot.Pass(0.1);
  robot.Expect("LoadingScreen/Version", "v1.0.0");
  robot.Wait("MainScreen");
  EXPECT_EQ(GameData::GetPlayer()->GetName(), "Ada");
  EXPECT_NE(http.requests.at(0).body.find(R"("clientVersion":20)"), std::string::npos);
  EXPECT_TRUE(TaskTriggersService::Instance().IsFirstRun("Post3rdBattle"));

  // From here on the replies hold an empty password. The later requests can therefore carry the
  // right one only if the client kept it from the first reply. The size is lessened by 1 for the
  // array's closing zero.
  std::string withoutPassword = SampleReplies::Login();
  withoutPassword.replace(withoutPassword.find(SampleReplies::PASSWORD),
                          std::size(SampleReplies::PASSWORD) - 1, "");
  http.On(LOGIN_PATH, {.body = withoutPassword});
  // Counting begins at 2 because the first start has already logged in once.
  for (int login = 2; login <= 3; ++login) {
    GameLogic::Instance()->Reload();
    robot.Wait("MainScreen");
    EXPECT_NE(http.requests.back().body.find(SampleReplies::PASSWORD), std::string::npos);
    EXPECT_EQ(CountRequests(LOGIN_PATH), login);
  }
  // Three starts, one download: the second and third took the catalog from the cache.
  EXPECT_EQ(CountRequests(CATALOG_PATH), 1);
}

TEST_F(OnlineStart, APlayerGetsNeitherCheatsNorStoredDeveloperSettings) {
  // One setting comes from the stored preferences here, and the same one is set in memory further
  // down. Neither may survive for a player with a real server.
  GetPreferences().SetText("GameSettingsDebugSettings", R"({"drawDebugHud":true})");
  SkipSplash();
  robot.Wait("MainScreen");
  GameSettings::Settings::debugSettings.drawDebugHud = true;  // as a tester leaves them who switches the user
  GameBattle::BattleLogic::Instance()->SetAutoplay(true);
  GameLogic::Instance()->Reload();
  robot.Wait("MainScreen");
  EXPECT_FALSE(GameBattle::BattleLogic::Instance()->AutoPlay());
  EXPECT_FALSE(GameSettings::Settings::debugSettings.drawDebugHud);
  robot.Tap("SettingsButton");
  robot.Pass(0.5);
  // Shows that the settings are open, without which the missing cheats button would prove nothing.
  EXPECT_NE(robot.List().find("SettingsPopup"), std::string::npos);
  EXPECT_EQ(robot.List().find("CheatsButton"), std::string::npos);
}

TEST_F(OnlineStart, ATutorialThatTheServerHasSwitchedOffLeavesNoLastStep) {
  const std::string constant = R"("TutorialAvailable","Value":)";
  std::string changed = catalog;
  // Replaces the six characters of "true", quotes included, that follow the constant's name.
  changed.replace(changed.find(constant + R"("true")") + constant.size(), 6, R"("false")");
  http.On(CATALOG_PATH, {.body = changed});
  for (int loading = 0; loading < 2; ++loading) {
    WaitForState(robot, GameState::Main);
    // Must be 1 after both loadings: the step counts as done, and loading again does not add to
    // it.
    EXPECT_EQ(TaskTriggersService::Instance().GetTaskTriggersTimesCompleted("Post3rdBattle"), 1);
    GameLogic::Instance()->Reload();
  }
}

TEST_F(OnlineStart, EveryFailedLoginIsToldAndTriedAgain) {
  using enum TestHttpServer::Fault;
  const std::string notice = R"({"serverStatus": {"status": "Down", "statusDescription": "TID_loading"}})";
  // Each row holds a reply, the popup's text, the button that answers it, and the count of login
  // errors expected while that popup is open. The count rises to 6 with the first six rows, and
  // stays there for a server's notice and for refused credentials.
  const struct {
    TestHttpServer::Reply reply;
    std::string text, button;
    int loginErrors;
  } failures[] = {
      {{.fault = Dropped}, "No connection", "BtnOk", 1},
      {{.body = SampleReplies::Login(), .fault = Cut}, "No connection", "Close", 2},
      {{.status = 500}, "No connection", "BtnOk", 3},
      {{.status = 409}, "No connection", "Close", 4},
      {{.body = "<html>"}, "No connection", "BtnOk", 5},
      {{.body = "{}"}, "No connection", "BtnOk", 6},
      {{.body = notice}, "Loading", "BtnOk", 6},
      {{.status = 401}, "Login failed", "No", 6},
  };
  // These two rows leave errors in the log, which would otherwise fail the test.
  robot.Allow("Not valid JSON");
  robot.Allow("The login reply lacks");
  // The replies are used up one by one in this order. After the last, the good reply set by the
  // constructor holds again.
  for (const auto& failure : failures) http.Once(LOGIN_PATH, failure.reply);
  SkipSplash();
  for (const auto& failure : failures) {
    robot.Wait("MessagePopup");
    EXPECT_EQ(GameData::GetConnectionStats().GetLoginErrors(), failure.loginErrors);
    // No catalog may be asked for before a login has succeeded.
    EXPECT_EQ(CountRequests(CATALOG_PATH), 0);
    Answer(failure.text, failure.button);
  }
  robot.Wait("MainScreen");
  // Eight failures and the login that succeeds make nine requests. Success also sets the error
  // count back to 0.
  EXPECT_EQ(CountRequests(LOGIN_PATH), std::size(failures) + 1);
  EXPECT_EQ(GameData::GetConnectionStats().GetLoginErrors(), 0);
}

TEST_F(OnlineStart, RefusedCredentialsAreDeletedOnlyWhenThePlayerAgrees) {
  WaitForState(robot, GameState::Splash);
  GameSettings::Settings::Instance()->SetUserIdAndPassword("former", "forgotten");
  // Two refusals, one for each answer the player gives below.
  http.Once(LOGIN_PATH, {.status = 401});
  http.Once(LOGIN_PATH, {.status = 401});
  SkipSplash();
  robot.Wait("MessagePopup");
  robot.Expect("MessagePopup", "Authentication error, invalid Credentials\nDo you want to delete them?");
  Answer("Login failed", "No");
  Answer("Login failed", "Yes");
  robot.Wait("MainScreen");
  // Request 0 was the first refusal. After "No", request 1 still sends the old password; after
  // "Yes", request 2 sends empty credentials, which brings a new account.
  EXPECT_NE(http.requests.at(1).body.find("forgotten"), std::string::npos);
  EXPECT_NE(http.requests.at(2).body.find(R"("loginId":"","password":"")"), std::string::npos);
  EXPECT_EQ(GameSettings::Settings::Instance()->GetUserId(), "ada");
}

TEST_F(OnlineStart, ARefusedVersionStaysUnderTheUpdatePopup) {
  // This reply stays in force, so any further login would be refused too, and would show in the
  // count below.
  http.On(LOGIN_PATH, {.status = 400, .body = "Invalid client version 20"});
  SkipSplash();
  robot.Wait("UpdateGamePopup");
  robot.Back();
  robot.Pass(2);
  // With no time to wait, the popup must still be there after the back key and two seconds.
  robot.Wait("UpdateGamePopup", 0);
  EXPECT_EQ(GameLogic::Instance()->GetState(), GameState::Loading);
  EXPECT_EQ(CountRequests(LOGIN_PATH), 1);
  EXPECT_EQ(GameData::GetConnectionStats().GetLoginErrors(), 0);
}

TEST_F(OnlineStart, ACancelledLoginIsRepeatedWithoutAPopup) {
  // Keeps the request open, so that there is a login in progress to cancel.
  http.On(LOGIN_PATH, {.fault = TestHttpServer::Fault::Silence});
  SkipSplash();
  robot.WaitUntil([&] { return CountRequests(LOGIN_PATH) == 1; }, "the login");
  GameServer::Server::Instance()->CancelAllActions();
  robot.WaitUntil([&] { return CountRequests(LOGIN_PATH) == 2; }, "the second login");
  EXPECT_FALSE(UIManager::Instance()->ShowingAnyPopup());
  // Only now may a login succeed; the missing popup was checked while the second one was still
  // waiting.
  http.On(LOGIN_PATH, {.body = SampleReplies::Login()});
  robot.Wait("MainScreen");
}

TEST_F(OnlineStart, ALoginWhoseReplyIsOldIsRepeatedWithTheNewAccount) {
  // How far the clock jumps while the login waits, and how many logins must follow. After 20
  // seconds the reply still counts; an hour forward or backward makes it too old, and the client
  // asks again.
  const std::pair<std::chrono::seconds, int> cases[] = {{20s, 1}, {1h, 2}, {-1h, 2}};
  SkipSplash();
  for (const auto& [change, logins] : cases) {
    SCOPED_TRACE(change.count());
    robot.Wait("MainScreen");
    // Empty credentials make the next login ask for a new account, and the cleared list lets each
    // case count from zero.
    GameSettings::Settings::Instance()->SetUserIdAndPassword("", "");
    http.requests.clear();
    http.On(LOGIN_PATH, {.fault = TestHttpServer::Fault::Silence});
    GameLogic::Instance()->Reload();
    robot.WaitUntil([&] { return CountRequests(LOGIN_PATH) == 1; }, "the login");
    RunClockWithFrames(GetTime().GetNow() + change);
    // Also answers the request that is still waiting, as the case with a single login shows.
    http.On(LOGIN_PATH, {.body = SampleReplies::Login()});
    robot.Wait("MainScreen");
    EXPECT_EQ(CountRequests(LOGIN_PATH), logins);
    const auto newAccounts = std::ranges::count_if(http.requests, [](const auto& request) {
      return request.body.find(R"("loginId":"","password":"")") != std::string::npos;
    });
    // A repeated login must use the account from the reply that came too late. Sending empty
    // credentials again would make a second account.
    EXPECT_EQ(newAccounts, 1);
  }
}

TEST_F(OnlineStart, AFailedCatalogReloadsAndIsToldTheThirdTime) {
  robot.Allow("Not valid JSON");
  // Three different failures: an error status, a reply cut short and a text that is no JSON. The
  // first two reload without a word, and the third brings the popup.
  http.Once(CATALOG_PATH, {.status = 500});
  http.Once(CATALOG_PATH, {.body = catalog, .fault = TestHttpServer::Fault::Cut});
  http.Once(CATALOG_PATH, {.body = "<html>"});
  SkipSplash();
  robot.Wait("MessagePopup");
  EXPECT_EQ(CountRequests(CATALOG_PATH), 3);
  Answer("No connection", "BtnOk");
  robot.Wait("MainScreen");
  // Each failed catalog leads to a new start with its own login, so three failures and the success
  // make four.
  EXPECT_EQ(CountRequests(LOGIN_PATH), 4);
}

TEST_F(OnlineStart, ACatalogThatCannotBeInstalledLeavesTheCache) {
  robot.Allow("Loading failed");
  // Valid JSON, but with nothing in it beyond the id, so it can be read and yet not installed. The
  // server's first reply is the same.
  GameCatalog::CatalogCache::SaveToCache("c1", R"({"Id": "c1"})");
  http.Once(CATALOG_PATH, {.body = R"({"Id": "c1"})"});
  SkipSplash();
  // The first failure comes from the cache, without a download, and the second from the downloaded
  // copy. Both times the cache must be empty afterwards, or every later start would fail on the
  // same catalog. The third try gets the full one.
  for (const int downloads : {0, 1}) {
    robot.Wait("MessagePopup");
    EXPECT_EQ(CountRequests(CATALOG_PATH), downloads);
    EXPECT_EQ(GameCatalog::CatalogCache::GetFromCache("c1"), nullptr);
    Answer("No connection", "BtnOk");
  }
  robot.Wait("MainScreen");
}

TEST_F(OnlineStart, APopupThatAReloadClosesStartsNoLoginOfItsOwn) {
  http.Once(LOGIN_PATH, {.fault = TestHttpServer::Fault::Dropped});
  SkipSplash();
  robot.Wait("MessagePopup");
  GameLogic::Instance()->Reload();
  robot.Wait("MainScreen");
  // One dropped login and one from the reload. A third would mean that the closed popup had also
  // tried again.
  EXPECT_EQ(CountRequests(LOGIN_PATH), 2);
}

/// Reloads so many frames into the start, and says whether the loading had finished by then.
bool ReloadAfterFrames(Robots::Robot& robot, int frames) {
  SCOPED_TRACE("frame " + std::to_string(frames));
  WaitForState(robot, GameState::Splash);
  GameLogic& game = *GameLogic::Instance();
  // With 0 frames the reload comes during the splash itself. With 1 it follows the switch at once,
  // before a frame has passed, and with 5 it comes after four.
  if (frames > 0) game.SwitchToState(GameState::Loading);
  robot.Pass(std::max(frames - 1, 0) * Robots::Robot::FRAME);
  const bool finished = GameData::GetPlayer() != nullptr;
  game.Reload();
  // The reload must leave no request behind whose answer could reach the new start.
  EXPECT_TRUE(GameServer::Server::Instance()->IsIdle());

  WaitForState(robot, GameState::Main);
  const auto player = GameData::GetPlayer();
  // Time for a late answer from before the reload to do harm, which would show as another state or
  // another player object.
  robot.Pass(0.25);
  EXPECT_EQ(game.GetState(), GameState::Main);
  EXPECT_EQ(GameData::GetPlayer(), player);
  EXPECT_TRUE(GameServer::Server::Instance()->IsLoggedIn());
  robot.End();
  return finished;
}

TEST(ReloadDuringTheStart, EndsInTheMenuFromEveryFrame) {
  // Goes one frame further with a fresh client each time, and stops once loading had finished
  // before the reload. So every step of the start is met, however many frames it takes.
  for (int frames = 0;; ++frames)
    if (OnlineClient client; ReloadAfterFrames(client.robot, frames)) break;
}

TEST(ReloadDuringTheStart, DropsTheOfflineServersLateAnswers) {
  // Both must fall before the loading has finished, or no answer would be outstanding.
  for (const int frames : {5, 20}) {
    Robots::Robot robot;
    EXPECT_FALSE(ReloadAfterFrames(robot, frames));
  }
}

}  // namespace
