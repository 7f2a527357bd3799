/*
 * Starts battles through the shared Battle instance and checks who hears of a card, in which
 * order, and what remains after a refused start. The fixture logs in as ada and hands the flow and
 * the facade the same battle data, parsed from the sample start command. View, screen and event
 * handlers write into one list, so their order can be compared. Tests change the data before
 * calling Start, which passes it on.
 */
#include "battle/session/BattleLogic.h"
#include "battle/session/RegisterBattleSession.h"
#include "battle/session/commands/BattleCommandFactory.h"
#include "battle/session/connection/SinglePlayerDebugSettings.h"
#include "model/RegisterModel.h"
#include "model/catalogs/Catalogs.h"
#include "tests/battle/session/PlainBattleView.h"
#include "tests/battle/session/SampleCommands.h"
#include "tests/ui/framework/UITest.h"

namespace GameBattle {

/// A battle screen that notes its hooks beside those of the view.
class NotingBattleScreen : public UIScreen, public IBattleScreen {
public:
  static void Describe(Class<NotingBattleScreen>& c) { c.Name("NotingBattleScreen").Extends<UIScreen>(); }
  static void Register(Registry& registry) { registry.Add<NotingBattleScreen>(); }

  void OnCardActivated(ActiveCard&) override { calls->push_back("screen activated"); }
  void OnCardCastFailed(ActiveCard&) override { calls->push_back("screen failed"); }

  Lines* calls = nullptr;
};

class BattleFacade : public UITest {
protected:
  // The members below are set before this body runs, and after the base has registered the types,
  // so info is ready for StartBattle here.
  BattleFacade()
      : UITest({Game::RegisterModel, Game::RegisterBattleSession, NotingBattleScreen::Register},
               {{"UI/Screens/Noting.template", R"({"RectTransform": {}, "NotingBattleScreen": {}})"},
                {"Session.template",
                 R"({"GameBattle.Connection.BattleConnectionClient": {"connectorType": "Multiplayer"},
                                         "GameBattle.Model.BattleLogic": {}})"}}) {
    Place("Session");
    BattleConnectionClient::Instance()->SendLogin("ada", 3, "", "");
    BattleLogic::Instance()->StartBattle({}, info, {}, {});
    InstallCatalogs();
  }

  static void InstallCatalogs() {
    GameCatalog::Catalogs::LoadFromJson(
        ResourceFile{"", Resources::FindFolder() / "Catalogs/Catalogs.json"}.ReadText());
  }
  void Start() {
    const DeckConfiguration deck = SinglePlayerDebugSettings::GetDefaultDeckConfiguration();
    battle.StartBattle(info, deck, PlayerTeam::Team1, deck, BattleLogic::GetRulesOrDefault());
  }

  // Sample 4 is the start command. It is parsed anew for each test, so a change to info stays
  // within that test, and the shared pointer outlives the temporary command.
  std::shared_ptr<BattleInfoData> info =
      BattleCommandFactory::FromJson(SAMPLE_COMMANDS[4].json)->As<BattleCommandStartBattle>()->battleInfo;
  Battle& battle = Battle::Instance();
  PlainBattleView view;
};

TEST_F(BattleFacade, ViewScreenAndEventsHearOfACardInTheirOrder) {
  const auto screen = ui->ShowScreen<NotingBattleScreen>("Noting", UIScreenShowMode::ClosePrevious);
  // Must be set before the first hook runs, as the screen writes through this pointer without a
  // null check.
  screen->calls = &view.calls;
  Player* player = nullptr;
  ActiveCard* card = nullptr;
  const auto activations = battle.onCardActivated.Subscribe([&](Battle&, auto& args) {
    view.calls.push_back("event activated");
    player = &args.GetPlayer();
    card = &args.GetActiveCard();
  });
  const auto casts =
      battle.onCardCasted.Subscribe([&](Battle&, auto&) { view.calls.push_back("event casted"); });
  info->GetPlayersData()[1]->playerType = PlayerType::AI;
  Start();
  EXPECT_TRUE(battle.IsPlayingAgainstBot());

  InstallCatalogs();  // the battle keeps those that it started with
  // Grants far more steps than needed, so the updates below are not held up waiting for time
  // commands.
  battle.GetBattleSimulation()->HandleTimeCommand(1000);
  // Seven calls are start, initialized, three for the activation and two for the cast. The limit
  // of 1000 updates ends the loop if no card is played.
  for (int steps = 0; view.calls.size() < 7 && steps < 1000; ++steps)
    battle.GetBattleSimulation()->Update(fint::CreateFromFraction(1, 20));
  ASSERT_NE(card, nullptr);
  // Raised by hand. A failed cast reaches the screen before the view, the reverse of an
  // activation.
  battle.OnCardCastFailed(*player, *card, 0);
  screen->Close();
  Pass(1);
  // The closed screen no longer hears of it, so the list ends with a second "view failed" alone.
  battle.OnCardCastFailed(*player, *card, 0);
  EXPECT_EQ(view.calls,
            (Lines{"start", "initialized", "view activated", "screen activated", "event activated",
                   "view casted", "event casted", "screen failed", "view failed", "view failed"}));
}

TEST_F(BattleFacade, ARefusedBattleIsNotPublished) {
  Start();
  EXPECT_FALSE(battle.IsPlayingAgainstBot());
  info->stepsPerSecond = 0;
  EXPECT_THROW(Start(), Exception);
  // The refused start has also ended the battle that was running: no simulation is left, and the
  // view has seen as many entities destroyed as added.
  EXPECT_EQ(battle.GetBattleSimulation(), nullptr);
  EXPECT_EQ(view.entities, 0);
}

}  // namespace GameBattle
