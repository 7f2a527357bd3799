// A network battle by a game server and a battle server that say only what the test tells them to.

#include <nlohmann/json.hpp>

#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "engine/registry/Json.h"
#include "model/catalogs/GameConstants.h"
#include "tests/app/OnlineMenuTest.h"
#include "tests/battle/session/SessionTest.h"

namespace GameBattle {
namespace {

// Plays both servers for one battle. The HTTP server answers matchmaking and rewards, while the
// test speaks for the battle server, sending commands with Say and awaiting the client's with
// Hear.
class OnlineBattle : public OnlineMenuTest {
protected:
  OnlineBattle() {
    // The id by which the battle's records name the player is that of the account.
    Json login = Json::parse(SampleReplies::Login());
    login["player"]["userId"] = login["loginId"];
    http.On("/v1/login", {.body = login.dump()});
  }

  // Polls the battle server before every check, so that both ends of the connection move on while
  // the robot's frames pass.
  void RunUntil(const std::function<bool()>& condition, const std::string& what) {
    robot.WaitUntil([&] { return server->Poll(), condition(); }, what, 20);
  }
  void Say(const BattleCommand& command) { server->host->Send(server->peer, EncodeFrame(command)); }
  /// Waits for a command of the client, past all others.
  Json Hear(BattleCommandType type) {
    // Commands of other types are taken from the queue and dropped, so a test must await commands
    // in the order in which the client sends them.
    Json command;
    const auto arrived = [&] {
      while (!server->received.empty()) {
        command = Json::parse(server->received.front());
        server->received.pop_front();
        if (command["type"] == int(type)) return true;
      }
      return false;
    };
    RunUntil(arrived, EnumText(type));
    return command;
  }

  // Empty until the test starts it. RunUntil, Say and Hear need it, and Say also needs a connected
  // peer.
  std::optional<PlainPeer> server;
};

TEST_F(OnlineBattle, TakesItsKeysRulesAndResultFromTheServers) {
  // Port 0 lets the system choose a free port, which the match then passes on to the client.
  server.emplace(PlainPeer{
      GetUdp().StartServer({.key = BattleConnectionClient::Instance()->connectionKey}, "127.0.0.1", 0, 2)});
  const auto rules = BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  // Travels to the client in the match's extra data, and is looked for again once the battle runs.
  rules->startingEnergy = 7;
  const Json match{{"battleId", "battle-42"},
                   {"mapId", "MapTidewell"},
                   {"realtimeServerUrl", "127.0.0.1:" + std::to_string(server->host->GetPort())},
                   {"realtimeServerSessionKey", "key-42"},
                   {"playerCards", Json::parse(ToJson(Player().GetDeck()->GetSelectedCards()))},
                   {"extraData", ToJson(*rules)}};
  http.On("/v1/matchmaking", {.body = match.dump()});
  robot.Tap("StartMultiplayerBattleButton");

  RunUntil([&] { return server->peer != 0; }, "the client");
  Say(BattleCommandServerInfo(BATTLE_SERVER_VERSION));
  const Json login = Hear(BattleCommandType::Login);
  // The login's name is the account's, and its token is the session key from the match.
  EXPECT_EQ(login["playerId"], "ada");
  EXPECT_EQ(login["token"], "key-42");
  Say(BattleCommandLoginResponse(BattleCommandLoginState::Ok));
  EXPECT_EQ(Hear(BattleCommandType::FindBattle)["options"],
            (Json{{"mapId", "MapTidewell"}, {"battleId", "battle-42"}}));

  Say(BattleCommandStartBattle(FromJson<std::shared_ptr<BattleInfoData>>(
      R"({"battleId": "battle-42", "stepsPerSecond": 20, "durationInSteps": 2000, "mapId": "MapTidewell",
          "players": [{"id": "ada", "playerTeam": 1}, {"id": "rival", "playerTeam": 2}]})")));
  RunUntil([] { return BattleLogic::Instance()->GetState() == BattleState::Playing; }, "the battle");
  EXPECT_EQ(BattleLogic::Instance()->GetBattleConfiguration()->startingEnergy, 7);
  BattleSimulation& battle = *Battle::Instance().GetBattleSimulation();
  // Gives the victory to the player's team before time runs out, so that the result names a
  // winner.
  battle.ForceWin(PlayerTeam::Team1);
  battle.ForceEndBattleTime(fint::one);

  const Json result = Hear(BattleCommandType::BattleFinished);
  EXPECT_EQ(result["winningPlayerId"], "ada");
  EXPECT_EQ(result["team1Score"], 1);
  http.On("/v1/battle/applyRewards", {.body = R"({"mmr": 57, "winnerId": "ada", "team1Score": 1})"});
  Say(BattleCommandEndBattle());
  robot.Wait("BattleEndedPopup");
  robot.Pass(0.5);
  // The popup shows the gain, not the total: 57 after a gain of 27 means 30 before the battle.
  robot.Expect("BattleEndedPopup", "+27");
  EXPECT_EQ(Player().GetPlayerStats().GetMatchStats().GetMultiplayerWon(), 1);
  // The client sends the battle's id alone, so the outcome shown comes from the server's reply.
  EXPECT_EQ(Sent("/v1/battle/applyRewards"), std::vector<std::string>{R"({"battleId":"battle-42"})"});
  robot.Tap("BtnOk");
  WaitForMenu();
  robot.Expect("MainScreen", "57");
}

}  // namespace
}  // namespace GameBattle
