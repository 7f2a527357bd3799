/*
 * Runs the multiplayer connector against a plain peer on an in-memory network and checks what the
 * client reports and what reaches the server. The fixture writes state changes, command types and
 * errors into one list. Hear runs frames, lets the server poll and empties that list, so each
 * expectation covers just what happened since the last. Link stops while the client waits for its
 * first command; LinkAndGreet sends the server info that completes the connection.
 */
#include <cerrno>

#include "model/game/GameData.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/battle/session/SessionTest.h"

namespace GameBattle {

class NetworkConnector : public SessionTest {
protected:
  NetworkConnector() {
    Client().SetConnectorType(BattleConnectionConnectorType::Multiplayer);
    Client().onBattleConnectionStateChanged.Add(&Client(),
                                                [this](auto state) { heard.push_back(EnumText(state)); });
    Client().onBattleCommandReceived.Add(&Client(),
                                         [this](auto& command) { heard.push_back(EnumText(command.type)); });
    Client().onBattleError.Add(&Client(), [this](auto& error) { heard.push_back("error " + error); });
  }

  /// Connects as far as the transport goes, without a greeting.
  void Link() {
    Client().Connect("battle.example:7000");
    RunFrames(2);
    // The poll stores the peer of the new link, which Send needs as its target.
    server.Poll();
  }
  void LinkAndGreet() {
    Link();
    server.Send(SAMPLE_COMMANDS[2].json);
    RunFrames(1);
    // Forgets the connecting states, so a test that starts here sees only its own events.
    heard.clear();
  }
  /// What the client's events report in the next frames.
  Lines Hear(int frames) {
    RunFrames(frames);
    server.Poll();
    return std::exchange(heard, {});
  }

  // Declared before server, which is started from it. The cast throws if the fixture runs on
  // another network.
  MemoryUdp& udp = dynamic_cast<MemoryUdp&>(GetUdp());
  PlainPeer server{udp.StartServer({Client().connectionKey}, "127.0.0.1", 7000, 1)};
  Lines heard;
};

TEST_F(NetworkConnector, ConnectsWithTheGreetingAndThenMovesOneCommandAFrame) {
  // Starts the count above 0, so the 0 checked further down shows that a connection clears it.
  GamePlayer::GameData::GetConnectionStats().IncrementRealtimeServerErrors();
  udp.ping = 85;
  Link();
  // Sent before the greeting: the player id is taken over at once, but the login itself never
  // reaches the server, whose list is still empty below.
  Client().SendLogin("early", 1, "token", "Early");
  EXPECT_EQ(Client().GetCurrentPlayerId(), "early");
  server.Send(SAMPLE_COMMANDS[2].json);
  server.Send(R"({"type":500})");
  server.Send(R"({"type":400})");
  // Three messages are waiting, yet this frame hands over the greeting alone; the others take one
  // frame each.
  EXPECT_EQ(Hear(1), (Lines{"Connecting", "ConnectedWaitingFirstCommand", "Connected", "ServerInfo"}));
  EXPECT_EQ(Hear(1), Lines{"Time"});
  EXPECT_EQ(Hear(1), Lines{"EndBattle"});
  EXPECT_TRUE(server.received.empty());
  EXPECT_TRUE(Client().IsEndBattleReceived());
  EXPECT_FLOAT_EQ(Client().GetLatency(), 0.085F);
  EXPECT_EQ(GamePlayer::GameData::GetConnectionStats().GetRealtimeServerErrors(), 0);

  Client().SendLogin("ada", 3, "s3cret", "Ada");
  Client().SendFindBattle({"m", "b"});
  Client().SendFinishBattle(99, "ada", true, 3, 1);
  EXPECT_FALSE(Client().IsEndBattleReceived());
  // Login, find battle and battle finished. They were queued together and leave one a frame, in
  // the order of the calls.
  for (const int sample : {0, 3, 9}) {
    Hear(1);
    EXPECT_EQ(std::exchange(server.received, {}), std::deque{SAMPLE_COMMANDS[sample].json});
  }

  // Refused while connected, even though the type is the one already in use.
  Client().SetConnectorType(BattleConnectionConnectorType::Multiplayer);
  EXPECT_EQ(CountLogged("Can't switch communication connector type"), 1);
  Client().Disconnect();
  EXPECT_EQ(Hear(1), (Lines{"Disconnecting", "Disconnected"}));
  EXPECT_TRUE(server.closed);
  // Without a link there is nothing to end, so no state is reported.
  Client().Disconnect();
  EXPECT_EQ(Hear(1), Lines{});
}

TEST_F(NetworkConnector, ASlowPhoneGetsAsManyCommandsASecondAsAFastOne) {
  LinkAndGreet();
  for (int i = 0; i < 13; ++i) server.Send(R"({"type":500})");
  for (int i = 0; i < 2; ++i) Client().SendMessage(PlayerTeam::Team1, BattleMessageType::Thanks);
  // At 60 commands a second, 0.2 seconds are worth 12. The 13th stays in the buffer and comes in
  // the next frame, while paused.
  host.RunFrame(0.2F);
  EXPECT_EQ(Hear(0), Lines(12, "Time"));
  EXPECT_EQ(server.received.size(), 1);  // it still sends one a frame

  host.SetPaused(true);
  EXPECT_EQ(Hear(1), Lines{"Time"});
  host.SetPaused(false);
  for (int i = 0; i < 13; ++i) server.Send(R"({"type":500})");
  // The 20 seconds after the pause would pay for all 13 commands, but this frame is allowed only
  // one.
  host.RunFrame(20);
  EXPECT_EQ(Hear(0), Lines{"Time"}) << "after a pause the battle catches up gently";
}

TEST_F(NetworkConnector, EveryBadAddressEndsInDisconnected) {
  // The first three do not split into host and port: they are logged and leave the state alone. A
  // port that is no number or is above 65535 fails after Connecting. At 7001 nobody listens, so
  // the transport fails and the link is torn down through Disconnecting.
  const std::pair<const char*, Lines> cases[] = {
      {"", {}},
      {"host", {}},
      {"a:1:2", {}},
      {"host:x", {"Connecting", "error Invalid port in server URL: host:x", "Disconnected"}},
      {"host:70000", {"Connecting", "error Invalid port in server URL: host:70000", "Disconnected"}},
      {"host:7001", {"Connecting", "error ConnectionFailed", "Disconnecting", "Disconnected"}}};
  for (const auto& [address, expected] : cases) {
    Client().Connect(address);
    EXPECT_EQ(Hear(5), expected) << address;
  }
  EXPECT_EQ(CountLogged("Invalid server URL: "), 3);
  LinkAndGreet();
  EXPECT_TRUE(Client().Connected());
}

TEST_F(NetworkConnector, CommandsReceivedBeforeTheServerClosesAreStillHandedOver) {
  LinkAndGreet();
  // The unreadable text uses up a turn without an event, which is why EndBattle is not heard in
  // the frame after Time.
  for (const char* json : {R"({"type":500})", "nonsense", R"({"type":400})"}) server.Send(json);
  server.host->Disconnect(server.peer);
  EXPECT_EQ(Hear(1), Lines{"Time"});
  // The closing is reported after the buffer is empty, so an end command sent just before it is
  // not lost.
  EXPECT_EQ(Hear(4), (Lines{"EndBattle", "error RemoteClose", "Disconnecting", "Disconnected"}));
  EXPECT_EQ(CountLogged("Warning: BattleConnectionClientConnectorSocketUdp: Disconnected (RemoteClose)"), 1);
}

TEST_F(NetworkConnector, AnImpossibleLengthOrANetworkErrorEndsTheLink) {
  LinkAndGreet();
  // Low byte first, fe ff is 0xfffe, which is -2 as a signed 16-bit number.
  server.host->Send(server.peer, "\xfe\xff{}");
  EXPECT_EQ(Hear(2), (Lines{"error Invalid battle frame length: -2", "Disconnecting", "Disconnected"}));

  LinkAndGreet();
  udp.RaiseNetworkError(ENETDOWN);
  server.Send(R"({"type":500})");
  // The time command sent after the error is not heard, as the error ends the link first.
  EXPECT_EQ(Hear(2), (Lines{"error BattleConnectionClientConnectorSocketUdp Network Error", "Disconnecting",
                            "Disconnected"}));
  EXPECT_EQ(CountLogged("Network Error: Network is down"), 1);
}

TEST_F(NetworkConnector, WhatIsTooLongIsDroppedAndTheLinkStays) {
  LinkAndGreet();
  // The name alone exceeds the 32768 bytes of a frame, so the login is logged and dropped.
  Client().SendLogin("ada", 3, "token", std::string(40000, 'x'));
  // Either message fits the buffer, but the two together need over 40000 bytes, so the second is
  // dropped whole and the first still comes out.
  for (int i = 0; i < 2; ++i) server.Send(R"({"type":700,"hash":")" + std::string(20000, 'x') + "\"}");
  EXPECT_EQ(Hear(3), Lines{"SimulationHash"});
  EXPECT_TRUE(server.received.empty());
  EXPECT_EQ(CountLogged("too long to send"), 1);
  EXPECT_EQ(CountLogged("Receive buffer is full"), 1);
}

