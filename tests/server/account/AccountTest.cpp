/*
 * Checks what the client keeps of an account on the disk and how it signs in. Settings write the
 * credentials and other values to the profile folder, and a fresh Preferences on that folder reads
 * them back, so the checks see the file and not the memory. Restart builds the settings from the
 * disk again, while LogInAsStored sends their credentials to the fixture's HTTP server, whose
 * queued replies decide the outcome.
 */
#include "server/account/LocalProperties.h"
#include "server/account/Settings.h"
#include "server/account/SocialManager.h"
#include "server/analytics/AnalyticsManager.h"
#include "tests/server/WebServerTest.h"

namespace GameSettings {
namespace {

using namespace GantryEngine;
namespace fs = std::filesystem;

class AccountTest : public WebServerTest {
protected:
  /// Makes the settings anew from what is on the disk.
  void Restart() {
    if (settings) DestroyNow(Ref<SceneNode>(&settings->GetNode()));
    // The text comes from a second Preferences on the same folder, so a change that was not saved
    // is lost here. It must be in place before the new settings are created.
    GetPreferences().SetText("gameSettings", Preferences(profile).GetText("gameSettings"));
    settings = Place("Managers/Settings")->GetComponent<Settings>();
  }

  /// Logs in with the stored credentials, stores the reply's and reports the outcome, as loading does.
  void LogInAsStored() {
    // The callbacks refer to locals of this method, so Settle has to run them to their end before
    // it returns.
    auto& analytics = *GameAnalytics::AnalyticsManager::Instance();
    server->Login(
        {settings->GetUserId(), settings->GetUserPassword(), 20, "ANDROID"},
        [&](const GamePlayer::LoginActionResponse& reply) {
          settings->SetUserIdAndPassword(reply.GetLoginId(), reply.GetPassword());
          analytics.PlayerLogin(reply.GetLoginId(), reply.GetUserRole(), server->GetUrl(),
                                *reply.GetPlayer());
        },
        [&](auto type, const std::string& text) {
          analytics.PlayerLoginError("ada", 20, server->GetUrl(), type, text);
        });
    Settle();
  }

