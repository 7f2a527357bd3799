/*
 * Runs the battle test server inside the test process and plays matches against it with plain
 * clients that send and expect raw JSON. A client dials, is greeted, logs in and asks for a
 * battle; the second one to ask starts the match. The fixture's helpers build on each other in
 * that order, and Await drives both sides by running a host frame and then polling the clients.
 * Tests use in-memory UDP, or ENet where real sockets and timeouts matter. Results are read from
 * what clients received, the captured HTTP reports and the log.
 */
#include <list>
#include <thread>

#include "battle/session/BattleLogic.h"
#include "battle/session/commands/BattleCommandFactory.h"
#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "engine/network/enet/EnetUdp.h"
#include "engine/network/null/NullHttp.h"
#include "engine/panels/null/NullPanels.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/battle/session/SessionTest.h"
#include "tests/engine/network/BareEnetClient.h"

namespace GameBattle {

namespace {

// The id and name are pasted in unescaped, so they must not need JSON escaping. Version 3 is
// accepted; the first test shows version 2 being refused.
std::string LoginJson(const std::string& id, const std::string& name = "", int version = 3) {
  return R"({"type":100,"playerId":")" + id + R"(","playerLevel":3,"token":"t","playerName":")" + name +
         R"(","clientVersion":)" + std::to_string(version) + "}";
}

// The battle id "b" given here comes back in the body of the finish report.
const std::string FIND_JSON = R"({"type":200,"options":{"mapId":"m","battleId":"b"}})";

std::string FinishedJson(const std::string& winner) {
  return R"({"type":800,"winningPlayerId":")" + winner + "\"}";
}

}  // namespace

/// The development server as -listen starts it, with plain clients.
class TestServer : public SessionTest {
protected:
  explicit TestServer(std::unique_ptr<Udp> udp = std::make_unique<MemoryUdp>())
      : SessionTest(std::move(udp)) {
    options.listen = "127.0.0.1";
    // Port 0 leaves the choice to the system, so clients must connect to the server's udpPort and
    // not to this option. Both options are set before the server is placed, because it starts
    // listening with them.
    options.port = 0;
    Place("Managers/BattleTestServer");
    BattleTestServerBehavior::Instance()->logCommands = false;
  }

  /// Runs frames until a condition holds; slowly, so that a real network keeps up.
  template <class Condition>
  void Await(Condition holds) {
    // The condition is checked before the first frame, so one that already holds costs no time.
    // The limit of 20000 frames means at least 20 real seconds but only 20 seconds of game time,
    // after which the test fails instead of hanging.
    for (int frames = 0; !holds(); ++frames) {
      if (frames > 20000) throw std::runtime_error("It did not happen");
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      host.RunFrame(0.001F);
      for (PlainPeer& client : clients) client.Poll();
    }
  }
  /// The next command that a client receives, apart from time grants unless one is wanted.
  std::string Next(PlainPeer& client, bool wantTime = false) {
    // The condition also discards unwanted time grants from the front of the queue, so they are
    // lost to a later call that wants them. Pass wantTime to see them in order.
    Await([&] {
      while (!wantTime && !client.received.empty() && client.received.front().starts_with(R"({"type":500)"))
        client.received.pop_front();
      return !client.received.empty();
    });
    const std::string json = client.received.front();
    client.received.pop_front();
    return json;
  }
  std::shared_ptr<BattleCommand> NextCommand(PlainPeer& client) {
    return BattleCommandFactory::FromJson(Next(client));
  }

