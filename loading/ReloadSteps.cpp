#include "loading/ReloadSteps.h"

#include <algorithm>

#include "loading/LoadingSteps.h"
#include "menus/main/FlyingRewardsManager.h"
#include "model/game/GameData.h"
#include "server/Server.h"
#include "tasks/runtime/TaskManager.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

/// So many failures in a row are retried without a word.
constexpr int TOLERATED_CONNECTION_ERRORS = 2;

bool HasConnectionIssues() {
  const GameServer::ConnectivityStats& stats = GamePlayer::GameData::GetConnectionStats();
  return std::max({stats.GetLoginErrors(), stats.GetMatchmakingErrors(), stats.GetRealtimeServerErrors(),
                   stats.GetShopRefreshErrors(), stats.GetQuestRefreshErrors(),
                   stats.GetTutorialStartErrors()}) > TOLERATED_CONNECTION_ERRORS;
}

/// The next login may leave nothing to ask for, and then no success would reset these counts.
void ForgetRefreshErrors() {
  GameServer::ConnectivityStats& stats = GamePlayer::GameData::GetConnectionStats();
  stats.ResetShopRefreshErrors();
  stats.ResetQuestRefreshErrors();
  stats.ResetTutorialStartErrors();
}

}  // namespace

Ref<UIPopup> ShowConnectionIssuesPopup(UIPopup::OnPopupClosedDelegate onClosed) {
  return MessagePopup::Show("TID_connection_issues", "TID_inbox_error", {}, std::move(onClosed));
}

void ReloadSteps::TearDown(void (*abandonBattle)()) {
  TaskManager::Instance()->ClearAllTasks();
  GetLog().Guard(nullptr, abandonBattle);  // a broken battle must not prevent the reload
  GetTime().SetTimeScale(1);
  LoadingSteps::RestoreDisplayDefaults();
  UIManager& ui = *UIManager::Instance();
  ui.keysEnabled = true;  // a cancelled script may have left them off
  ui.ShowScreen("Empty", UIScreenShowMode::ClosePrevious);
  ui.ClearAllTooltip();
  ui.ClearAllTutorialWidgets();
  FlyingRewardsManager::IfAvailable([](FlyingRewardsManager& rewards) { rewards.ClearAllRewards(); });
  GameServer::Server::Instance()->CancelAllActions();
}

void ReloadSteps::Update(Component& machine, const std::function<void()>& startLoading) {
  if (connectivityIssuesPopup) return;
  UIManager& ui = *UIManager::Instance();
  if (const auto popup = ui.GetTopPopup()) popup->ClosePopup(UIPopupResult::Cancel);
  if (ui.ShowingAnyPopup()) return;
  if (!HasConnectionIssues()) return startLoading();
  connectivityIssuesPopup = ShowConnectionIssuesPopup(OnResult(&machine, [startLoading](UIPopupResult) {
    ForgetRefreshErrors();
    startLoading();
  }));
}

}  // namespace Game
