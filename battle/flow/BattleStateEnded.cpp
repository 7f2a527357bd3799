/*
 * Runs the end of a battle as a coroutine that OnEnterState creates and the state's updates
 * advance. EndBattleStepper sends the locally computed result to the battle server, waits for its
 * answer or a lost link, obtains the rewards and hands over to StartNextBattle or
 * ShowBattleResults. The rewards call leaves its outcome in a shared object that the coroutine
 * polls. Both ways on switch the state to None, and LeaveBattle acts only while the state is still
 * Ended, so the popup's callback and the routine may both call it.
 */
#include "battle/flow/BattleStateEnded.h"

#include <optional>

#include "battle/flow/BattleTeardown.h"
#include "battle/hud/popups/BattleEndedPopup.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/BattleSimulationView.h"
#include "engine/registry/Format.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {

using GamePlayer::GameData;

namespace {

// Not received means still waiting, received with a reply is a success, and received without one
// is a failure.
struct RewardsOutcome {
  bool received = false;
  std::optional<ApplyBattleRewardsActionResponse> reply;  // none after an error
};

/// The result as this phone has computed it, in the form of a reply that changes nothing.
ApplyBattleRewardsActionResponse GetLocalResult(const BattleResult& result) {
  ApplyBattleRewardsActionResponse local;
  // Carrying over the current MMR makes the later difference 0 when this result stands in for a
  // reply, as it does after a single-player battle.
  local.mmr = GameData::GetPlayer()->GetMMR();
  local.isWinFullScore = result.IsFullScore();
  local.team1Score = result.GetKilledMainShips(PlayerTeam::Team1);
  local.team2Score = result.GetKilledMainShips(PlayerTeam::Team2);
  const auto players = BattleLogic::Instance()->GetBattleInfo()->GetPlayersData();
  const auto winner = std::ranges::find(players, result.winningPlayerTeam, &BattlePlayerData::playerTeam);
  // The winner's id keeps its default when no player belongs to the winning team.
  if (winner != players.end()) local.winnerId = (*winner)->id;
  return local;
}

// This text serves for the comparison as well as the log. MMR and rewards are left out of it, so a
// difference in those does not count as a mismatch.
std::string GetScoreText(const ApplyBattleRewardsActionResponse& result) {
  const Value values[] = {result.team1Score, result.team2Score, result.winnerId, result.isWinFullScore};
  return Format("[ score1: {0} score2: {1} winningPlayerId: {2} winFullScore: {3} ]", values);
}

/// Asks the game server for the rewards; a single-player battle earns none.
std::shared_ptr<RewardsOutcome> CallApplyBattleRewards(const ApplyBattleRewardsActionResponse& local) {
  // Shared with the callbacks, which may run after this function has returned.
  const auto outcome = std::make_shared<RewardsOutcome>();
  // The outcome is complete at once here, so the caller's wait ends without yielding a frame.
  if (BattleLogic::Instance()->IsSinglePlayer()) {
    *outcome = {true, local};
    return outcome;
  }
  GameServer::Server::Instance()->ApplyBattleRewards(
      {GameData::GetPlayer(), BattleLogic::Instance()->GetBattleInfo()},
      [outcome, sent = GetScoreText(local)](const ApplyBattleRewardsActionResponse& reply) {
        *outcome = {true, reply};
        // A mismatch is only logged. The server's reply is already stored by then and is what the
        // popup and the MMR change are based on.
        if (const std::string received = GetScoreText(reply); received != sent)
          GetLog().Error(
              "Mismatch between battle result sent to realtime and battle result received from "
              "applyRewards, sent stats -> " +
              sent + " received stats -> " + received);
      },
      [outcome](AsyncActionErrorType, const std::string&) { outcome->received = true; });
  return outcome;
}

void ReportBattleStats(const BattleStats& stats) {
  if (!GameAnalytics::AnalyticsManager::IsAvailable()) return;
  GameAnalytics::AnalyticsManager& analytics = *GameAnalytics::AnalyticsManager::Instance();
  if (BattleLogic::Instance()->IsSinglePlayer())
    analytics.BattleTrainingStats(stats, *GameData::GetPlayer(), GameData::GetId());
  else
    analytics.BattleTeamStats(stats, *GameData::GetPlayer(), GameData::GetId());
}

}  // namespace

void BattleStateEnded::OnEnterState() {
  Game::ScreensFlowManager::Instance().CloseBattleStartPopups();
  updateStepper = std::make_unique<SimpleStepper>(EndBattleStepper());
}

void BattleStateEnded::OnExitState() {
  // Without the stepper the suspended routine cannot resume while the popup and the map are taken
  // down.
  updateStepper = nullptr;
  HideWaitingServerPopup();
  UnloadMapAndDisconnect();
}

