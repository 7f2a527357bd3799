/*
 * Runs the battle server inside the client and fills the roles that server needs from its host:
 * logger, configuration and reporter of results. Launch options set the port and decide whether
 * listening begins at startup, and each frame moves the server on. Settings reach the server
 * through the configuration getters, while the result of a finished battle goes out as an HTTP
 * post to the game server.
 */
#include "battle/session/testserver/BattleTestServerBehavior.h"

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "engine/registry/Json.h"
#include "foundation/startup/LaunchOptions.h"
#include "server/web/WebAction.h"
#include "server/web/WebRequestsWatcher.h"
#include "ui/framework/widgets/OnGUIUtils.h"

namespace GameBattle {

namespace {

// Body of the finish request; the strings in Describe are the JSON names under which the two
// members are sent.
struct FinishBattleRequest {
  static void Describe(Class<FinishBattleRequest>& c) {
    c.JsonFields()
        .Field<&FinishBattleRequest::battleId>("battleId")
        .Field<&FinishBattleRequest::winnerLoginId>("winnerLoginId");
  }

  std::string battleId;
  std::string winnerLoginId;
};

}  // namespace

void BattleTestServerBehavior::Describe(Class<BattleTestServerBehavior>& c) {
  c.Name("GameBattle.TestServer.BattleTestServerBehavior")
      .Field<&BattleTestServerBehavior::udpPort>("udpPort")
      .Field<&BattleTestServerBehavior::logCommands>("logCommands")
      .Field<&BattleTestServerBehavior::apiServerUrl>("apiServerUrl");
}

void BattleTestServerBehavior::Initialize() {
  const LaunchOptions& options = GetLaunchOptions();
  // Set before listening starts, because GetUdpPort hands this field to the server as its
  // configuration; without a port option the field keeps its value.
  udpPort = options.port.value_or(udpPort);
  if (!options.listen.empty()) StartListening();
}

void BattleTestServerBehavior::StartListening() {
  battleTestServer.StartListening();
  if (!Listening()) return;
  // Reads back the port that was really opened: if 0 was asked for and the system picked 50123,
  // the log line and GetUdpPort both give 50123 from here on.
  udpPort = battleTestServer.GetNetServer().GetPort();
  Log("The battle server listens on port " + std::to_string(udpPort));  // ./play waits for this line
}

bool BattleTestServerBehavior::HasWaitingPlayer() const {
  return std::ranges::any_of(battleTestServer.GetMatches(), [](const auto& match) {
    return match->GetState() == BattleTestMatchState::WaitingPlayers;
  });
}

// Unscaled time keeps the server at real pace whatever time scale the battle view sets, even 0
// during a pause.
void BattleTestServerBehavior::OnUpdate() { battleTestServer.Update(GetTime().GetUnscaledDeltaTime()); }

void BattleTestServerBehavior::OnPanel(Panels&) {
  if (!Listening()) return;
  if (localAddress.empty()) localAddress = GetUdp().GetLocalAddress();
  Game::OnGUIUtils::DrawLabel("\n\nServer Running!\nServer IP: " + localAddress +
                                  "\nActive matches: " + std::to_string(battleTestServer.GetMatches().size()),
                              Color{0, 1, 0, 1}, Alignment::UpperLeft);
}

int BattleTestServerBehavior::GetBattleDuration() const {
  return BattleLogic::GetRulesOrDefault()->battleDuration;
}

int BattleTestServerBehavior::GetSuddenDeathDuration() const {
  return BattleLogic::GetRulesOrDefault()->suddenDeathDuration;
}

std::string BattleTestServerBehavior::GetListenAddress() const {
  const std::string& address = GetLaunchOptions().listen;
  return address.empty() ? "127.0.0.1" : address;
}

std::string BattleTestServerBehavior::GetConnectionKey() const {
  return BattleConnectionClient::Instance()->connectionKey;
}

void BattleTestServerBehavior::ReportBattleFinished(const std::string& serverUrl, const std::string& battleId,
                                                    const std::string& winningLoginId,
                                                    std::function<void(bool)> onReportCompleted) {
  const auto request = GetHttp().Send({.method = HttpMethod::Post,
                                       .url = serverUrl + "/v1/battle/finish",
                                       .headers = {{"Content-Type", "application/json"}},
                                       .body = ToJson(FinishBattleRequest{battleId, winningLoginId})});
  // The post has been sent by now; without a callback its outcome is simply not watched.
  if (onReportCompleted == nullptr) return;
  WebRequestsWatcher::Watch(request, [onReportCompleted](const HttpTransfer& done) {
    // Success needs both: no transport error, and a status that does not count as an error.
    onReportCompleted(done.error.empty() && !WebAction::IsErrorResponseCode(done.status));
  });
}

}  // namespace GameBattle
