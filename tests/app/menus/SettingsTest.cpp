// The settings with language and name, and the link to a games sign-in.

#include "engine/device/null/NullDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/input/EventSystem.h"
#include "foundation/sound/SoundManager.h"
#include "menus/settings/LanguageSelectorPopup.h"
#include "menus/settings/SettingsPopup.h"
#include "model/views/ViewCatalogs.h"
#include "server/account/SocialManager.h"
#include "tests/app/OnlineMenuTest.h"
#include "tools/robot/Sight.h"

using namespace Game;
using GameSocial::SocialManager;

namespace {

// The cast is unchecked and relies on the tests running with the null device.
NullDevice& TheDevice() { return static_cast<NullDevice&>(GetDevice()); }
// Goes by the "on" picture being visible. A row that isn't on screen therefore also reads as off,
// so the settings must be open when this is asked.
bool SwitchedOn(const std::string& row) { return !Robots::FindShown(row + "/Toggle/on").empty(); }
// Stands in for the fixture's Play in a test that creates its robots itself. What the steps print
// is dropped.
void FollowSteps(Robots::Robot& robot, const std::string& steps) {
  std::istringstream lines(steps);
  std::ostringstream output;
  RunSteps(robot, lines, output);
}

TEST(SettingsOverARestart, LanguageAndSwitchesAreAsThePlayerLeftThem) {
  // Declared before both robots, so the folder outlives them and is the one thing the second run
  // takes over from the first.
  const TemporaryFolder profiles;
  const Robots::RobotOptions options{.client = {.profilesFolder = profiles.GetPath()}};
  {
    // The inner block ends this robot before the next is created, which makes the second one a
    // true restart.
    Robots::Robot robot(options);
    // The language is refused once before it is accepted: after No the list must still mark
    // English, and after Yes the popup and the menu behind it must change at once.
    FollowSteps(robot, R"(wait MainScreen
tap SettingsButton
tap Sounds/Toggle
tap Vibration/Toggle
tap Music/Toggle
tap CameraShake/Toggle
tap LanguageButton
tap Languages/off
tap MessagePopup/No
gone MessagePopup
expect Languages/selected English
tap Languages/off
tap MessagePopup/Yes
gone MessagePopup
expect Languages/selected Español
expect SettingsPopup/LanguageButton Español
expect MainScreen Batalla)");
    robot.Expect("SettingsPopup/Id", "ID de jugador: " + GamePlayer::GameData::GetId());
    // The one switch for sounds silences both the interface and the effects.
    EXPECT_EQ(SoundManager::Instance()->GetUIVolume(), 0);
    EXPECT_EQ(SoundManager::Instance()->GetFXVolume(), 0);
    EXPECT_EQ(SoundManager::Instance()->GetMusicVolume(), 0);
    robot.End();
  }
  Robots::Robot robot(options);
  FollowSteps(robot, "wait MainScreen\ntap SettingsButton\npass 0.3\nexpect SettingsPopup Ajustes");
  EXPECT_EQ(SoundManager::Instance()->GetFXVolume(), 0);
  EXPECT_EQ(SoundManager::Instance()->GetMusicVolume(), 0);
  for (const char* row : {"Music", "Sounds", "Vibration", "CameraShake"})
    EXPECT_FALSE(SwitchedOn(row)) << row;

  // Two of the four switches are turned back on. Reopening the popup then shows whether each row
  // follows its own setting.
  FollowSteps(robot, R"(tap Music/Toggle
tap CameraShake/Toggle
back
gone SettingsPopup
tap SettingsButton
pass 0.3)");
  EXPECT_EQ(SoundManager::Instance()->GetMusicVolume(), 1);
  EXPECT_TRUE(SwitchedOn("Music") && SwitchedOn("CameraShake"));
  EXPECT_FALSE(SwitchedOn("Sounds") || SwitchedOn("Vibration"));
  robot.End();
}

using SettingsOnline = OnlineMenuTest;

TEST_F(SettingsOnline, APlayerWithoutASignInServiceHasPagesButNoCheatsOrLink) {
  // This is the loaded resource that the popup is made from, so the addresses must be set before
  // the settings are opened.
  const auto stored =
      GetResources().Load<SceneNode>("UI/Popups/SettingsPopup")->GetComponent<SettingsPopup>();
  TypeOf<SettingsPopup>().FindMember("supportURL")->Set(stored, "https://example.org/support");
  TypeOf<SettingsPopup>().FindMember("tosURL")->Set(stored, "https://example.org/terms");
  Play("tap SettingsButton\ntap SupportButton\ntap TermsButton\ntap CopyButton");
  EXPECT_EQ(TheDevice().openedWebPages,
            (std::vector<std::string>{"https://example.org/support", "https://example.org/terms"}));
  EXPECT_TRUE(Robots::FindShown("PrivacyButton").empty()) << "It has no address";
  // The copied text is the bare player id, without the label that the popup shows before it.
  EXPECT_EQ(TheDevice().clipboard, "ada");
  robot.Expect("FloatingMessage", "Player ID copied");
  EXPECT_TRUE(Robots::FindShown("CheatsButton").empty());
  // The switch stays visible in its off state, but can't be pressed.
  EXPECT_FALSE(Robots::FindShown("SignIn/Toggle/off").at(0)->GetComponent<Button>()->interactable);
}

TEST_F(SettingsOnline, ANameIsTrimmedAndSentOnlyWhenItIsNew) {
  http.On("/v1/player/name", {});
  Play("tap SettingsButton\ntap ChangeNameButton\ntap NameInput");
  // A no-break space and an ideographic space are blank too, so nothing remains after trimming and
  // the error must appear. Typing has to clear it at once, hence the 0 seconds.
  Play("type \" \u00A0\u3000 \"\ntap ContinueButton");
  Play("wait ChangeNamePopup/Error 1\ntap NameInput\ntype Ada\ngone ChangeNamePopup/Error 0");

  const auto frame = Robots::FindShown("ChangeNamePopup/Frame").at(0);
  const float before = frame->GetTransform().GetPosition().y;
  TheDevice().keyboardHeight = 800;
  robot.Pass(0.05);
  // The frame rises by half of the keyboard's height, 800 / 2 = 400. Dividing by the scale turns
  // the world distance into canvas units.
  EXPECT_NEAR((frame->GetTransform().GetPosition().y - before) / Canvas::SCALE, 400, 1);
  // The player is already called Ada, so this closes the popup without sending a request.
  Play("tap ContinueButton\ngone ChangeNamePopup");

  // Typing works without a tap because the input has the focus when the popup opens. The text is
  // cut before "too long", and the blanks this leaves at the end must go as well.
  Play("tap ChangeNameButton\npass 0.3\ntype \" \u3000Señora Ada\u2003    too long\"");
  // Enter confirms the name just as the button does.
  EventSystem::GetCurrent()->GetFocused()->OnKey(Key::Enter);
  robot.WaitUntilGone("ChangeNamePopup");
  robot.PressAt({20, 960});  // beside the frame, whose shade lets the finger through to the blocker
  robot.Release();
  Play("gone SettingsPopup\nexpect ProfileButton \"Señora Ada\"");
  WaitForServer();
  // One request in all: neither the blank name nor the unchanged one was sent.
  EXPECT_EQ(Sent("/v1/player/name"), std::vector<std::string>{R"({"name":"Señora Ada"})"});
}

TEST_F(SettingsOnline, ALanguageWithoutTextsIsLoggedAndChangesNothing) {
  const std::string shipped = GetResources().Load<TextResource>("Catalogs/ViewCatalogs")->GetText();
  robot.Allow("There are no texts for the language");
  std::string unused;  // a code that the game knows, but has no texts for
  // Looks for a member of the enum without an entry among the languages on offer. If there are
  // several, the last one is used.
  for (const auto& member : EnumTable(Solvane::Language{}))
    if (!GameCatalog::ViewCatalogs::Instance().GetLanguages().FindById(member.name)) unused = member.name;
  // The first code isn't in the enum at all, the second is known but has no texts. Both must end
  // the same way.
  for (const std::string& id : {std::string("xx"), unused}) {
    std::string views = shipped;
    // The 7 skips the characters before the code itself, so exactly the two letters "es" are
    // exchanged. Each round starts from a fresh copy of the shipped text.
    views.replace(views.find(R"("Id": "es")") + 7, 2, id);
    GameCatalog::ViewCatalogs::LoadFromJson(views, GameCatalog::Catalogs::Instance());
    UIManager::Instance()->ShowPopup(LanguageSelectorPopup::POPUP_NAME);
    Play("tap Languages/off\ntap MessagePopup/Yes\ngone MessagePopup\nexpect Languages/selected English");
    Play("back\ngone LanguageSelectorPopup");
  }
}

/// A sign-in that lasts until the test ends it.
struct SlowSignIn final : GameSocial::ISocial {
  bool IsAuthenticated() const override { return signedIn; }
  bool IsBusy() const override { return bool(pending); }
  std::string GetSocialUserId() const override { return "social-7"; }
  std::string GetSocialUserAuthenticationToken() const override { return "sign-in-token"; }
  void Authenticate(OnAuthenticated onAuthenticated) override { pending = std::move(onAuthenticated); }
  void SignOut() override { signedIn = false; }
  void Finish(bool success) {
    // Set before the callback runs, so that code called from it already sees the new state.
    signedIn = success;
    // The callback is taken out before it is called, so IsBusy is false by then and a new sign-in
    // begun inside it isn't wiped. Finish needs a sign-in that is pending.
    std::exchange(pending, nullptr)(success);
  }

