// Network battles, also that of the tutorial, by a game server and a battle server that say only what the
// test tells them to.

#include <nlohmann/json.hpp>

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "engine/registry/Json.h"
#include "model/catalogs/GameConstants.h"
#include "tests/app/OnlineMenuTest.h"
#include "tests/battle/session/SessionTest.h"
#include "tools/robot/Sight.h"

namespace GameBattle {
namespace {

// Plays both servers for the client: http answers its web requests and `server` is the battle
// server, which speaks only when a test calls Say. A test goes through Match, Admit and Start in
// this order, since the matchmaking reply holds the address at which the client then connects.
class OnlineBattle : public OnlineMenuTest {
protected:
  OnlineBattle() {
    login["player"]["userId"] = login["loginId"];  // by which the battle's records name the player
    login["player"]["progress"]["level"] = 2;
    // The reply is a dump, a copy of login as it stands now. Whoever changes login later must
    // register it again, as OnlineTutorial does.
    http.On("/v1/login", {.body = login.dump()});
  }
  void SetUp() override {
    OnlineMenuTest::SetUp();
    // Port 0 lets the system choose a free port, so that tests can run side by side; Match reads
    // the real one back. The key has to be the client's own, or the two would not connect.
    server.host =
        GetUdp().StartServer({.key = BattleConnectionClient::Instance()->connectionKey}, "127.0.0.1", 0, 2);
    // The server is polled within the client's frames, so nothing arrives unless the robot lets
    // frames pass. Waiting for a command must therefore go through the robot and must not block.
    GetHost().AddToFrame(FrameStep::Input, [this] { server.Poll(); });
  }

  /// Has matchmaking send the client to the battle server.
  void Match(const std::string& mapId, const std::string& rules) {
    const Json& cards = login["player"]["deck"]["ownedCards"];
    // The session key comes back as the token of the client's battle login. The rival's deck is
    // the one card that the test later makes it play, and extraData carries the battle's rules as
    // JSON text within the JSON.
    const Json reply{{"battleId", "battle-42"},
                     {"mapId", mapId},
                     {"realtimeServerUrl", "127.0.0.1:" + std::to_string(server.host->GetPort())},
                     {"realtimeServerSessionKey", "key-42"},
                     {"playerCards", cards},
                     {"opponentCards", {{{"id", 1}, {"cardType", "Card_Bubble"}}}},
                     {"extraData", rules}};
    http.On(MATCHMAKING, {.body = reply.dump()});
  }
  // Needs a connected client: server.peer is 0 until then, which is why Admit waits for it first.
  void Say(const BattleCommand& command) { server.host->Send(server.peer, EncodeFrame(command)); }
  /// Waits for a command of the client, past all others.
  Json Hear(BattleCommandType type) {
    // Commands ahead of the wanted one are taken off the queue and dropped. Tests must thus call
    // Hear in the order in which the client sends, as a command once passed over cannot be heard
    // later.
    Json command;
    const auto arrived = [&] {
      while (!server.received.empty()) {
        command = Json::parse(server.received.front());
        server.received.pop_front();
        if (command["type"] == int(type)) return true;
      }
      return false;
    };
    robot.WaitUntil(arrived, EnumText(type), 20);
    return command;
  }
  /// Lets the client in, and returns its login and what it asks for.
  std::pair<Json, Json> Admit() {
    robot.WaitUntil([this] { return server.peer != 0; }, "the client", 20);
    // Each side waits for the other here: the server's version brings the client's login, and the
    // Ok brings its request for a battle. Hearing before saying would wait in vain.
    Say(BattleCommandServerInfo(BATTLE_SERVER_VERSION));
    const Json credentials = Hear(BattleCommandType::Login);
    Say(BattleCommandLoginResponse(BattleCommandLoginState::Ok));
    return {credentials, Hear(BattleCommandType::FindBattle)["options"]};
  }
  void Start(const std::string& mapId) {
    // The id "ada" must be that of the login, for the client to find itself on team 1. At 20 steps
    // per second, 4000 steps last 200 seconds.
    Json info = Json::parse(R"({"battleId": "battle-42", "stepsPerSecond": 20, "durationInSteps": 4000,
      "players": [{"id": "ada", "playerTeam": 1}, {"id": "rival", "playerTeam": 2, "playerType": 1}]})");
    info["mapId"] = mapId;
    Say(BattleCommandStartBattle(FromJson<std::shared_ptr<BattleInfoData>>(info.dump())));
    BattleCommandTime time;
    // Names the last step of the battle at once, so that the tests need not send the time again
    // while they play.
    time.timeStep = 4000;
    Say(time);
    robot.WaitUntil([] { return BattleLogic::Instance()->GetState() == BattleState::Playing; }, "the battle",
                    20);
  }

