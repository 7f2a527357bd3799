/*
 * Finds an opponent and brings the battle to its start. FindOpponentStepper, advanced by
 * OnUpdateState, gets a match through a strategy, lets JoinBattle connect, log in and ask for the
 * battle, and then either calls StartBattle or gives up. The routines never handle commands
 * themselves: OnBattleClientCommandReceived stores the server's answers in serverInfo,
 * loginResponse and battleInfo, and the waits poll these once a frame. JoinBattle has to clear
 * them before it connects, or answers from an earlier search would pass for new ones.
 */
#include "battle/flow/BattleStateFinding.h"

#include "battle/flow/EarlyCommands.h"
#include "battle/flow/FindOpponentStrategy.h"
#include "battle/hud/popups/ScreensFlowManager.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/utils/JsonUtils.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {

using GamePlayer::GameData;

namespace {

constexpr float PING_TEXT_SECONDS = 0.5F;

// As long as received is false the search goes on. Received without a match means that it failed.
struct MatchmakingOutcome {
  bool received = false;
  std::optional<FindOpponentActionResponse> match;  // none after an error
};

/// The rules in a matchmaking reply; the default ones where it has none that a battle can be played by.
std::shared_ptr<BattleConfigurationData> ReadMatchRules(const std::string& json) {
  // Built up front because the defaults serve twice: as the whole result, and as the source of a
  // missing battleEndTask.
  const auto defaults = BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants());
  if (json.empty()) return defaults;
  try {
    // Parsing fills a separate object, so an error halfway through leaves the defaults untouched.
    const auto rules = std::make_shared<BattleConfigurationData>();
    ReadJsonText(json, TypeOf<BattleConfigurationData>(), rules.get(), JsonTarget::New);
    // These exceptions go to the handler below. A zero multiplier or a missing main unit discards
    // the whole set of rules, while an empty battleEndTask is merely filled in.
    if (rules->battleSpeedMultiplier == fint::zero) throw FormatException("No battleSpeedMultiplier");
    if (rules->mainTrackUnitId.empty()) throw FormatException("No mainTrackUnitId");
    if (rules->battleEndTask.empty()) rules->battleEndTask = defaults->battleEndTask;
    return rules;
  } catch (const std::exception& error) {
    GetLog().Error(
        "Error parsing FindOpponentActionResponse.ExtraData json to BattleConfigurationData, "
        "using default configuration. Exception: " +
        std::string(error.what()));
    return defaults;
  }
}

}  // namespace

void BattleStateFinding::OnEnterState() {
  // A cancel from an earlier search must not end this one.
  userCanceled = false;
  // Listening starts before the routine can connect, so the server's greeting cannot arrive
  // unheard.
  listening = BattleConnectionClient::Instance()->onBattleCommandReceived.Subscribe(
      [this](const BattleCommand& command) { OnBattleClientCommandReceived(command); });
  UIManager::Instance()->ShowScreen("LoadingBattleScreen", UIScreenShowMode::ClosePrevious);
  battleFindingPopup = Game::ScreensFlowManager::Instance().ShowBattleFindingPopup(
      GetLoadingMapId(), OnResult(BattleLogic::Instance().Get(), [this](UIPopupResult result) {
        // With the reference gone, later calls of SetFindingBattlePopupState do nothing. A result
        // other than Cancel leaves the search running.
        battleFindingPopup = nullptr;
        if (result == UIPopupResult::Cancel) userCanceled = true;
      }));
  assetsPreloadStrategy.InitPreLoadPlayerCards();
  updateStepper = std::make_unique<SimpleStepper>(FindOpponentStepper());
}

void BattleStateFinding::OnExitState() {
  listening.End();
  updateStepper = nullptr;
}

void BattleStateFinding::OnUpdateState() {
  assetsPreloadStrategy.Update();
  updateStepper->Update();
  const BattleConnectionClient& client = *BattleConnectionClient::Instance();
  // Limits how often the text changes: after an update at 10.0 the next comes once the time is
  // past 10.5. The latency is multiplied by 1000 and cut to a whole number, so 0.0625 is shown as
  // 62.
  if (client.Connected() && GetTime().GetTime() > nextConnectedUpdateTime) {
    SetFindingBattlePopupState("TTID_finding_state_connected", {int(client.GetLatency() * 1000)});
    nextConnectedUpdateTime = GetTime().GetTime() + PING_TEXT_SECONDS;
  }
}

std::string BattleStateFinding::GetLoadingMapId() const {
  return Game::GameLogic::Instance()->GetFindBattleOptions().GetMapId();
}

