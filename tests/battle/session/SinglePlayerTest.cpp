/*
 * Plays battles against the single player connector, which takes the server's part within the
 * process. The fixture answers it: server info brings a login, the login response a battle search,
 * and the start command starts first the flow and then the battle. Commands then go on to the
 * view, which drives the simulation and sends its hashes back. What was received, and when, is
 * kept for the tests. Start connects and lets enough time pass for the whole exchange.
 */
#include <nlohmann/json.hpp>
#include <set>

#include "battle/session/BattleLogic.h"
#include "battle/session/commands/BattleCommandFactory.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "foundation/utils/JsonUtils.h"
#include "tests/battle/session/PlainBattleView.h"
#include "tests/battle/session/SessionTest.h"
#include "tests/model/ShippedCatalogs.h"

namespace GameBattle {

class SinglePlayer : public SessionTest {
protected:
  using Connector = BattleConnectionClientConnectorSingleplayer;

  SinglePlayer() {
    InstallShippedCatalogs();
    // Gives the flow the options and rules that OnCommand reads back during the exchange, so it
    // has to come before Start.
    flow.FindBattle({"m", "b"}, nullptr, BattleLogic::GetRulesOrDefault());
  }

  /// Answers the server as the flow's states do.
  void OnCommand(const BattleCommand& command) {
    // The handler gets a reference that it must not keep, so a copy is made by way of JSON, which
    // also sends each command through the factory.
    received.push_back(BattleCommandFactory::FromJson(BattleCommandFactory::ToJson(command)));
    times.push_back(GetTime().GetUnscaledTime());
    if (command.type == BattleCommandType::ServerInfo) Client().SendLogin("ada", 3, "8067", "Ada");
    if (command.type == BattleCommandType::LoginResponse)
      Client().SendFindBattle(flow.GetFindBattleOptions());
    if (const auto* start = command.As<BattleCommandStartBattle>()) {
      // The flow goes first, because the call below asks it for the player's team and the rules.
      flow.StartBattle({}, start->battleInfo, {}, {});
      battle.StartBattle(start->battleInfo, settings.GetPlayerDeckConfiguration(), flow.GetPlayerTeam(), {},
                         flow.GetBattleConfiguration());
    }
    view.Apply(command);
  }
  void Start() {
    Client().Connect("local:8067");
    // Covers the 0.5 and 0.75 seconds of delay in the exchange and leaves about 0.25 seconds of
    // battle.
    Pass(1.5);
  }
  void PlayFrame() {
    host.RunFrame(0.05F);
    // The simulation is offered 0.1 for a frame of 0.05 seconds, so it can keep up with the steps
    // granted to it.
    battle.GetBattleSimulation()->Update(fint::CreateFromFraction(1, 10));
  }
  Connector& GetConnector() { return dynamic_cast<Connector&>(Client().GetConnector()); }

