// Whatever happens to a battle, the player comes home, and the next battle starts as usual.

#include <nlohmann/json.hpp>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/players/Deck.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "battle/view/BattleCamera.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextResource.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/utils/JsonUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/catalogs/GameConstants.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"
#include "model/views/ViewCatalogs.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tests/app/ClientTest.h"
#include "tests/battle/session/SessionTest.h"
#include "tools/robot/Sight.h"
#include "ui/framework/UIManager.h"

namespace GameBattle {
namespace {

using GamePlayer::GameData;

// Fixture for tests that drive whole battles from the main menu through the app's singletons. Find
// or Train asks for a battle, WaitFor follows the state of BattleLogic, and ExpectToComeHome
// checks that nothing of the battle is left, so that a test can go on to another battle in the
// same app.
class BattleFlow : public ClientTest {
protected:
  BattleFlow() { robot.Wait("MainScreen"); }

  static BattleLogic& Flow() { return *BattleLogic::Instance(); }
  // Dereferences the simulation, which exists only while a battle does: after the way home the
  // pointer is null, as ExpectToComeHome checks. Call it once WaitFor has seen the battle play.
  static BattleSimulation& RunningBattle() { return *Battle::Instance().GetBattleSimulation(); }

  /// Asks for a battle by the default rules, as far as `change` leaves them.
  static void Find(BattleConnectionConnectorType type, void (*change)(BattleConfigurationData&) = nullptr) {
    const auto rules = BattleConfigurationData::DefaultConfiguration(GameData::GetGameConstants());
    if (change != nullptr) change(*rules);
    // The connector is chosen before the search starts, so that the request goes to the offline
    // opponent or to the test's server as the caller wants.
    BattleConnectionClient::Instance()->SetConnectorType(type);
    Game::GameLogic::Instance()->FindBattle({"MapTidewell", ""}, GameData::GetPlayer()->GetDeck(), rules);
  }
  static void Train(void (*change)(BattleConfigurationData&) = nullptr) {
    Find(BattleConnectionConnectorType::Singleplayer, change);
  }

  void WaitFor(BattleState state) {
    RunUntil([&] { return Flow().GetState() == state; }, EnumText(state));
  }
  void RunUntil(const std::function<bool()>& condition, const std::string& what) {
    // The comma operator runs Serve before each look at the condition. In the network tests the
    // server's side of the link moves only through this call, so a wait for something the client
    // sends must go through here and not straight to the robot.
    robot.WaitUntil([&] { return Serve(), condition(); }, what, 20);
  }
  // Does nothing for battles without a server; NetworkBattleFlow polls its server here.
  virtual void Serve() {}