Routine BattleStateEnded::EndBattleStepper() {
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  const auto battle = Battle::Instance().GetBattleSimulation();
  // Computed before the rewards are requested, so local.mmr holds the rating as it stood before
  // the server's reply. The difference below depends on that.
  const ApplyBattleRewardsActionResponse local = GetLocalResult(battle->GetBattleResult());
  waitingServerPopup = Game::WaitingServerPopup::Show();
  ReportBattleStats(battle->GetBattleStats());

  client.SendFinishBattle(battle->GetBattleResult().finishedOnStep, local.winnerId, local.isWinFullScore,
                          local.team1Score, local.team2Score);
  // A lost link ends the wait too, and the rewards are asked for either way, since they come from
  // the game server.
  while (!client.IsEndBattleReceived() && client.GetState() != BattleConnectionState::Disconnected)
    co_yield Frame{};

  const auto outcome = CallApplyBattleRewards(local);
  while (!outcome->received) co_yield Frame{};
  if (!outcome->reply) co_return HideWaitingServerPopup();  // the failure has reloaded the application

  if (BattleLogic::Instance()->AutoPlay()) {
    co_yield StartNextBattle();
  } else {
    HideWaitingServerPopup();
    client.Disconnect();
    // Widening to 64 bits first keeps the subtraction itself from overflowing an int. With 1200
    // before the reply and 1230 in it, the popup gets 30.
    const int deltaMMR = GamePlayer::ClampToInt(std::int64_t{outcome->reply->mmr} - local.mmr);
    Routine results = ShowBattleResults(outcome->reply->rewards, deltaMMR);
    co_yield std::move(results);
  }
}

Routine BattleStateEnded::StartNextBattle() {
  Game::BattleSimulationView::Instance()->EndBattle();
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  // The old link must be down before the next search. If it were still closing, it could reach
  // Disconnected while BattleStateFinding waits, which would take that for a lost connection.
  client.Disconnect();
  while (client.GetState() != BattleConnectionState::Disconnected) co_yield Frame{};
  BattleLogic& flow = *BattleLogic::Instance();
  flow.SwitchToState(BattleState::None);
  // The next search reuses the options, deck and configuration that BattleLogic still holds.
  flow.FindBattle(flow.GetFindBattleOptions(), flow.GetDeckData(), flow.GetBattleConfiguration());
}

Routine BattleStateEnded::ShowBattleResults(GamePlayer::Rewards rewards, int deltaMMR) {
  BattleLogic& flow = *BattleLogic::Instance();
  const BattleResult result = Battle::Instance().GetBattleSimulation()->GetBattleResult();
  const auto parameters = std::make_shared<Game::BattleEndedPopupParameters>(
      result.winningPlayerTeam, result.GetKilledMainShips(flow.GetPlayerTeam()),
      result.GetKilledMainShips(flow.GetOpponentPlayerTeam()), std::move(rewards), deltaMMR);
  const UIPopup::OnPopupClosedDelegate closeCallback =
      OnResult(&flow, [this](UIPopupResult) { LeaveBattle(); });

  // Stays null if the end task cannot be started. The loop below then waits only for open popups,
  // and the player still gets back to the menu.
  std::shared_ptr<TaskStatus> task;
  GetLog().Guard(nullptr, [&] {
    task = TaskConfiguredManager::Instance().Execute(
        flow.GetBattleConfiguration()->battleEndTask,
        {{"playerWon", result.winningPlayerTeam == flow.GetPlayerTeam()},
         {"popupParameters", parameters},
         {"closeCallback", closeCallback}},
        "");
  });
  // The callback ends this routine. A task that is over without a popup left will never call it.
  while ((task != nullptr && !task->Completed()) || UIManager::Instance()->ShowingAnyPopup())
    co_yield Frame{};
  // Covers the case that no popup has run the callback. If the state has moved on already, the
  // check in LeaveBattle makes this call do nothing.
  LeaveBattle();
}

// The member is cleared before the popup is closed, so a repeated call does nothing. That matters
// because the routine hides the popup and OnExitState does so again.
void BattleStateEnded::HideWaitingServerPopup() {
  if (const auto popup = std::exchange(waitingServerPopup, nullptr)) popup->ClosePopup(UIPopupResult::Close);
}

void BattleStateEnded::LeaveBattle() {
  if (stateMachine->GetState() != BattleState::Ended) return;  // a reload has closed the result popup
  Game::BattleSimulationView::Instance()->EndBattle();
  stateMachine->SwitchToState(BattleState::None);
  BattleLogic::Instance()->ReturnToMainMenu();
}

}  // namespace GameBattle