  // Returns before the connection exists; it takes the frames run by a later Await to complete it.
  PlainPeer& Dial(const std::string& key) {
    PlainPeer& client = clients.emplace_back(PlainPeer{GetUdp().StartClient({key})});
    client.host->Connect("127.0.0.1", BattleTestServerBehavior::Instance()->udpPort);
    return client;
  }
  // Connects with the right key and consumes the greeting, which the server sends before any
  // login.
  PlainPeer& Greeted() {
    PlainPeer& client = Dial(Client().connectionKey);
    EXPECT_EQ(
        Next(client),
        R"({"type":110,"timeStep":0,"serverInfo":{"version":65246},"message":"Welcome to test server!"})");
    return client;
  }
  /// A client that has logged in and asked for the battle.
  PlainPeer& Join(const std::string& id, const std::string& name = "") {
    PlainPeer& client = Greeted();
    client.Send(LoginJson(id, name));
    EXPECT_EQ(Next(client), SAMPLE_COMMANDS[1].json);
    client.Send(FIND_JSON);
    return client;
  }
  // Waits until ada's search is counted before bob joins, so that ada is the first of the pair.
  // Both must receive the identical start command, which is kept in start. The pair holds
  // references, so a const structured binding still gives clients that can send.
  std::pair<PlainPeer&, PlainPeer&> StartMatch() {
    PlainPeer& ada = Join("ada", "Ada");
    AwaitMatches(1);
    PlainPeer& bob = Join("bob");
    start = Next(ada);
    EXPECT_EQ(Next(bob), start);
    return {ada, bob};
  }
  void AwaitClosed(const PlainPeer& client) {
    Await([&] { return client.closed; });
  }
  /// Reads the number from the overlay.
  void AwaitMatches(int count) {
    // The count stands at the end of the first cell of the newest row. A search still waiting for
    // an opponent already counts as a match.
    const auto& rows = dynamic_cast<NullPanels&>(GetPanels()).rows;
    Await([&] {
      return !rows.empty() && rows.back()[0].ends_with("\nActive matches: " + std::to_string(count));
    });
  }

  // Refers to the live list in NullHttp, so requests made later appear without fetching it again.
  const std::vector<HttpRequest>& reports = dynamic_cast<NullHttp&>(GetHttp()).requests;
  // A list, because tests hold references to earlier clients while new ones are added; a vector
  // would move them when it grows.
  std::list<PlainPeer> clients;
  std::string start;
};

// Same server and clients over real ENet sockets on the loopback address.
class TestServerOverUdp : public TestServer {
protected:
  TestServerOverUdp() : TestServer(std::make_unique<EnetUdp>(std::chrono::seconds(2))) {}
};

TEST_F(TestServerOverUdp, RunsAWholeMatchAndTurnsOthersAway) {
  const auto [ada, bob] = StartMatch();
  // Copied, because the parsed command dies at the end of this statement. The seed is then
  // overwritten with the sample's, so the comparison covers everything except the seed the server
  // picked.
  auto started = *BattleCommandFactory::FromJson(start)->As<BattleCommandStartBattle>();
  started.battleInfo->seed = 7;
  EXPECT_EQ(BattleCommandFactory::ToJson(started), SAMPLE_COMMANDS[4].json);
  EXPECT_EQ(Next(bob, true), R"({"type":500,"timeStep":2})");
  EXPECT_EQ(Next(bob, true), R"({"type":500,"timeStep":4})");

  // A third player may log in, and is closed on asking for a battle while the match runs. A client
  // with the wrong key is closed without even the greeting.
  AwaitClosed(Join("eve"));
  PlainPeer& stranger = Dial("another key");
  AwaitClosed(stranger);
  EXPECT_TRUE(stranger.received.empty());
  PlainPeer& outdated = Greeted();
  outdated.Send(LoginJson("old", "", 2));
  EXPECT_EQ(Next(outdated),
            R"({"type":101,"timeStep":0,"state":0,"errorMessage":"Invalid battle client version"})");
  // The refused client stays connected, but a second login, now with the right version, gets no
  // answer. The end of the test checks both.
  outdated.Send(LoginJson("old"));

  // The hash goes to bob alone: the next command ada sees is already the 600. The other two go to
  // both players, the sender included, with identical text.
  for (const int sample : {8, 7, 10}) ada.Send(SAMPLE_COMMANDS[sample].json);
  EXPECT_EQ(NextCommand(bob)->As<BattleCommandSimulationHash>()->hash, "AB12");
  for (const char* type : {R"({"type":600)", R"({"type":900)"}) {
    const std::string relayed = Next(ada);
    EXPECT_TRUE(relayed.starts_with(type)) << relayed;
    EXPECT_EQ(Next(bob), relayed);
  }

  bob.Send(FinishedJson("ada"));
  EXPECT_EQ(NextCommand(ada)->type, BattleCommandType::EndBattle);
  EXPECT_EQ(NextCommand(bob)->type, BattleCommandType::EndBattle);
  // The first result stands: ada's later claim that bob won does not change the single report.
  ada.Send(FinishedJson("bob"));
  Pass(5.1);
  AwaitClosed(ada);
  AwaitClosed(bob);
  ASSERT_EQ(reports.size(), 1U);
  EXPECT_EQ(reports[0].url, "http://127.0.0.1:8090/v1/battle/finish");
  EXPECT_EQ(reports[0].body, R"({"battleId":"b","winnerLoginId":"ada"})");
  EXPECT_EQ(*reports[0].headers.Find("Content-Type"), "application/json");
  EXPECT_TRUE(!outdated.closed && outdated.received.empty());
  EXPECT_EQ(logged, Lines{"Log: The battle server listens on port " +
                          std::to_string(BattleTestServerBehavior::Instance()->udpPort)});
}

