/*
 * Takes one login attempt from the request to a filled session, mostly through callbacks. The
 * login reply is kept in the attempt, because the catalog query and the final step read it after
 * the reply's own callback may have returned. The catalog comes from the cache or the server and
 * is installed, then the task scripts load, and then the session is filled and loginComplete is
 * set. The callbacks leave the switch to Main to OnUpdateState, which polls that flag.
 */
#include "app/GameStateLoading.h"

#include "battle/view/BattleEditor.h"
#include "devtools/cheats/CheatsPopup.h"
#include "loading/LoadingSteps.h"
#include "loading/ReloadSteps.h"
#include "model/catalogs/CatalogCache.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "scripting/TasksLoader.h"
#include "server/Server.h"
#include "server/account/Settings.h"
#include "server/analytics/AnalyticsManager.h"
#include "tasks/triggers/TaskTriggersService.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameAnalytics::AnalyticsManager;
using GameCatalog::CatalogCache;
using GameCatalog::Catalogs;
using GameCommon::ClientConstants::ClientVersion;
using GamePlayer::GameData;
using GameServer::Server;
using GameSettings::Settings;

namespace {

/// Longer than the request's time-out, so by the calendar a login takes this long only if the phone has slept
/// meanwhile, or its clock was set.
constexpr std::chrono::seconds LONGEST_LOGIN{30};

/// When the server has the tutorial switched off, the trigger that follows its battles must not run either.
void SkipRemainingClientTutorialStepsIfItWasSkippedOnServer() {
  constexpr const char* LAST_STEP = "Post3rdBattle";
  TaskTriggersService& triggers = TaskTriggersService::Instance();
  if (!GameData::GetGameConstants().TutorialAvailable() && triggers.IsFirstRun(LAST_STEP))
    triggers.MarkTaskTriggerAsCompleted(LAST_STEP);
}

}  // namespace

void GameStateLoading::OnEnterState() {
  LoadingSteps::RestoreDisplayDefaults();
  TaskTriggersService::Instance().ForgetFailures();
  loadingScreen = LoadingScreen::FindOrShow();
  TryLogin();
}

void GameStateLoading::OnUpdateState() {
  // Two conditions must meet, in either order: the screen's minimum time and a finished login. The
  // null test covers an update without an attempt, as when TryLogin has returned early on entry.
  if (LoadingSteps::ShownLongEnough(stateTime, stateUpdatesCount) && attempt != nullptr &&
      attempt->loginComplete)
    stateMachine->SwitchToState(GameState::Main);
}

// --- The login ---

void GameStateLoading::TryLogin() {
  if (stateMachine->GetState() != GameState::Loading) return;  // a script has answered the new screen
  // Replacing the old attempt destroys it, as the callbacks hold it only weakly, and so silences
  // them. The new one must exist before DuringAttempt is called below, which ties a callback to
  // the attempt of that moment.
  attempt = std::make_shared<Attempt>();
  loadingScreen->SetProgress(0);
  loadingScreen->SmoothProgressTo(50);
  const Settings& settings = *Settings::Instance();
  Server::Instance()->Login(
      {settings.GetUserId(), settings.GetUserPassword(), ClientVersion,
       GamePlayer::PlayerUtils::GetPlatformType()},
      DuringAttempt([this](const auto& response) { OnLoginOk(response); }),
      DuringAttempt([this](auto errorType, const auto& message) { OnLoginError(errorType, message); }));
}

void GameStateLoading::OnLoginOk(const GamePlayer::LoginActionResponse& response) {
  attempt->loginResponse = response;
  // A reply with a server status goes no further: its message is shown, and closing that, with
  // whatever result, logs in again.
  if (const auto& status = response.GetServerStatus()) {
    MessagePopup::Show(status->GetStatusDescription(), {},
                       DuringAttempt([this](UIPopup&, UIPopupResult) { TryLogin(); }));
    return;
  }
  // Both parts must be there, or half a pair would overwrite the stored one.
  if (!response.GetLoginId().empty() && !response.GetPassword().empty())
    Settings::Instance()->SetUserIdAndPassword(response.GetLoginId(), response.GetPassword());
  // The reply may have waited until the phone woke up, and the server's time in it is as old. The next login
  // is to the same account.
  if (std::chrono::abs(GetTime().GetNow() - attempt->start) > LONGEST_LOGIN) return TryLogin();
  // Reached when the clock and the start differ by 30 seconds at most: after 29 seconds the
  // attempt goes on, after 31, or with a clock set back by a minute, it starts over.
  loadingScreen->SmoothProgressTo(60);
  QueryCatalog();
}

void GameStateLoading::OnLoginError(AsyncActionErrorType errorType, const std::string& errorMessage) {
  AnalyticsManager::IfAvailable([&](AnalyticsManager& analytics) {
    analytics.PlayerLoginError(Settings::Instance()->GetUserId(), ClientVersion, Server::Instance()->GetUrl(),
                               errorType, errorMessage);
  });
  if (errorType == AsyncActionErrorType::ServerNotFound) {
    GameData::GetConnectionStats().IncrementLoginErrors();
    ShowServerNotFound();
  } else if (errorType == AsyncActionErrorType::UserCancel) {
    TryLogin();
  } else if (errorType == AsyncActionErrorType::Authentication) {
    ShowAuthenticationError();
  } else if (errorMessage.find("Invalid client version") != std::string::npos) {
    // Recognised by its text, after the typed errors; this branch itself neither counts the error
    // nor starts an attempt.
    UIManager::Instance()->ShowPopup("UpdateGamePopup");
  } else {
    GameData::GetConnectionStats().IncrementLoginErrors();
    ShowLoadingError();
  }
}