  /// Confirms whatever popup comes, until the menu stands free and nothing of the battle is left.
  void ExpectToComeHome() {
    // The state alone does not prove the homecoming, because a popup may still cover the menu.
    const auto home = [] {
      return Game::GameLogic::Instance()->GetState() == Game::GameState::Main &&
             !UIManager::Instance()->ShowingAnyPopup();
    };
    const auto asking = [] { return bool(GetScenes().FindNode("BtnOk")); };
    // Each round deals with one popup, so a result followed by another message is confirmed in two
    // rounds. After three popups the loop gives up and the assertion below decides.
    for (int popups = 0; popups < 3 && !home(); ++popups) {
      RunUntil([&] { return home() || asking(); }, "the menu or a popup");
      robot.Pass(1);
      // Looks again, because the popup may have gone while time passed, or the round may have
      // ended at the menu without any popup to confirm.
      if (asking()) robot.Tap("BtnOk");
      robot.Pass(0.5);
    }
    // A fatal failure leaves only this method, not the test that called it. Tests that loop over
    // several battles therefore wrap the call in ASSERT_NO_FATAL_FAILURE.
    ASSERT_TRUE(home());
    EXPECT_EQ(Flow().GetState(), BattleState::None);
    EXPECT_EQ(Battle::Instance().GetBattleSimulation(), nullptr);
    EXPECT_FALSE(GetScenes().Get("MapTidewell"));
    EXPECT_FALSE(Game::BattleCamera::Instance()->Initialized());
    EXPECT_EQ(BattleConnectionClient::Instance()->GetState(), BattleConnectionState::Disconnected);
  }
};

struct FlowUpset {
  const char* name;
  // A plain function pointer, so a cause cannot capture anything and reaches the app through its
  // singletons or the robot it is given.
  void (*cause)(Robots::Robot& robot);
};
// PrintToStringParamName builds the test's name from this output, so each name must be unique and
// consist of letters, digits and underscores.
void PrintTo(const FlowUpset& upset, std::ostream* stream) { *stream << upset.name; }

class UpsetBattleFlow : public BattleFlow, public testing::WithParamInterface<FlowUpset> {};

TEST_P(UpsetBattleFlow, ComesHomeFromEveryState) {
  enum Moment { Finding, Connecting, Starting, Intro, Playing, Reporting, Result };
  // Plays seven battles for each cause, all in one app, so every round after the first also proves
  // that a battle can start after an interrupted one.
  for (int moment = Finding; moment <= Result; ++moment) {
    SCOPED_TRACE("moment " + std::to_string(moment));
    Train([](BattleConfigurationData& rules) {
      // A short battle without sudden death ends by itself soon, so that the later moments can
      // wait for Ended and for the result popup.
      rules.startTimeDelay = fint::one;
      rules.battleDuration = 3;
      rules.suddenDeathDuration = 0;
    });
    // The steps add up, since each condition also holds for all later moments. For Intro, which is
    // 3, the test waits for the link, for Starting and for Playing, and then strikes at once; for
    // Playing, which is 4, it lets some time pass first.
    if (moment >= Connecting)
      RunUntil([] { return BattleConnectionClient::Instance()->Connected(); }, "the link");
    if (moment >= Starting) WaitFor(BattleState::Starting);
    if (moment >= Intro) WaitFor(BattleState::Playing);
    if (moment >= Playing) robot.Pass(2);
    if (moment >= Reporting) WaitFor(BattleState::Ended);
    if (moment >= Result) robot.Wait("BattleEndedPopup");
    GetParam().cause(robot);
    ASSERT_NO_FATAL_FAILURE(ExpectToComeHome());
  }
}

INSTANTIATE_TEST_SUITE_P(
    , UpsetBattleFlow,
    testing::Values(FlowUpset{"Cancel", [](Robots::Robot&) { BattleLogic::Instance()->CancelBattle(); }},
                    FlowUpset{"LostLink",
                              [](Robots::Robot&) { BattleConnectionClient::Instance()->Disconnect(); }},
                    FlowUpset{"Pause", [](Robots::Robot& robot) { robot.Pause(40); }},
                    FlowUpset{"Reload", [](Robots::Robot&) { Game::GameLogic::Instance()->Reload(); }}),
    testing::PrintToStringParamName());

TEST_F(BattleFlow, RulesThatLackWhatABattleNeedsAreMended) {
  robot.Allow("using default configuration");
  using Rules = BattleConfigurationData;
  // The plus signs turn the lambdas into function pointers. Each lambda has a type of its own, and
  // a braced list can only be looped over when its elements share one type.
  for (const auto spoil :
       {+[](Rules& rules) { rules.battleSpeedMultiplier = {}; },
        +[](Rules& rules) { rules.mainTrackUnitId = ""; }, +[](Rules& rules) { rules.battleEndTask = ""; }}) {
    Train(spoil);
    WaitFor(BattleState::Playing);
    // Only the third round empties this task, so there the value shows that the gap was filled; in
    // the other two it shows that mending a different rule leaves the task as it should be.
    EXPECT_EQ(Flow().GetBattleConfiguration()->battleEndTask, "ShowBattleEndPopup");
    Flow().CancelBattle();
    ExpectToComeHome();
  }
}

TEST_F(BattleFlow, ImpossibleRulesAndAFailingEndTaskLeadToTheMenu) {
  robot.Allow("Zeppelin");
  Train([](BattleConfigurationData& rules) { rules.mainTrackUnitId = "Zeppelin"; });
  ExpectToComeHome();

  Train([](BattleConfigurationData& rules) { rules.battleEndTask = "Zeppelin"; });
  // A bad end task does not matter before the end, so this battle must play normally first. The
  // unknown ship above is different: there the test waits for no state and expects the menu
  // straight away.
  WaitFor(BattleState::Playing);
  RunningBattle().ForceEndBattleTime(fint::zero);
  ExpectToComeHome();
}

TEST_F(BattleFlow, ADeckLeavesOutTheCardsThatCannotBeBuilt) {
  for (const char* error :
       {"Zeppelin", "Missing level definitions", "leaves out a card", "unknown card Card_Torpedo"})
    robot.Allow(error);
  Json document = Json::parse(GetResources().Load<TextResource>("Catalogs/Catalogs")->GetText());
  // Loops by reference, so that the edits land in the document. The two cards are spoilt in
  // different ways: one names a power-up that does not exist, the other keeps its power-up but
  // loses the level entries.
  for (Json& card : document["Cards"]["entries"])
    if (card["Id"] == "Card_Cannonball") card["PowerUpId"] = "Zeppelin";
  for (Json& level : document["PowerUpsLevels"]["entries"])
    if (level["PowerUpId"] == "Torpedo") level["PowerUpId"] = "Zeppelin";
  // Has to happen before Train, because the battle builds its deck from the catalogs loaded by
  // then.
  GameCatalog::Catalogs::LoadFromJson(document.dump());
  Train();
  WaitFor(BattleState::Playing);
  // An intact card must survive, or an empty deck would pass the checks below as well.
  EXPECT_NE(RunningBattle().GetDeck()->GetCard("Card_Barge"), nullptr);
  for (const char* id : {"Card_Cannonball", "Card_Torpedo"})
    EXPECT_EQ(RunningBattle().GetDeck()->GetCard(id), nullptr) << id;
  Flow().CancelBattle();
  ExpectToComeHome();
}

TEST_F(BattleFlow, TheQuestionWhetherToLeaveGoesWithTheBattle) {
  Train([](BattleConfigurationData& rules) { rules.startTimeDelay = fint::zero; });
  WaitFor(BattleState::Playing);
  robot.Tap("BtnExit");
  robot.Wait("MessagePopup");
  RunningBattle().ForceEndBattleTime(fint::zero);
  // The end of the time does not change the state at once. The question is still unanswered during
  // this stretch, and nobody answers it later either, so it must be the battle's end that closes
  // it.
  robot.Pass(1.9);
  EXPECT_EQ(Flow().GetState(), BattleState::Playing) << "the end is still watched";
  robot.Wait("BattleEndedPopup");
  EXPECT_FALSE(GetScenes().FindNode("MessagePopup"));
  ExpectToComeHome();
}

TEST_F(BattleFlow, AutoplayChainsBattles) {
  Flow().SetAutoplay(true);
  Train();
  WaitFor(BattleState::Playing);
  RunningBattle().ForceEndBattleTime(fint::zero);
  // This wait cannot be dropped: the finished battle stays in Playing for a while, so a wait for
  // Playing alone would be met by the old battle.
  WaitFor(BattleState::Finding);
  WaitFor(BattleState::Playing);
  EXPECT_FALSE(RunningBattle().BattleFinished());
}

/// A battle server on loopback that says only what a test tells it to.
class NetworkBattleFlow : public BattleFlow {
protected:
  // The server listens on port 0, which lets the system pick a free one, so the client has to be
  // told the real number. The member is initialized before this body runs, although it is declared
  // at the end of the class.
  NetworkBattleFlow() { BattleTestServerBehavior::Instance()->udpPort = server.host->GetPort(); }