TEST_F(TestServerOverUdp, APeerThatVanishesEndsItsMatch) {
  PlainPeer& ada = Join("ada");
  // This client is not in the clients list, so Await does not poll it and it falls silent without
  // a disconnect. ENet measures timeouts in real time, which is why Await sleeps between frames.
  BareEnetClient vanishing(BattleTestServerBehavior::Instance()->udpPort, Client().connectionKey);
  vanishing.Send(FrameOf(LoginJson("bob")));
  vanishing.Send(FrameOf(FIND_JSON));
  EXPECT_EQ(NextCommand(ada)->type, BattleCommandType::StartBattle);
  AwaitClosed(ada);
  AwaitMatches(0);
}

TEST_F(TestServerOverUdp, TheGameThatGivesUpASearchLeavesNoGhost) {
  Client().SetConnectorType(BattleConnectionConnectorType::Multiplayer);
  Client().Connect("localhost:" + std::to_string(BattleTestServerBehavior::Instance()->udpPort));
  Await([] { return Client().Connected(); });
  Client().SendLogin("ada", 3, "token", "Ada");
  Client().SendFindBattle({"m", "b"});
  AwaitMatches(1);
  // Switched on just before the disconnect, since the message counted below belongs to this log.
  // With it off, the first test logs nothing but the listening line.
  BattleTestServerBehavior::Instance()->logCommands = true;
  Client().Disconnect();
  AwaitMatches(0);
  EXPECT_EQ(CountLogged("Peer disconnected from 127.0.0.1:"), 1);
  // Logs in as "ada" again and needs a fresh pair, so it would fail if the abandoned search were
  // still waiting.
  StartMatch();
}

TEST_F(TestServer, ClientsThatBreakTheProtocolAreDisconnected) {
  // In turn: a search before login, a second login, a player event outside a match, and a frame
  // that FrameOf did not build. They go straight to the host so that the last one is sent as it
  // stands.
  const std::vector<Lines> offences = {{FrameOf(FIND_JSON)},
                                       {FrameOf(LoginJson("a")), FrameOf(LoginJson("a"))},
                                       {FrameOf(SAMPLE_COMMANDS[7].json)},
                                       {"\xff\xff{}"}};
  for (const Lines& frames : offences) {
    PlainPeer& client = Greeted();
    for (const std::string& frame : frames) client.host->Send(client.peer, frame);
    AwaitClosed(client);
  }
  PlainPeer& first = Join("ada");
  AwaitClosed(Join("ada"));
  EXPECT_FALSE(first.closed);

  // Together the names no longer fit the start command.
  Join("bob", std::string(32600, 'x'));
  // The waiting player is closed too, having received no start command, and the log tells of it
  // once.
  AwaitClosed(first);
  EXPECT_TRUE(first.received.empty());
  EXPECT_EQ(CountLogged("too long to send"), 1);
}