  BattleLogic& flow = *BattleLogic::Instance();
  Battle& battle = Battle::Instance();
  SinglePlayerDebugSettings& settings = Connector::debugSettings;
  PlainBattleView view;
  std::vector<std::shared_ptr<BattleCommand>> received;
  std::vector<double> times;
  // Declared last and so destroyed first: the handler is gone before the lists and the view it
  // writes to.
  Subscription answering = Client().onBattleCommandReceived.Subscribe(
      [this](const BattleCommand& command) { OnCommand(command); });
};

TEST_F(SinglePlayer, ABattleRunsToItsEnd) {
  // Lets the computer play the user's side as well, so that both teams use cards, as checked
  // below.
  flow.SetAutoplay(true);
  Start();
  ASSERT_GT(received.size(), 4U);
  EXPECT_EQ(received[0]->As<BattleCommandServerInfo>()->message, "Welcome to single player connector");
  EXPECT_EQ(received[1]->As<BattleCommandLoginResponse>()->state, BattleCommandLoginState::Ok);
  EXPECT_EQ(received[2]->As<BattleCommandStartBattle>()->battleInfo->durationInSteps, 4800);
  EXPECT_NEAR(times[1] - times[0], 0.5, 0.05);
  EXPECT_NEAR(times[2] - times[1], 0.75, 0.05);
  EXPECT_EQ(times[6], times[2]);  // the grants that gathered behind the start
  EXPECT_EQ(flow.GetOpponentBattleInfo()->id, "ada-dummy1");
  EXPECT_TRUE(flow.UserIsPlayer1() && battle.IsPlayingAgainstBot());

  const auto simulation = battle.GetBattleSimulation();
  // 6000 frames of 0.05 seconds are 300 seconds, more than the 240 that 4800 steps last at 20 a
  // second. The limit keeps a battle that does not finish from hanging the test.
  for (int frames = 0; !simulation->BattleFinished() && frames < 6000; ++frames) PlayFrame();
  ASSERT_TRUE(simulation->BattleFinished());
  // Reported twice to show that the server still ends the battle once. The values are
  // placeholders; the report alone brings the end.
  for (int reports = 0; reports < 2; ++reports) Client().SendFinishBattle(0, "", false, 0, 0);
  Pass(1);
  EXPECT_TRUE(Client().IsEndBattleReceived());

  int granted = 0, ends = 0;
  std::set<PlayerTeam> teamsThatPlayed;
  std::map<int, std::string> echoedHashes;
  // The first three commands are the exchange before the battle, checked above.
  for (std::size_t i = 3; i < received.size(); ++i) {
    const BattleCommand& command = *received[i];
    if (command.type == BattleCommandType::Time) {
      // Adds 2 as it compares, so a gap, a repeat or a wrong order among the grants fails at once.
      ASSERT_EQ(command.timeStep, granted += 2);
      ASSERT_EQ(ends, 0);
      continue;
    }
    // With 40 steps granted, a command may carry 41 to 43. A lower stamp would name a step that
    // the simulation may already have passed.
    ASSERT_TRUE(command.timeStep > granted && command.timeStep <= granted + 3) << command.ToString();
    ends += command.type == BattleCommandType::EndBattle;
    if (const auto* use = command.As<BattleCommandPlayerEvent>())
      teamsThatPlayed.insert(use->ReadEvent()->playerTeam);
    if (const auto* hash = command.As<BattleCommandSimulationHash>()) echoedHashes[hash->step] = hash->hash;
  }
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(teamsThatPlayed.size(), 2U);
  // Each hash the view sent has come back as a command for the same step, and no others have.
  EXPECT_EQ(echoedHashes, view.hashes);

  PlayerTeam winner = PlayerTeam::None;
  const auto ending =
      battle.onBattleEnded.Subscribe([&](Battle&, auto& args) { winner = args.GetWinningTeam(); });
  battle.OnBattleEnded();
  EXPECT_EQ(winner, simulation->GetBattleResult().winningPlayerTeam);
  battle.EndBattle();
  EXPECT_EQ(view.entities, 0);
  EXPECT_EQ(logged, Lines{});
}

TEST_F(SinglePlayer, TheSettingsShapeTheBattleAndTheConnectorServesTheNextOne) {
  Start();
  // The user has the first team and no autoplay is set, so no computer player stands in for it.
  EXPECT_EQ(GetConnector().GetAI(PlayerTeam::Team1), nullptr);
  battle.EndBattle();  // the computer player outlives the battle for a while
  Pass(0.5);
  Client().Disconnect();
  RunFrames(1);

  // Changed between two connections, so the second Start has to build its battle from the new
  // values on the same connector.
  settings.assignMainPlayerToFirstTeam = settings.useOpponentDefaultCards = false;
  settings.opponentLevel = 5;
  settings.simulatedSendDelay = 0;
  // One second each for battle and sudden death makes 40 steps, and the end is stamped 3 later,
  // the 43 expected below.
  flow.GetBattleConfiguration()->battleDuration = flow.GetBattleConfiguration()->suddenDeathDuration = 1;
  Start();
  EXPECT_EQ(flow.GetBattleInfo()->GetPlayersData()[0]->ToString(),
            "Id: ada-dummy0, Level: 5, Name: Dummy 0, Rank: 0, PlayerTeam: Team1, PlayerType: Human");
  EXPECT_EQ(flow.GetPlayerTeam(), PlayerTeam::Team2);
  EXPECT_NE(GetConnector().GetAI(PlayerTeam::Team1), nullptr);
  flow.overrideOpponentName = "Trainer";
  EXPECT_EQ(flow.GetPlayerName() + " " + flow.GetOpponentName(), "Ada Trainer");
  Pass(2);
  EXPECT_EQ(received.back()->ToString(), "Type: EndBattle, TimeStep: 43");
}

TEST_F(SinglePlayer, ABattleStandsStillInTheBackgroundButCatchesUpAfterALongFrame) {
  Start();
  const auto countGrantsInTheNextSecond = [this] {
    received.clear();
    Pass(1);
    return std::ranges::count(received, BattleCommandType::Time, &BattleCommand::type);
  };
  host.RunFrame(2);
  // The long frame owes 20 grants of two steps and the next second adds 10. They are handed over
  // within that second, give or take one at its edges.
  EXPECT_NEAR(countGrantsInTheNextSecond(), 30, 1);

  host.SetPaused(true);
  // An empty frame after the pause, before the counting starts.
  host.RunFrame(0);
  EXPECT_EQ(countGrantsInTheNextSecond(), 0) << "a minimised window's frames go on";
  host.SetPaused(false);
  // Unlike the two seconds above, a long absence is not caught up: afterwards the usual 10 grants
  // a second go on.
  for (const float absence : {120.0F, 120.0F}) host.RunFrame(absence);  // either frame may bring it
  EXPECT_NEAR(countGrantsInTheNextSecond(), 10, 1);
}

TEST_F(SinglePlayer, TheComputerPlaysWithoutTheCardsThatCannotBeBuilt) {
  const std::size_t cards = settings.GetDefaultDeckConfiguration().selectedCards.size();
  Json document = ParseJson(GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText());
  // One card names a power-up that does not exist, and the loop below takes the levels from
  // another card's power-up. Each costs the deck one card, hence cards - 2.
  for (Json& card : document["Cards"]["entries"])
    if (card["Id"] == "Card_Squall") card["PowerUpId"] = "Zeppelin";
  for (Json& level : document["PowerUpsLevels"]["entries"])
    if (level["PowerUpId"] == "Tailwind") level["PowerUpId"] = "Zeppelin";
  GameCatalog::Catalogs::LoadFromJson(document.dump());
  // Drops what loading the altered catalogs may have logged, so the check at the end covers the
  // start of the battle alone.
  logged.clear();

  Start();
  EXPECT_NE(GetConnector().GetAI(PlayerTeam::Team2), nullptr);
  EXPECT_EQ(settings.GetDefaultDeckConfiguration().selectedCards.size(), cards - 2);
  EXPECT_EQ(logged, Lines{});
}

TEST_F(SinglePlayer, StoredSettingsKeepTheirDecksButForUnknownCards) {
  const DeckConfiguration deck = settings.GetDefaultDeckConfiguration();
  const std::string cardId = deck.selectedCards.at(0).definition->GetId();
  // While no deck has been chosen, it is stored as null.
  EXPECT_NE(ToJson(settings).find(R"("playerDeck":null)"), std::string::npos);
  settings.usePlayerDefaultCards = false;
  settings.SetPlayerDeckConfiguration(deck);
  settings.GetBattleConfiguration()->maxEnergy = 17;

  SinglePlayerDebugSettings restored;
  ASSERT_TRUE(JsonUtils::FillObject(ToJson(settings), restored));
  EXPECT_EQ(ToJson(restored), ToJson(settings));
  EXPECT_EQ(restored.GetBattleConfiguration()->maxEnergy, 17);

  SinglePlayerDebugSettings older;  // stored before the other rules were added
  // The text names one rule. The others keep their defaults, so the result equals the settings
  // above, where only maxEnergy was changed to 17.
  JsonUtils::FillObject(R"({"battleConfiguration":{"maxEnergy":17}})", older);
  EXPECT_EQ(ToJson(older.GetBattleConfiguration()), ToJson(settings.GetBattleConfiguration()));

  // Stores one unknown card followed by count copies of a known one, loads that into the settings
  // and gives the cards that remain.
  const auto restore = [&](int count, int level) {
    std::string json = R"({"playerDeck":[{"Id":"gone"})";
    while (count-- > 0) json += R"(,{"Id":")" + cardId + R"(","Level":)" + std::to_string(level) + "}";
    JsonUtils::FillObject(json + "]}", restored);
    return restored.GetPlayerDeckConfiguration().selectedCards;
  };
  const auto cards = restore(5, 2);
  // The unknown card is dropped, while five copies of the same card are kept as they are.
  ASSERT_EQ(cards.size(), 5U);
  EXPECT_EQ(cards[0].levelDefinition->GetLevel(), 2);
  // A level below the range is raised to 0 instead of costing the card.
  EXPECT_EQ(restore(5, -3).at(0).levelDefinition->GetLevel(), 0);
  // Four known cards do not make a deck, so the size is that of the default deck.
  EXPECT_EQ(restore(4, 2).size(), deck.selectedCards.size()) << "too few are left for a battle";
}

}  // namespace GameBattle