  void Serve() override { server.Poll(); }
  // Goes to the peer that Link waited for, so no command can be said before a client has
  // connected.
  void Say(const BattleCommand& command) { server.host->Send(server.peer, EncodeFrame(command)); }
  template <class Command>
  void SayAtStep(int step) {
    Command command;
    command.timeStep = step;
    Say(command);
  }
  // Waits for a command of this type and takes every such frame out of the received ones, so that
  // a second call waits for a new command. It relies on the type being the first key in a frame's
  // JSON.
  void Hear(BattleCommandType type) {
    const std::string start = "{\"type\":" + std::to_string(int(type));
    RunUntil(
        [&] {
          return std::erase_if(server.received, [&](auto& json) { return json.starts_with(start); }) > 0;
        },
        EnumText(type));
  }

  void Link() {
    // Forgets the client of an earlier battle. Without this the wait below would end at once with
    // the old peer when a test links more than once.
    server.peer = 0;
    Find(BattleConnectionConnectorType::Multiplayer);
    RunUntil([&] { return server.peer != 0; }, "the client");
  }
  // The handshake builds up in layers: Link ends with a connection, Greet with the client's login,
  // and Admit with its request for a battle. A test stops at the layer whose answer it wants to
  // give itself.
  void Greet() {
    Link();
    Say(BattleCommandServerInfo(BATTLE_SERVER_VERSION));
    Hear(BattleCommandType::Login);
  }
  void Admit() {
    Greet();
    Say(BattleCommandLoginResponse(BattleCommandLoginState::Ok));
    Hear(BattleCommandType::FindBattle);
  }
  // Builds a battle of one second, 20 steps at 20 a second, with the given player in the seat of
  // Team1 and "rival" in that of Team2. The result is shared and not const, so tests lengthen it
  // or change its seats before they send it.
  static std::shared_ptr<BattleInfoData> MakeBattleInfo(const std::string& firstPlayerId) {
    const auto info = std::make_shared<BattleInfoData>("battle");
    info->stepsPerSecond = 20;
    info->durationInSteps = 20;
    info->mapId = Just<std::string>("MapTidewell");
    BattleInfoData::Players players;
    for (const PlayerTeam team : {PlayerTeam::Team1, PlayerTeam::Team2}) {
      players.push_back(std::make_shared<BattlePlayerData>());
      players.back()->id = team == PlayerTeam::Team1 ? firstPlayerId : "rival";
      players.back()->playerTeam = team;
    }
    info->players = Just(players);
    return info;
  }