  static constexpr const char* MATCHMAKING = "/v1/matchmaking";
  Json login = Json::parse(SampleReplies::Login());
  PlainPeer server;
};

TEST_F(OnlineBattle, TakesItsKeysRulesRivalAndResultFromTheServers) {
  // A search that the player cancels ends at the server, too, or the menu would wait for it.
  http.On(MATCHMAKING, {.fault = TestHttpServer::Fault::Silence});
  robot.Tap("StartMultiplayerBattleButton");
  robot.WaitUntil([this] { return !Sent(MATCHMAKING).empty(); }, "the search");
  robot.Tap("BtnCancel");
  WaitForMenu();

  // Starting from the defaults, only two values change; the 7 is read back once the battle runs,
  // as proof that the rules came with the matchmaking reply.
  const auto rules = BattleConfigurationData::DefaultConfiguration(GamePlayer::GameData::GetGameConstants());
  rules->startingEnergy = 7;
  rules->startTimeDelay = fint::CreateFromInt(1000);  // from then on companions sink with their mothership
  // Replaces the silent reply, and must do so before the tap that asks for it.
  Match("MapTidewell", ToJson(*rules));
  robot.Tap("StartMultiplayerBattleButton");
  const auto [credentials, options] = Admit();
  EXPECT_EQ(credentials["playerId"], "ada");
  EXPECT_EQ(credentials["playerLevel"], 2);
  EXPECT_EQ(credentials["token"], "key-42");
  // Compares the whole object, so a field too many fails as well as a wrong one.
  EXPECT_EQ(options, (Json{{"mapId", "MapTidewell"}, {"battleId", "battle-42"}}));

  Start("MapTidewell");
  EXPECT_EQ(BattleLogic::Instance()->GetBattleConfiguration()->startingEnergy, 7);
  BattleSimulation& battle = *Battle::Instance().GetBattleSimulation();
  PlayerAI* rival = battle.GetSimulation()->GetManager<PlayerAIManager>()->GetAI(PlayerTeam::Team2);
  EXPECT_TRUE(rival->ForceTryToPlayCard("Card_Bubble")) << "A computer plays its own deck";
  BattleCommandMessage thanks;
  thanks.playerTeam = PlayerTeam::Team1;
  thanks.messageId = BattleMessageType::Thanks;
  Say(thanks);
  Play("wait PlayerReaction/Bubble\nexpect PlayerReaction Thanks!");

  battle.ForceWin(PlayerTeam::Team1);
  battle.ForceEndBattleTime(fint::one);
  robot.Pass(0.5);
  robot.Pause(31);  // an ended battle keeps its result

  const Json result = Hear(BattleCommandType::BattleFinished);
  EXPECT_EQ(result["winningPlayerId"], "ada");
  EXPECT_EQ(result["team1Score"], 1);
  // Must be in place before EndBattle, on which the client asks for its rewards. The mmr is the
  // new total, not the gain: 57 appears on the main screen, while the popup shows the +27 by which
  // it rose.
  http.On("/v1/battle/applyRewards", {.body = R"({"mmr": 57, "winnerId": "ada", "team1Score": 1,
    "rewards": [{"rewardType": "GOLD", "amount": 20}]})"});
  Say(BattleCommandEndBattle());
  robot.Wait("BattleEndedPopup");
  robot.Pass(0.5);
  robot.Expect("BattleEndedPopup", "+27");
  robot.Expect("BattleEndedPopup", "20");
  // The reply's team1Score of 1 gives the player one sunk ship; the opponent, for whom the reply
  // has no score, gets none.
  EXPECT_EQ(Robots::FindShown("BattleEndedPopup/Player/Sunk").size(), 1);
  EXPECT_EQ(Robots::FindShown("BattleEndedPopup/Opponent/Sunk").size(), 0);
  EXPECT_EQ(Player().GetPlayerStats().GetMatchStats().GetMultiplayerWon(), 1);
  // Comparing the full list also proves that the rewards were asked for just once.
  EXPECT_EQ(Sent("/v1/battle/applyRewards"), std::vector<std::string>{R"({"battleId":"battle-42"})"});
  robot.Tap("BtnOk");
  WaitForMenu();
  robot.Expect("MainScreen", "57");
}

class OnlineTutorial : public OnlineBattle {
protected:
  OnlineTutorial() {
    // With no lesson finished, the client begins the first one by itself after the login.
    login["player"]["tutorialProgress"]["finishedTutorials"] = Json::array();
    http.On("/v1/login", {.body = login.dump()});
    for (const char* path : {START, END}) http.On(path, {});
    // Keeps the search open until the test has read from the request which map and rules the
    // client wants.
    http.On(MATCHMAKING, {.fault = TestHttpServer::Fault::Silence});
  }

  static constexpr const char* START = "/v1/player/tutorial/start";
  static constexpr const char* END = "/v1/player/tutorial/end";
};

TEST_F(OnlineTutorial, FightsOverTheNetworkAndReportsItsStartAndEnd) {
  EXPECT_EQ(Sent(START), std::vector<std::string>{R"({"id":"FirstBattle"})"});
  robot.Follow();
  robot.WaitUntil([this] { return !Sent(MATCHMAKING).empty(); }, "the search");
  const Json request = Json::parse(Sent(MATCHMAKING).at(0));
  // The client itself chooses the lesson's map and rules, and the server hands them back
  // unchanged.
  Match(request["mapId"], request["extraData"]);
  Admit();
  Start(request["mapId"]);
  EXPECT_EQ(Sent(END), std::vector<std::string>());

  const WorldEntityManager& entities = *Battle::Instance().GetBattleSimulation()->GetEntitiesManager();
  // Sinking the rival's mothership wins the battle by the rules themselves, without ForceWin.
  entities.GetPlayerTeamMotherships(PlayerTeam::Team2).at(0)->DestroySelfEntity();
  Json result = Hear(BattleCommandType::BattleFinished);
  // The client's own result serves as the rewards reply, where the winner goes by another name.
  result["winnerId"] = result["winningPlayerId"];
  http.On("/v1/battle/applyRewards", {.body = result.dump()});
  Say(BattleCommandEndBattle());
  robot.Wait("BattleEndedPopup", 20);
  robot.WaitUntil([this] { return !Sent(END).empty(); }, "the end of the lesson");
}

}  // namespace
}  // namespace GameBattle
