#include "app/GameStateReload.h"

#include <algorithm>

#include "app/GameStates.h"
#include "battle/flow/BattleTeardown.h"
#include "menus/main/FlyingRewardsManager.h"
#include "model/game/GameData.h"
#include "server/Server.h"
#include "tasks/runtime/TaskManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

using namespace Solvane;

namespace {

/// So many failures in a row are retried without a word.
constexpr int TOLERATED_CONNECTION_ERRORS = 2;

bool HasConnectionIssues() {
  const GameServer::ConnectivityStats& stats = GamePlayer::GameData::GetConnectionStats();
  return std::max({stats.GetLoginErrors(), stats.GetMatchmakingErrors(), stats.GetRealtimeServerErrors()}) >
         TOLERATED_CONNECTION_ERRORS;
}

}  // namespace

void GameStateReload::OnEnterState() {
  TaskManager::Instance()->ClearAllTasks();
  GetLog().Guard(nullptr, GameBattle::AbandonBattle);  // a broken battle must not prevent the reload
  GetTime().SetTimeScale(1);
  RestoreDisplayDefaults();
  UIManager& ui = *UIManager::Instance();
  ui.keysEnabled = true;  // a cancelled script may have left them off
  ui.ShowScreen("Empty", UIScreenShowMode::ClosePrevious);
  ui.ClearAllTooltip();
  ui.ClearAllTutorialWidgets();
  FlyingRewardsManager::Instance()->ClearAllRewards();
  GameServer::Server::Instance()->CancelAllActions();
}

void GameStateReload::OnUpdateState() {
  if (connectivityIssuesPopup) return;
  UIManager& ui = *UIManager::Instance();
  if (const auto popup = ui.GetTopPopup()) popup->ClosePopup(UIPopupResult::Cancel);
  if (ui.ShowingAnyPopup()) return;
  if (!HasConnectionIssues()) return stateMachine->SwitchToState(GameState::Loading);
  connectivityIssuesPopup =
      ShowConnectionIssuesPopup(OnResult(GameLogic::Instance().Get(), [this](UIPopupResult) {
        stateMachine->SwitchToState(GameState::Loading);
      }));
}

}  // namespace Game