Routine BattleStateFinding::FindOpponentStepper() {
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  GameServer::ConnectivityStats& stats = GameData::GetConnectionStats();

  SetFindingBattlePopupState("TID_finding_state_searching");
  const auto outcome = std::make_shared<MatchmakingOutcome>();  // an answer may outlive this search
  // The coroutine keeps the strategy across the frames of the wait, so CancelFindOpponent can
  // still be called on it.
  const auto strategy = BuildFindOpponentStrategy(client.GetConnectorType());
  strategy->FindOpponent(
      [outcome](const FindOpponentActionResponse& match) {
        *outcome = {true, match};
      },
      [outcome](AsyncActionErrorType, const std::string&) { outcome->received = true; });
  while (!outcome->received && !userCanceled) co_yield Frame{};
  // Tested before the answer, so a cancel wins even if a match has arrived in the same frame.
  if (userCanceled) {
    strategy->CancelFindOpponent();
    co_return HideEverythingAndReturnToMainMenu();
  }
  if (!outcome->match) {
    GetLog().Warning("Matchmaking failed!");
    stats.IncrementMatchmakingErrors();
    co_return HideEverythingAndReturnToMainMenu();
  }
  // Matchmaking errors are cleared as soon as a match is found, but realtime server errors only
  // once the battle starts, so the two kinds of failure are counted apart.
  stats.ResetMatchmakingErrors();

  Routine joining = JoinBattle(*outcome->match);
  while (joining.Advance()) co_yield Frame{};
  // JoinBattle returns no result. If it was neither interrupted nor refused, all its waits were
  // met, and serverInfo and battleInfo are set for the call below.
  if (!Interrupted() && !LoginRefused()) {
    BattleLogic::Instance()->StartBattle(*serverInfo, battleInfo, outcome->match->playerCards,
                                         outcome->match->opponentCards);
    co_return stats.ResetRealtimeServerErrors();
  }

  // Must be read before Disconnect, which leads to the very state that Interrupted tests. Read
  // afterwards, a refused login would look like a lost link.
  const bool linkLost = Interrupted() && !userCanceled;
  client.Disconnect();
  while (client.GetState() != BattleConnectionState::Disconnected) co_yield Frame{};
  if (linkLost) {
    GetLog().Warning("Realtime server disconnected!");
    stats.IncrementRealtimeServerErrors();
  } else if (!userCanceled) {
    // With no cancel and no lost link, only a refused login can have led here, so loginResponse
    // holds a value.
    GetLog().Warning("Battle login error: " + loginResponse->errorMessage.ValueOrDefault());
    const auto message =
        Game::MessagePopup::Show("TID_connection_issues", "TID_error_starting_match", {}, nullptr);
    while (message) co_yield Frame{};  // the reload that follows would close it
  }
  HideEverythingAndReturnToMainMenu();
}

// The match is taken by value, so the coroutine owns its copy across the waits.
Routine BattleStateFinding::JoinBattle(FindOpponentActionResponse match) {
  BattleConnectionClient& client = *BattleConnectionClient::Instance();
  SetFindingBattlePopupState("TID_finding_state_connecting");
  BattleLogic::Instance()->SetBattleRules(ReadMatchRules(match.extraData));
  serverInfo.reset();
  loginSent = false;
  loginResponse.reset();
  battleInfo.reset();

  // An open connection is not enough, as the login also waits for the server's greeting.
  client.Connect(match.realtimeServerUrl);
  while (!Interrupted() && !(client.Connected() && serverInfo)) co_yield Frame{};
  if (Interrupted()) co_return;

  const auto player = GameData::GetPlayer();
  // Set before sending, because the listener ignores login responses while this is false.
  loginSent = true;
  client.SendLogin(GameData::GetId(), player->GetProgress().GetLevel(), match.realtimeServerSessionKey,
                   player->GetName());
  while (!Interrupted() && !loginResponse) co_yield Frame{};
  if (Interrupted() || LoginRefused()) co_return;

  client.SendFindBattle({match.mapId, match.battleId});
  while (!Interrupted() && !battleInfo) co_yield Frame{};
}

// Of use only after Connect. While the opponent is being sought there need not be a link yet, so
// that wait tests userCanceled alone.
bool BattleStateFinding::Interrupted() const {
  return userCanceled ||
         BattleConnectionClient::Instance()->GetState() == BattleConnectionState::Disconnected;
}

void BattleStateFinding::HideEverythingAndReturnToMainMenu() {
  // Copied first because closing the popup may run its callback, which can set userCanceled.
  const bool byUser = userCanceled;
  Game::ScreensFlowManager::Instance().CloseBattleFindingPopup();
  BattleLogic& flow = *BattleLogic::Instance();
  flow.SwitchToState(BattleState::None);
  flow.ReturnToMainMenu();
  if (!byUser)
    flow.ReloadApplication();
  else if (GameAnalytics::AnalyticsManager::IsAvailable())
    GameAnalytics::AnalyticsManager::Instance()->UserCanceled(*GameData::GetPlayer());
}

void BattleStateFinding::OnBattleClientCommandReceived(const BattleCommand& command) {
  if (GameServer::Server::Instance()->LogActions())
    GetLog().Info("BattleStateFinding.OnBattleCommandReceived(): " + command.ToString());
  if (const auto* response = command.As<BattleCommandLoginResponse>(); response != nullptr && loginSent)
    loginResponse = *response;
  if (const auto* greeting = command.As<BattleCommandServerInfo>()) serverInfo = greeting->serverInfo;
  // Early commands are kept for the battle that follows, and without an accepted login none does.
  if (const auto* start = command.As<BattleCommandStartBattle>();
      start != nullptr && loginResponse && !LoginRefused()) {
    battleInfo = start->battleInfo;
    // Commands that arrive from now on are collected until BattleStatePlaying takes them after the
    // map has loaded.
    EarlyCommands::Instance().Start();
  }
}

void BattleStateFinding::SetFindingBattlePopupState(std::string_view key, const std::vector<Value>& values) {
  if (battleFindingPopup) battleFindingPopup->SetState(LocalizationManager::Instance()->Format(key, values));
}

}  // namespace GameBattle
