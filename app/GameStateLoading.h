#pragma once

// Logs in, installs the catalogs and scripts, fills the session's data, and goes on to Main. Every failure
// ends in a popup and a new attempt, which starts from the login again.
//
// An attempt is over when the next one starts or the state is left. What it reports after that, be it a
// reply, a cancellation, a closed popup or the end of the script load, does nothing.

#include "engine/scene/Time.h"
#include "menus/main/LoadingScreen.h"
#include "model/game/GameLogic.h"
#include "server/operations/LoginOperations.h"
#include "server/web/AsyncActionErrorType.h"

namespace Game {

class GameStateLoading final : public GameStateLogic {
  struct Attempt {
    GantryEngine::Time::Moment start = GantryEngine::GetTime().GetNow();
    GamePlayer::LoginActionResponse loginResponse;
    bool loginComplete = false;
  };

  void OnEnterState() override;
  void OnUpdateState() override;
  void OnExitState() override { attempt = nullptr; }

  /// Wraps a callback so that it does nothing once the present attempt is over.
  template <class F>
  auto DuringAttempt(F callback) {
    return [life = std::weak_ptr(attempt), callback](auto&&... arguments) {
      if (!life.expired()) callback(arguments...);
    };
  }

  void TryLogin();
  void OnLoginOk(const GamePlayer::LoginActionResponse& response);
  void OnLoginError(Solvane::AsyncActionErrorType errorType, const std::string& errorMessage);
  void QueryCatalog();
  void OnGetCatalogOk(const std::shared_ptr<GameCatalog::Catalogs>& catalogs);
  void OnTaskManagerLoaded();
  void FinishLoading();

  /// Runs a step of the installation; what it throws is logged and fails the installation.
  void Install(const std::function<void()>& step);
  void OnInstallationFailed();

  void ShowServerNotFound();
  void ShowAuthenticationError();
  void ShowLoadingError();

  GantryEngine::Ref<LoadingScreen> loadingScreen;
  std::shared_ptr<Attempt> attempt;  // none outside the state
};

}  // namespace Game