  const fs::path profile = GetPreferences().GetFolder();
  const fs::path keyFile = profile / "secret.key";
  Ref<Settings> settings = Place("Managers/Settings")->GetComponent<Settings>();
};

TEST_F(AccountTest, SecretsReachNeitherTheLogNorTheProfileAndSurviveARestart) {
  LogInAsStored();
  const std::string sound = SampleReplies::Login();
  // Each cut ends the JSON one character later, up to the name userRole. Once goes ahead of the
  // reply set by On, so the login after the loop could get the whole reply again.
  for (std::size_t cut = 0; cut < sound.find("userRole"); ++cut) {
    http.Once("/v1/login", {.body = sound.substr(0, cut)});
    LogInAsStored();
  }
  http.Once("/v1/login", {500, sound});
  LogInAsStored();
  http.Once("/v1/login", {401, "telling-password is not it"});
  LogInAsStored();
  Restart();
  LogInAsStored();
  EXPECT_TRUE(http.requests.back().body.starts_with(R"({"loginId":"ada","password":"telling-password")"));
  http.Once("/v1/player/tutorial/end", {401, "telling-token has expired"});
  server->EndTutorial({});
  Settle();

  Lines texts = logged;
  for (const auto& file : fs::directory_iterator(profile)) texts.push_back(ReadFile(file));
  EXPECT_EQ(texts.size(), logged.size() + 4);  // the preferences, the key, and two streams of analytics
  // Both secrets begin with "telling", so these four letters also find a piece of one that a cut
  // reply has left.
  for (const std::string& text : texts) EXPECT_EQ(text.find("tell"), std::string::npos) << text;
  EXPECT_EQ(fs::status(keyFile).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(AccountTest, APasswordThatCannotBeDecryptedIsKeptForItsKey) {
  settings->SetUserIdAndPassword("ada", "first");
  const std::string key = ReadFile(keyFile);
  // One key has the right length and wrong content, the other a wrong length. Either way the
  // password reads as empty, and SetVibration then saves the settings. That save must keep the
  // stored password and not replace it with the empty one.
  for (const std::string& wrongKey : {std::string(key.size(), 'x'), std::string("short")}) {
    std::ofstream(keyFile) << wrongKey;
    Restart();
    EXPECT_EQ(settings->GetUserPassword(), "");
    settings->SetVibration(false);
  }
  std::ofstream(keyFile) << key;
  Restart();
  EXPECT_EQ(settings->GetUserPassword(), "first");

  // Repeating the known password must neither log an error nor spoil its stored form while the key
  // is unusable.
  std::ofstream(keyFile) << "short";
  settings->SetUserIdAndPassword("ada", "first");  // as every login repeats it
  std::ofstream(keyFile) << key;
  Restart();
  EXPECT_EQ(settings->GetUserPassword(), "first");

  std::ofstream(keyFile) << "short";
  settings->SetUserIdAndPassword("grace", "second");
  EXPECT_EQ(ReadFile(keyFile), "short");
  EXPECT_EQ(logged, Lines{"Error: The password could not be stored: the profile's key file is unusable"});
}

TEST_F(AccountTest, SettingsAreSavedAtOnceAndNewItemsBelongToTheirAccount) {
  settings->SetMusicVolume(0.25F);
  settings->SetNewShopCardsAvailable();
  settings->AddUnlockedCard("a");
  settings->RemoveUnlockedCard("a");
  settings->AddUnlockedCard("b");
  settings->AddUnlockedCard("b");
  EXPECT_EQ(
      Preferences(profile).GetText("gameSettings"),
      R"({"userId":"","userPassword":"","musicVolume":0.25,"sfxVolume":1.0,"cameraShake":true,"vibration":true,)"
      R"("customDeckCardsIds":null,"newShopCardsAvailable":true,"unlockedCards":["b"]})");
  Restart();
  // The id alone tells accounts apart: a new password under the same id keeps the new items,
  // another id drops them. The volume belongs to no account and stays.
  settings->SetUserIdAndPassword("", "same account");
  EXPECT_TRUE(settings->IsUnlockedCard("b") && settings->NewShopCardsAvailable());
  settings->SetUserIdAndPassword("grace", "another account");
  EXPECT_FALSE(settings->IsUnlockedCard("b") || settings->NewShopCardsAvailable());
  EXPECT_EQ(settings->GetMusicVolume(), 0.25F);
}

TEST_F(AccountTest, DamagedSettingsKeepTheAccountThatStandsBeforeTheDamage) {
  settings->SetUserIdAndPassword("ada", "first");
  settings->SetMusicVolume(0.25F);
  const std::string whole = Preferences(profile).GetText("gameSettings");
  // The first text breaks off inside the name sfxVolume, the second has one brace too many. Id,
  // password and volume stand before both places, so they must be read although the JSON is
  // invalid.
  for (const std::string& damaged : {whole.substr(0, whole.find("sfxVolume")), whole + "}"}) {
    Preferences stored(profile);
    stored.SetText("gameSettings", damaged);
    stored.Save();
    Restart();
    EXPECT_EQ(settings->GetUserId() + " " + settings->GetUserPassword(), "ada first") << damaged;
    EXPECT_EQ(settings->GetMusicVolume(), 0.25F);
  }
}

TEST_F(AccountTest, TheSignInStubNeedsDevAndTheOfflineServer) {
  for (const auto& [dev, address, token] :
       {std::tuple(true, http.GetUrl(), ""), {false, "", ""}, {true, "", "deskSignInPlayerStamp"}}) {
    DestroyNow(Ref<SceneNode>(&server->GetNode()));
    options.dev = dev;
    options.server = address;
    // The server is placed after the options are set, and SocialAutoLogin is set before the social
    // node exists, so both start with the values of this row.
    server = Place("Managers/Server")->GetComponent<GameServer::Server>();
    GetPreferences().SetInt("SocialAutoLogin", 1);
    const auto node = Place("Managers/Social");
    auto& social = *GameSocial::SocialManager::Instance();
    EXPECT_TRUE(social.IsAuthenticated());
    EXPECT_EQ(social.GetSocialUserAuthenticationToken(), token);

    social.SignOut();
    EXPECT_EQ(social.GetSocialUserId(), "");
    EXPECT_EQ(Preferences(profile).GetInt("SocialAutoLogin", -1), 0);
    std::vector<bool> answers;
    social.Authenticate([&](bool signedIn) { answers.push_back(signedIn); });
    // The first character of the token tells whether the row expects one. Exactly one answer must
    // come before Authenticate returns, as no frame runs in between.
    EXPECT_EQ(answers, std::vector{*token != 0});
    DestroyNow(node);
  }
}

TEST_F(AccountTest, AServiceOfThePlatformIsSignedInByItselfWhenThatIsOn) {
  struct PlatformSocial final : GameSocial::ISocial {
    bool IsAuthenticated() const override { return signedIn; }
    bool IsBusy() const override { return false; }
    std::string GetSocialUserId() const override { return "ada"; }
    std::string GetSocialUserAuthenticationToken() const override { return "token"; }
    // The callback is ignored. The service counts as signed in just when the manager has called
    // this by itself.
    void Authenticate(OnAuthenticated) override { signedIn = true; }
    void SignOut() override { signedIn = false; }
    bool signedIn = false;
  };
  for (const bool automatic : {false, true}) {
    GetPreferences().SetInt("SocialAutoLogin", automatic);
    const auto node = Place("Managers/Social");
    GameSocial::SocialManager::Instance()->AddService(std::make_unique<PlatformSocial>());
    EXPECT_EQ(GameSocial::SocialManager::Instance()->IsAuthenticated(), automatic);
    DestroyNow(node);
  }
}

TEST_F(AccountTest, LocalPropertiesArePresentOnlyAsWhatTheySpell) {
  EXPECT_FALSE(LocalProperties::GetString("skipTutorial").IsPresent());
  Game::Properties properties;
  std::istringstream text("skipTutorial=True\nyes=yes\nbig=3000000000\nhalf=0.5");
  properties.Load(text);
  LocalProperties::SetProperties(properties);
  // The capital letter in True does no harm, but yes is no bool. 3000000000 is above the int limit
  // of 2147483647 and so is present only as a long.
  EXPECT_EQ(LocalProperties::GetBool("skipTutorial"), Solvane::Just(true));
  EXPECT_FALSE(LocalProperties::GetBool("yes").IsPresent());
  EXPECT_FALSE(LocalProperties::GetInt("big").IsPresent() || LocalProperties::GetInt("half").IsPresent());
  EXPECT_EQ(LocalProperties::GetLong("big"), Solvane::Just(3'000'000'000LL));
  EXPECT_EQ(LocalProperties::GetFloat("half"), Solvane::Just(0.5F));
}

}  // namespace
}  // namespace GameSettings