TEST_F(TestServer, NobodySpeaksForTheOtherTeamOrNamesAStrangerAsWinner) {
  const auto [ada, bob] = StartMatch();
  bob.Send(SAMPLE_COMMANDS[7].json);
  bob.Send(SAMPLE_COMMANDS[10].json);
  // None of the first three messages may reach ada: they are sent before the result, so a relayed
  // one would arrive ahead of EndBattle. Bob is not cut off for them, and his unknown winner
  // becomes an empty one in the report.
  bob.Send(R"({"type":600,"eventDataJson":"{"})");
  bob.Send(FinishedJson("eve"));
  EXPECT_EQ(NextCommand(ada)->type, BattleCommandType::EndBattle);
  EXPECT_EQ(reports.at(0).body, R"({"battleId":"b","winnerLoginId":""})");
}

TEST_F(TestServer, WhatALeavingPlayerSentStillCountsAndTheReportMayOutliveTheMatch) {
  const auto [ada, bob] = StartMatch();
  ada.Send(SAMPLE_COMMANDS[7].json);
  ada.Send(FinishedJson("bob"));
  // The event and the result were sent before the disconnect, so the server must handle them
  // first. Stopping the server afterwards closes bob but leaves the report as it was made.
  ada.host->Disconnect(ada.peer);
  EXPECT_EQ(NextCommand(bob)->type, BattleCommandType::PlayerEvent);
  Await([&] { return !reports.empty(); });
  BattleTestServerBehavior::Instance()->StopListening();
  RunFrames(3);
  AwaitClosed(bob);
  EXPECT_EQ(reports.at(0).body, R"({"battleId":"b","winnerLoginId":"bob"})");
}

TEST_F(TestServer, AResultCountsThoughTheOtherPlayerLeavesInTheSameFrame) {
  const auto [ada, bob] = StartMatch();
  // No frame runs between these two calls, so the server meets the departure and the result
  // together. Bob's result must still be the one reported.
  ada.host->Disconnect(ada.peer);
  bob.Send(FinishedJson("bob"));
  AwaitClosed(bob);
  ASSERT_EQ(reports.size(), 1U);
  EXPECT_EQ(reports[0].body, R"({"battleId":"b","winnerLoginId":"bob"})");
}

TEST_F(TestServer, WhenTimeRunsOutAndNobodyReportsThereIsNoWinner) {
  const auto rules = BattleLogic::GetRulesOrDefault();
  // The shortened durations must be set before the match starts. The clock then ends at step 43,
  // but the server still waits for a player's result: there is no report after 6.9 seconds, and
  // one with an empty winner within the next 6.
  rules->battleDuration = rules->suddenDeathDuration = 1;
  BattleLogic::Instance()->SetBattleRules(rules);
  const auto [ada, bob] = StartMatch();
  Pass(6.9);
  EXPECT_EQ(Next(ada), R"({"type":400,"timeStep":43})");
  EXPECT_TRUE(reports.empty());
  Pass(6);
  AwaitClosed(bob);
  ASSERT_EQ(reports.size(), 1U);
  EXPECT_EQ(reports[0].body, R"({"battleId":"b","winnerLoginId":""})");
}

TEST_F(TestServer, OfflineMatchmakingSendsThePlayerToItsPort) {
  Place("Managers/Server");
  GamePlayer::GameData::Init("ada", "", "", std::make_shared<GamePlayer::PlayerData>());
  std::string address;
  // The reply comes through the callback, which writes to the local address; Pass gives it two
  // seconds to arrive.
  GameServer::Server::Instance()->FindOpponent({"m", ""},
                                               [&](const auto& reply) { address = reply.realtimeServerUrl; });
  Pass(2);
  EXPECT_EQ(address, "127.0.0.1:" + std::to_string(BattleTestServerBehavior::Instance()->udpPort));
}

TEST_F(TestServer, APortInUseLeavesTheServerStopped) {
  const auto server = BattleTestServerBehavior::Instance();
  server->StopListening();
  // udpPort keeps its number after the server stops, so the squatter can take the same port. It
  // must stay alive until the checks are done, or the port would be free again.
  const auto squatter = GetUdp().StartServer({}, options.listen, server->udpPort, 1);
  server->StartListening();
  // The failure shows up as one logged exception and a server that is not listening; it does not
  // end the test.
  RunFrames(1);
  EXPECT_FALSE(server->Listening());
  EXPECT_EQ(CountLogged("Exception: Can't listen on"), 1);
}

}  // namespace GameBattle