  OnAuthenticated pending;
  bool signedIn = false;
};

class GamesSignIn : public OnlineMenuTest {
protected:
  static constexpr char QUERY[] = "/v1/query_google_play_services";
  static constexpr char LINK[] = "/v1/link_google_play_services";

  void SetUp() override {
    OnlineMenuTest::SetUp();
    auto owned = std::make_unique<SlowSignIn>();
    // The plain pointer is taken before ownership moves to the manager, and is good for as long as
    // the manager keeps the service.
    service = owned.get();
    // The service is added before the settings open, since without one their switch can't be
    // pressed.
    SocialManager::Instance()->AddService(std::move(owned));
    robot.Tap("SettingsButton");
  }
  // Starts from a switch that is off. It returns when the waiting popup has gone, not merely when
  // the service has answered.
  void SignIn(bool success) {
    Play("tap SignIn/Toggle\nwait WaitingServerPopup");
    service->Finish(success);
    robot.WaitUntilGone("WaitingServerPopup");
  }

  SlowSignIn* service = nullptr;
};

TEST_F(GamesSignIn, AFreeOneIsLinkedToThisAccount) {
  // A failed sign-in must leave the switch off and ask the server nothing.
  SignIn(false);
  EXPECT_FALSE(SwitchedOn("SignIn"));
  EXPECT_TRUE(Sent(QUERY).empty());

  http.On(QUERY, {.body = R"({"found":false})"});
  http.On(LINK, {.body = R"({"userId":"ada","password":"unused"})"});
  SignIn(true);
  EXPECT_EQ(Sent(LINK), std::vector<std::string>{R"({"token":"sign-in-token"})"});
  EXPECT_TRUE(SwitchedOn("SignIn") && SocialManager::Instance()->AutoLogin());
  EXPECT_TRUE(Robots::FindShown("MessagePopup").empty());

  // The same switch, now on, signs out and also ends the automatic login.
  robot.Tap("SignIn/Toggle");
  EXPECT_FALSE(service->signedIn || SocialManager::Instance()->AutoLogin());
}

TEST_F(GamesSignIn, AnotherAccountsSwitchesToItOnlyAfterAYes) {
  http.On(QUERY, {.body = R"({"found":true,"userId":"bo","player":{"name":"Bo","progress":{"level":6}}})"});
  http.On(LINK, {.body = R"({"userId":"bo","password":"bos-password"})"});
  SignIn(true);
  // The server counts levels from 0, so its 6 is told to the player as level 7.
  robot.Expect(
      "MessagePopup",
      "This sign-in belongs to Bo, level 7. Switch to that account? You will leave this one behind.");
  Play("tap MessagePopup/No\ngone MessagePopup");
  EXPECT_TRUE(Sent(LINK).empty());
  // After a No the player stays signed in, though nothing was linked. The tap below signs out, so
  // that SignIn can start afresh.
  EXPECT_TRUE(SwitchedOn("SignIn"));

  robot.Tap("SignIn/Toggle");
  SignIn(true);
  Play("tap MessagePopup/Yes\nwait MessagePopup/BtnOk");
  // Still the single login from the start: the account changes only after the player has confirmed
  // the last message.
  EXPECT_EQ(Sent("/v1/login").size(), 1U);
  Play("tap MessagePopup/BtnOk\nwait LoadingScreen\nwait MainScreen");
  EXPECT_TRUE(Sent("/v1/login").at(1).starts_with(R"({"loginId":"bo","password":"bos-password")"))
      << Sent("/v1/login").at(1);
  EXPECT_FALSE(ShowingAnyPopup());
}

TEST_F(GamesSignIn, AFailedLinkSignsOutAlthoughTheSettingsHaveClosed) {
  int reports = 0;
  const auto listening = GetLog().onMessage.Subscribe(
      [&](LogLevel, const std::string& line) { reports += line.starts_with("Error linking account: "); });
  robot.Allow("Error linking account: ");
  robot.Allow("500");
  http.On(QUERY, {.body = R"({"found":false})"});
  http.On(LINK, {.status = 500});
  SignIn(true);
  // The failed link leads to a reload, which closes the settings before the result is checked.
  Play("wait LoadingScreen\nwait MainScreen");
  EXPECT_EQ(reports, 1);
  EXPECT_FALSE(service->signedIn || SocialManager::Instance()->AutoLogin() || ShowingAnyPopup());
}

TEST_F(GamesSignIn, OneThatEndsAfterAReloadIsTakenBackUnlessItWasLinkedBefore) {
  for (const bool linked : {false, true}) {
    // Decides what a late answer means: without an earlier link it must be undone, with one it
    // must be kept.
    SocialManager::Instance()->SetAutoLogin(linked);
    Play("tap SignIn/Toggle\nwait WaitingServerPopup");
    GameLogic::Instance()->Reload();
    Play("wait LoadingScreen\nwait MainScreen");
    // The answer arrives after the reload, when the popup that asked for it no longer exists.
    service->Finish(true);
    // Opens the settings for the checks, and leaves them open for the tap that starts the second
    // round.
    robot.Tap("SettingsButton");
    EXPECT_EQ(SwitchedOn("SignIn"), linked);
    EXPECT_EQ(SocialManager::Instance()->AutoLogin(), linked);
  }
}

}  // namespace