TEST_F(NetworkConnector, HandlersMayDisconnectAndReplaceTheConnector) {
  // Both calls are made from inside the client's own state event, so the client has to bear losing
  // its link, and then its connector, while it is still reporting.
  const auto leaving = Client().onBattleConnectionStateChanged.Subscribe([](BattleConnectionState state) {
    if (state == BattleConnectionState::Connected) Client().Disconnect();
    if (state == BattleConnectionState::Disconnected)
      Client().SetConnectorType(BattleConnectionConnectorType::Singleplayer);
  });
  Link();
  heard.clear();
  server.Send(SAMPLE_COMMANDS[2].json);
  // ServerInfo is not in the list: the handler has left before the greeting could be passed on as
  // a command.
  EXPECT_EQ(Hear(3), (Lines{"Connected", "Disconnecting", "Disconnected"}));
  EXPECT_EQ(Client().GetConnectorType(), BattleConnectionConnectorType::Singleplayer);
}

TEST_F(NetworkConnector, TheLogShowsCommandsButNoTokenAndSurvivesAnUnreadableEvent) {
  Place("Managers/Server");
  LinkAndGreet();
  Client().SendLogin("ada", 3, "s3cret", "Ada");
  // The inner event is a lone brace. The command is still logged and handed over, and the next one
  // follows as usual.
  server.Send(R"({"type":600,"timeStep":5,"eventDataJson":"{"})");
  server.Send(R"({"type":500})");
  EXPECT_EQ(Hear(2), (Lines{"PlayerEvent", "Time"}));
  EXPECT_EQ(CountLogged("BattleConnectionClient.SendCommand(): " + SAMPLE_COMMANDS[0].logText), 1);
  EXPECT_EQ(CountLogged("BattleConnectionClient: Received command: PlayerEvent from server with timeStep 5"),
            1);
  // Counts cannot be negative, so a sum of 0 means that neither the token nor a received time
  // command was logged.
  EXPECT_EQ(CountLogged("s3cret") + CountLogged("command: Time"), 0);
}

}  // namespace GameBattle