// --- The installation ---

void GameStateLoading::QueryCatalog() {
  // A copy, because the save callback below may run when the attempt is gone.
  const std::string id = attempt->loginResponse.GetCatalogId();
  if (const auto cached = CatalogCache::GetFromCache(id)) return OnGetCatalogOk(cached);

  // A failure has made the server client reload by the time it is reported. Counting it lets the reload tell
  // the player, where it would otherwise log in again and again without a word.
  const auto onError = [showError = DuringAttempt([this] { ShowLoadingError(); })](
                           AsyncActionErrorType errorType, const std::string&) {
    // This part runs even after the attempt has ended, since only showError is guarded.
    if (errorType != AsyncActionErrorType::UserCancel) GameData::GetConnectionStats().IncrementLoginErrors();
    showError();
  };
  // The save callback is not tied to the attempt either, so a catalog that arrives late can still
  // be stored for the next login that names the same id.
  Server::Instance()->GetCatalog(
      GameCatalog::GetCatalogActionParameter(id),
      DuringAttempt([this](const auto& catalogs) { OnGetCatalogOk(catalogs); }), onError,
      [id](const std::string& json, const auto&) { CatalogCache::SaveToCache(id, json); });
}

void GameStateLoading::OnGetCatalogOk(const std::shared_ptr<Catalogs>& catalogs) {
  Install([&] {
    loadingScreen->SmoothProgressTo(65);
    Catalogs::SetInstance(catalogs);
    SkipRemainingClientTutorialStepsIfItWasSkippedOnServer();
    loadingScreen->SmoothProgressTo(70);
    LoadingSteps::InitViewCatalog();
    loadingScreen->SmoothProgressTo(80);
    LoadingSteps::InitLocalProperties();
    loadingScreen->SmoothProgressTo(85);
    // The load reports its end through these callbacks, while an exception thrown by the call
    // itself reaches Install.
    TasksLoader::LoadTaskManager(DuringAttempt([this] { OnTaskManagerLoaded(); }),
                                 DuringAttempt([this](const std::string&) { OnInstallationFailed(); }));
    // Skipped when a step above throws, so the errors counted so far are kept.
    GameData::GetConnectionStats().ResetLoginErrors();
  });
}

void GameStateLoading::OnTaskManagerLoaded() {
  // The Install around the load may have returned by now, so this step needs one of its own for
  // what it throws.
  Install([this] {
    loadingScreen->SetProgress(100);
    FinishLoading();
  });
}

void GameStateLoading::FinishLoading() {
  const GamePlayer::LoginActionResponse& login = attempt->loginResponse;
  GameData::Init(login.GetLoginId(), login.GetSessionToken(), login.GetUserRole(), login.GetPlayer());
  BattleEditor::ResetDebugSettings();
  if (GameData::IsRoleAdminOrTester())
    CheatsPopup::LoadDebugSettings();
  else
    CheatsPopup::SwitchOffDebugAids();
  AnalyticsManager::IfAvailable([&](AnalyticsManager& analytics) {
    analytics.PlayerLogin(login.GetLoginId(), login.GetUserRole(), Server::Instance()->GetUrl(),
                          *login.GetPlayer());
  });
  login.GetPlayer()->CheckAndFixIntegrity(Catalogs::Instance());
  // Set last, so that an exception in a step above leaves the flag false and Main is not entered.
  attempt->loginComplete = true;
}

// The step runs before this returns, so it may capture locals by reference. What it did before it
// threw stays done; the next attempt runs the steps again.
void GameStateLoading::Install(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    GetLog().Error(std::string("Loading failed: ") + error.what());
    OnInstallationFailed();
  }
}

void GameStateLoading::OnInstallationFailed() {
  CatalogCache::ClearCache();  // or a faulty catalog would come back at every start
  ShowLoadingError();
}

// --- The popups ---

void GameStateLoading::ShowServerNotFound() {
  ShowConnectionIssuesPopup(DuringAttempt([this](UIPopup&, UIPopupResult) { TryLogin(); }));
}

void GameStateLoading::ShowAuthenticationError() {
  const auto onClosed = [this](UIPopup&, UIPopupResult result) {
    // Yes clears the stored account before TryLogin reads it again, No repeats with the same one,
    // and any other result starts nothing.
    if (result == UIPopupResult::Yes) Settings::Instance()->SetUserIdAndPassword("", "");
    if (result == UIPopupResult::Yes || result == UIPopupResult::No) TryLogin();
  };
  MessagePopup::Show("TID_error_authentication_failed", "TID_error_invalid_credentials", {},
                     DuringAttempt(onClosed), MessageButton::YesNo);
}

void GameStateLoading::ShowLoadingError() {
  ShowConnectionIssuesPopup(DuringAttempt([this](UIPopup&, UIPopupResult result) {
    if (result != UIPopupResult::Cancel) TryLogin();  // Cancel is a close by the application
  }));
}

}  // namespace Game