  PlainPeer server{
      GetUdp().StartServer({.key = BattleConnectionClient::Instance()->connectionKey}, "127.0.0.1", 0, 8)};
};

TEST_F(NetworkBattleFlow, KeepsACardPlayedWhileTheMapLoadsAndTheResultOfALinkThatDropsAfterTheEnd) {
  Admit();
  std::vector<std::string> played;
  const Subscription watching =
      Battle::Instance().onCardActivated.Subscribe([&](Battle&, const CardActivatedEventArgs& card) {
        played.push_back(card.GetActiveCard().GetDefinition().GetId());
      });
  // One datagram, so that the card arrives in the frame after the start command.
  const auto card =
      BattleCommandPlayerEvent::UseCard(PlayerTeam::Team2, {fint::two, fint::two}, -1, "Card_Squall", 0, 1);
  // Step 5 lies within the battle's 20 steps, so the card has to be played although it arrives
  // before the map is there.
  card->timeStep = 5;
  server.host->Send(server.peer, EncodeFrame(BattleCommandStartBattle(MakeBattleInfo(GameData::GetId()))) +
                                     EncodeFrame(*card));
  // Step 400 lies far beyond the battle's 20 steps, so the client can play to the end without
  // another word from the server.
  SayAtStep<BattleCommandTime>(400);
  WaitFor(BattleState::Playing);
  RunUntil([] { return RunningBattle().BattleFinished(); }, "the end");
  EXPECT_EQ(played, std::vector<std::string>{"Card_Squall"});

  server.host->Disconnect(server.peer);
  robot.Wait("BattleEndedPopup");
  EXPECT_EQ(GameData::GetPlayer()->GetPlayerStats().GetMatchStats().GetMultiplayerPlayed(), 1);
  ExpectToComeHome();
}

TEST_F(NetworkBattleFlow, IgnoresAStartUntilItsLoginIsAccepted) {
  const BattleCommandLoginResponse accepted(BattleCommandLoginState::Ok);
  const BattleCommandStartBattle start(MakeBattleInfo(GameData::GetId()));
  Link();
  // Out of turn: the client sends its login only after the server info, so neither this acceptance
  // nor the start may count.
  Say(accepted);
  Say(start);
  Say(BattleCommandServerInfo(BATTLE_SERVER_VERSION));
  Hear(BattleCommandType::Login);
  Say(start);
  // If the client kept this command, it would end the real battle below at its first step, which
  // is what the last expectation looks for.
  SayAtStep<BattleCommandEndBattle>(1);
  robot.Pass(0.5);
  Say(accepted);
  Hear(BattleCommandType::FindBattle);
  robot.Pass(0.5);
  EXPECT_EQ(Flow().GetState(), BattleState::Finding);

  Say(start);
  WaitFor(BattleState::Playing);
  robot.Pass(0.1);
  EXPECT_FALSE(RunningBattle().BattleFinishing()) << "The command from before is forgotten";
}

TEST_F(NetworkBattleFlow, AComputerThatTheServerSeatsReactsToTheBattle) {
  const auto& reactions = GameCatalog::ViewCatalogs::Instance().GetBotReactions();
  // Silences all reactions and then makes two of them certain, so that neither chance nor another
  // reaction decides what the bubble says. The lost companion gets a single reaction type, so that
  // its text is known.
  for (const auto& reaction : reactions.GetEntries())
    JsonUtils::FillObject(R"({"TriggerChance": 0})", *reaction);
  JsonUtils::FillObject(R"({"TriggerChance": 100})", *reactions.FindById("Greeting"));
  JsonUtils::FillObject(R"({"TriggerChance": 100, "ReactionTypes": ["Impressive"]})",
                        *reactions.FindById("CompanionLost"));
  Admit();
  const auto info = MakeBattleInfo(GameData::GetId());
  // At 20 steps a second this is 200 seconds, room enough for the greeting, the cooldown and the
  // second reaction.
  info->durationInSteps = 4000;
  info->GetPlayersData()[1]->playerType = PlayerType::AI;
  // A computer needs a deck, and the offline matchmaking names none for the opponent.
  const GamePlayer::CardList cards = GameData::GetPlayer()->GetDeck()->GetSelectedCards();
  Flow().StartBattle({}, info, cards, cards);
  WaitFor(BattleState::Playing);
  SayAtStep<BattleCommandTime>(4000);
  Play("wait OpponentReaction/Bubble\nexpect OpponentReaction \"Good luck!\"\ngone OpponentReaction/Bubble");

  // The greeting has just started the cooldown, and a companion lost during it could pass without
  // a reaction.
  robot.Pass(GameData::GetGameConstants().GetBotReactionsCooldown().ToFloat());
  const auto& fleet = RunningBattle().GetEntitiesManager()->GetPlayerTeamUnits(PlayerTeam::Team2);
  Unit* companion =
      *std::ranges::find_if(fleet, [](Unit* unit) { return CompanionShipUnit::Covers(unit->GetKind()); });
  companion->DestroySelfEntity();
  Play("wait OpponentReaction/Bubble\nexpect OpponentReaction Impressive!");
}

TEST_F(NetworkBattleFlow, TheTutorialMarksThePlayersOwnMothershipInTheSecondSeat) {
  Admit();
  const auto info = MakeBattleInfo("rival");
  // Both seats are called "rival" at first; renaming the last one puts the player into Team2, the
  // seat that this test is about.
  info->GetPlayersData().back()->id = GameData::GetId();
  info->durationInSteps = 2000;
  Say(BattleCommandStartBattle(info));
  SayAtStep<BattleCommandTime>(400);
  WaitFor(BattleState::Playing);
  TaskConfiguredManager::Instance().Execute("FirstBattleLessons", {}, "");
  robot.Wait("TutorialMarker");
  robot.Pass(0.1);
  const auto heightOf = [](const char* name) {
    return Robots::FindShown(name).at(0)->GetTransform().GetPosition().y;
  };
  EXPECT_LT(heightOf("TutorialMarker"), heightOf("Hud/Gestures")) << "the own fleet starts in the lower half";
}

TEST_F(NetworkBattleFlow, TheCancelButtonReturnsWithoutAReload) {
  const auto player = GameData::GetPlayer();
  Admit();
  Solvane::LocalizationManager::Instance()->SetCurrentLanguage(Solvane::Language::es);
  robot.Pass(0.6);
  const auto state = Robots::ReadTexts(*Robots::FindShown("BattleFindingPopup/State").at(0)).at(0);
  // Only the beginning is compared, since the measured ping follows it. The language changes while
  // the popup is open, so its text must follow without being opened anew.
  EXPECT_TRUE(state.starts_with("Conectado, esperando al rival.\nPing: ")) << state;
  robot.Tap("BtnCancel");
  ExpectToComeHome();
  // A reload brings a new player object, as the next test expects, so the same object here means
  // that there was none.
  EXPECT_EQ(GameData::GetPlayer(), player);
}

TEST_F(NetworkBattleFlow, WhatTheServerRefusesOrSpoilsAndALongAbsenceEndInAReload) {
  robot.Allow("The battle cannot start");
  // Each trouble starts at the menu and connects anew, and all share one app. They are a refused
  // login, a lost link, a battle without a seat for the player, an unknown map, a link lost during
  // loading and a long pause.
  const std::function<void()> troubles[] = {
      [&] {
        Greet(), Say(BattleCommandLoginResponse(BattleCommandLoginState::Error, Just<std::string>("No")));
        robot.Wait("MessagePopup");
        robot.Pass(5);
        // The popup shows a general text and not the server's own reason, and still waits for an
        // answer after the time that has passed.
        robot.Expect("MessagePopup", "The battle could not start. Please try again.");
      },
      [&] { Admit(), server.host->Disconnect(server.peer); },
      [&] { Admit(), Say(BattleCommandStartBattle(MakeBattleInfo("a stranger"))); },
      [&] {
        Admit();
        const auto info = MakeBattleInfo(GameData::GetId());
        info->mapId = Just<std::string>("MapAtlantis");
        Say(BattleCommandStartBattle(info));
      },
      [&] {  // the link drops while the map loads
        Admit();
        Say(BattleCommandStartBattle(MakeBattleInfo(GameData::GetId())));
        server.host->Disconnect(server.peer);
      },
      [&] {
        Admit();
        Say(BattleCommandStartBattle(MakeBattleInfo(GameData::GetId())));
        WaitFor(BattleState::Playing);
        robot.Pause(31);
      }};
  for (const auto& trouble : troubles) {
    const auto player = GameData::GetPlayer();
    trouble();
    ASSERT_NO_FATAL_FAILURE(ExpectToComeHome());
    EXPECT_NE(GameData::GetPlayer(), player);
  }
}

}  // namespace
}  // namespace GameBattle
