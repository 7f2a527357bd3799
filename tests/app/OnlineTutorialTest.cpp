// The tutorial of a player whose progress a game server keeps, up to the end of its first battle.

#include <nlohmann/json.hpp>

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "tests/app/OnlineMenuTest.h"
#include "tests/battle/session/SessionTest.h"
#include "tools/robot/BattleSight.h"

namespace GameBattle {
namespace {

// The battle runs against a second server, which the test plays by hand: it sends the commands
// itself and reads the client's with Hear. The game server only hears of the start, the search,
// the rewards and the end.
class OnlineTutorial : public OnlineMenuTest {
protected:
  OnlineTutorial() {
    // This text must match the sample login to the letter. If it were not found, replace would
    // throw std::out_of_range, so a changed sample stops the test here.
    const std::string finished = R"("finishedTutorials": ["FirstBattle", "SecondBattle", "ThirdBattle"])";
    std::string login = SampleReplies::Login();
    login.replace(login.find(finished), finished.size(), R"("finishedTutorials": [])");
    http.On("/v1/login", {.body = login});
    for (const char* path : {START, END}) http.On(path, {});
  }
  void SetUp() override {
    OnlineMenuTest::SetUp();
    // The battle server takes the key that the client connects with. Port 0 lets the system pick a
    // free one, which the matchmaking reply reads back with GetPort.
    const std::string& key = BattleConnectionClient::Instance()->connectionKey;
    battleServer.host = GetUdp().StartServer({.key = key}, "127.0.0.1", 0, 8);
  }

  /// The next command of that type from the client; others are dropped.
  nlohmann::json Hear(BattleCommandType type) {
    nlohmann::json command;
    const auto hasCome = [&] {
      battleServer.Poll();
      // Commands leave the queue as they are read, so a later Hear goes on behind the one found
      // here. Calls must therefore come in the order in which the client sends.
      while (!battleServer.received.empty()) {
        command = nlohmann::json::parse(battleServer.received.front());
        battleServer.received.pop_front();
        if (command["type"] == int(type)) return true;
      }
      return false;
    };
    robot.WaitUntil(hasCome, EnumText(type), 20);
    return command;
  }

  static constexpr const char* START = "/v1/player/tutorial/start";
  static constexpr const char* END = "/v1/player/tutorial/end";
  PlainPeer battleServer;
};

TEST_F(OnlineTutorial, FightsOverTheNetworkAndReportsItsStartAndEnd) {
  using nlohmann::json;
  EXPECT_EQ(Sent(START), std::vector<std::string>{R"({"id":"FirstBattle"})"});
  // The search stays unanswered at first, because its reply has to repeat the mapId and extraData
  // of the request.
  http.On("/v1/matchmaking", {.fault = TestHttpServer::Fault::Silence});
  robot.Follow();
  robot.WaitUntil([&] { return !Sent("/v1/matchmaking").empty(); }, "the search");
  const json request = json::parse(Sent("/v1/matchmaking").at(0));
  const json cards = json::parse(SampleReplies::PLAYER)["deck"]["ownedCards"];
  http.On("/v1/matchmaking",
          {.body = json{{"battleId", "b1"},
                        {"playerCards", cards},
                        {"opponentCards", cards},
                        {"mapId", request["mapId"]},
                        {"realtimeServerUrl", "127.0.0.1:" + std::to_string(battleServer.host->GetPort())},
                        {"extraData", request["extraData"]}}
                       .dump()});

  // The comma makes each check poll the battle server first and then look for a peer; without the
  // poll no connection would be noticed.
  robot.WaitUntil([&] { return battleServer.Poll(), battleServer.peer != 0; }, "the client");
  battleServer.Send(R"({"type": 110, "serverInfo": {"version": 1}, "message": ""})");
  const std::string player = Hear(BattleCommandType::Login)["playerId"];
  battleServer.Send(R"({"type": 101, "state": 1})");
  Hear(BattleCommandType::FindBattle);
  // The player's id is the one the client gave at Login. At 20 steps per second 4000 steps are 200
  // seconds, so the time limit is far off when the test ends the battle.
  battleServer.Send(json{{"type", 300},
                         {"battleInfo",
                          {{"battleId", "b1"},
                           {"stepsPerSecond", 20},
                           {"durationInSteps", 4000},
                           {"mapId", request["mapId"]},
                           {"players",
                            {{{"id", player}, {"name", "Ada"}, {"playerTeam", 1}},
                             {{"id", "rival"}, {"name", "Rival"}, {"playerTeam", 2}, {"playerType", 1}}}}}}}
                        .dump());
  battleServer.Send(R"({"type": 500, "timeStep": 4000})");
  robot.WaitUntil(Robots::BattleSight::IsPlaying, "the battle", 20);
  EXPECT_EQ(Sent(END), std::vector<std::string>());

  const WorldEntityManager& entities = *Battle::Instance().GetBattleSimulation()->GetEntitiesManager();
  // Ada is in team 1, so the loss of team 2's mothership decides the battle for her.
  entities.GetPlayerTeamMotherships(PlayerTeam::Team2).at(0)->DestroySelfEntity();
  json result = Hear(BattleCommandType::BattleFinished);
  result["winnerId"] = result["winningPlayerId"];
  // The rewards reply is the client's own result with the winner's id under a second name. It is
  // set before the next command goes out, so it is there when the client asks.
  http.On("/v1/battle/applyRewards", {.body = result.dump()});
  battleServer.Send(R"({"type": 400, "timeStep": 4000})");
  robot.Wait("BattleEndedPopup", 20);
  robot.WaitUntil([&] { return !Sent(END).empty(); }, "the end of the lesson");
}

}  // namespace
}  // namespace GameBattle
