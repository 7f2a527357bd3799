// Whatever a stranger sends, neither end may crash or hang. Each repetition draws other traffic, so a long
// run is: session_tests --gtest_filter='ArbitraryTraffic.*' --gtest_repeat=200 2>/dev/null

#include <random>

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/SinglePlayerDebugSettings.h"
#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "tests/battle/session/PlainBattleView.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/battle/session/SessionTest.h"
#include "tests/model/ShippedCatalogs.h"

namespace GameBattle {

// Sends traffic that is nearly right: sample commands and card uses with swapped JSON values, at
// times with damaged bytes. Each test feeds it to one end while frames run, then asserts that
// something valid still got through, since a test where nothing arrived would prove nothing.
class ArbitraryTraffic : public SessionTest {
protected:
  ArbitraryTraffic() {
    InstallShippedCatalogs();
    deck = SinglePlayerDebugSettings::GetDefaultDeckConfiguration();
  }

  // Gives 0 to end - 1. An end of 0 would divide by zero, so callers pass sizes of texts and lists
  // that hold something.
  int Below(std::size_t end) { return static_cast<int>(random() % end); }

  /// Replaces one value of a JSON text.
  std::string WithOddValue(std::string json) {
    static const Lines values = {
        "0",    "1",  "2",  "-1",   "4096", "2147483647", "-2147483648",     "1e99", "9223372036854775807",
        "null", "[]", "{}", "\"\"", "true", "[null]",     "\"\\u00e9{0}%n\""};
    // Takes the next colon after a random place. In {"type":500,"timeStep":2} places 0 to 7 pick
    // the first, 8 to 22 the second, and the last two find none, so the text stays as it is.
    const std::size_t colon = json.find(':', Below(json.size()));
    if (colon == std::string::npos) return json;
    // The value is taken to end at the next comma or brace, so a nested object loses just its
    // head: "options":{"mapId":"m","battleId":"b"} may become "options":0,"battleId":"b"}, which
    // no longer parses.
    return json.replace(colon + 1, json.find_first_of(",}", colon) - colon - 1, values[Below(values.size())]);
  }

  std::string CardUse(int step) {
    const auto coordinate = [&](int end) { return fint::CreateFromInt(Below(end)); };
    const auto use = BattleCommandPlayerEvent::UseCard(
        PlayerTeam(Below(3)), {coordinate(24), coordinate(36)}, Below(30) - 5,
        deck.selectedCards[Below(deck.selectedCards.size())].definition->GetId(), Below(20), 0);
    // Damages the inner event text before framing, so the outer command still parses and the
    // trouble first shows when the event is read.
    if (Below(2) == 0) use->eventDataJson = WithOddValue(use->eventDataJson);
    use->timeStep = step;
    return EncodeFrame(*use);
  }

  /// Mostly a well-formed command with odd values; sometimes a damaged frame, or noise.
  std::string Message(int step) {
    if (Below(3) == 0) return CardUse(step);
    std::string json = SAMPLE_COMMANDS[Below(SAMPLE_COMMANDS.size())].json;
    // The values change before the length is put in front, so such a frame is whole and odd in
    // content alone.
    for (int changes = Below(3); changes > 0; --changes) json = WithOddValue(json);
    std::string bytes = FrameOf(json);
    // The byte may be one of the two length bytes, which shifts where the receiver looks for the
    // next frame.
    if (Below(10) == 0) bytes[Below(bytes.size())] = static_cast<char>(random());
    if (Below(100) == 0) bytes.resize(Below(300), static_cast<char>(random()));
    if (Below(100) == 0)
      std::generate(bytes.begin(), bytes.end(), [&] { return static_cast<char>(random()); });
    return bytes;
  }

  // Counts on through the repetitions of one process and seeds the generator, so a failing
  // repetition returns when the tests are repeated as often again.
  static inline unsigned runs = 0;
  std::mt19937 random{++runs};
  DeckConfiguration deck;
};

TEST_F(ArbitraryTraffic, AtTheClient) {
  PlainBattleView view;
  int commands = 0;
  const auto playing = Client().onBattleCommandReceived.Subscribe([&](const BattleCommand& command) {
    ++commands;
    if (const auto* start = command.As<BattleCommandStartBattle>()) {
      BattleLogic::Instance()->StartBattle({}, start->battleInfo, {}, {});
      Battle::Instance().StartBattle(start->battleInfo, deck, BattleLogic::Instance()->GetPlayerTeam(), deck,
                                     BattleLogic::GetRulesOrDefault());
    }
    view.Apply(command);
  });
  PlainPeer server{GetUdp().StartServer({Client().connectionKey}, "127.0.0.1", 7000, 2)};
  Client().SetConnectorType(BattleConnectionConnectorType::Multiplayer);
  Client().SendLogin("ada", 3, "token", "Ada");
  for (int frame = 0; frame < 600; ++frame) {
    if (frame % 100 == 0) Client().Disconnect();  // a broken length may have stalled the link
    Client().Connect("server:7000");
    // Looked up again in each frame, because a sample start command may have replaced the battle.
    // Until a first start it is null and step 0 is used.
    const auto battle = Battle::Instance().GetBattleSimulation();
    const int step = battle == nullptr ? 0 : battle->GetSimulation()->GetSimulationTime().GetStep();
    server.Poll();
    server.host->Send(server.peer, Message(step + 20));
    RunFrames(1);
    if (battle == nullptr) continue;
    // The test grants time itself, up to the step the card uses are stamped with, so the
    // simulation moves on even when the traffic brings no fitting time command.
    battle->HandleTimeCommand(step + 20);
    battle->Update(fint::CreateFromFraction(1, 4));
  }
  EXPECT_GT(commands, 0);
}

TEST_F(ArbitraryTraffic, AtTheServer) {
  options.listen = "127.0.0.1";
  Place("Managers/BattleTestServer");
  std::vector<PlainPeer> clients(6);
  for (int frame = 0; frame < 400; ++frame) {
    for (PlainPeer& client : clients) {
      if (client.host == nullptr || client.closed || Below(100) == 0) {
        client = {GetUdp().StartClient({Client().connectionKey})};
        client.peer = client.host->Connect("server", 8999);
        // Nine player ids among six clients and three battle ids make some clients share a player
        // and many meet in one battle.
        client.Send(R"({"type":100,"token":"","playerName":"","clientVersion":3,"playerId":")" +
                    std::to_string(Below(9)) + "\"}");
        client.Send(R"({"type":200,"options":{"mapId":"m","battleId":")" + std::to_string(Below(3)) + "\"}}");
      }
      if (Below(3) == 0) client.host->Send(client.peer, Message(0));
      client.Poll();
    }
    host.RunFrame(0.2F);
  }
  EXPECT_GT(CountLogged("Sending command: StartBattle"), 0);
  EXPECT_TRUE(BattleTestServerBehavior::Instance()->Listening());
}

}  // namespace GameBattle
