// The game's script steps in the running client, above all those that the tutorial does not use.

#include "battle/hud/BattleScreen.h"
#include "battle/hud/hand/BattleCardUI.h"
#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/players/Deck.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "menus/deck/DeckCardUI.h"
#include "menus/home/MainScreenTabHome.h"
#include "scripting/steps/UnitHandle.h"
#include "tasks/runtime/TaskConfiguredManager.h"
#include "tasks/script/TaskReader.h"
#include "tasks/script/TaskSettings.h"
#include "tests/app/MenuTest.h"
#include "tools/robot/Sight.h"

using namespace Solvane;
using DeterministicSimulation::fint;

namespace {

// Runs snippets of script as tasks of their own. Start launches one, Run demands that it ends at
// once, ExpectWait proves that it waits for the right event, and Await lets frames pass until it
// succeeds.
class GameSteps : public MenuTest {
protected:
  using Status = std::shared_ptr<TaskStatus>;

  /// Starts a few steps, which may use the parameters a, b and result.
  Status Start(const std::string& steps, const NamedValues& parameters = {}) {
    // The counter gives every snippet a name of its own, so merging a new one does not replace the
    // definition of one that is still running.
    const std::string name = "Steps" + std::to_string(++tasks);
    // The snippet becomes the body of a consecutive group, so its steps run one after another and
    // can hand objects on through a and b. The three parameters have the type object and so accept
    // whatever a step puts out.
    TaskReader reader(R"(include "Data/tasks/steps" include "Data/tasks/game-steps" task )" + name +
                          "{ params { object a; object b; object result; } group consecutive {" + steps +
                          "}}",
                      name);
    TaskSettings::Instance().Merge({{name, reader.Parse().at(0)}});
    return TaskConfiguredManager::Instance().Execute(name, parameters, "");
  }
  /// What steps that take no frame leave in `result`.
  Value Run(const std::string& steps, const NamedValues& parameters = {}) {
    const Status status = Start(steps, parameters);
    // No frame passes between Start and this line. A snippet that waits for even one frame is
    // still running here and fails; it needs Await or ExpectWait.
    EXPECT_TRUE(status->Succeeded()) << steps;
    return status->GetParameterValue<Value>("result");
  }
  /// Fails unless the steps wait through the robot's first moves, and end with its second ones.
  void ExpectWait(const std::string& steps, const std::string& inVain, const std::string& awaited) {
    // The steps start before the first moves, so they are already listening and could wrongly
    // react to them. Either string may be empty, which leaves just the 0.4 seconds of waiting.
    const Status status = Start(steps);
    Play(inVain + "\npass 0.4");
    EXPECT_TRUE(status->Running()) << steps;
    Play(awaited + "\npass 0.4");
    EXPECT_TRUE(status->Succeeded()) << steps;
  }
  void Await(const Status& status, double seconds = 10) {
    robot.WaitUntil([&] { return status->Succeeded(); }, "the steps' end", seconds);
  }

  int tasks = 0;
};

TEST_F(GameSteps, FindWhatTheMenusShowAndLeaveTheOutputAloneOtherwise) {
  Cheat("addCard", {"Card_Squall"});
  // The parts make Card_Squall the card that GetUpgradeableCard must find; Card_Pincer, which
  // comes first without an id, would betray a step that ignores upgrades.
  Cheat("setCardParts", {"Card_Squall", "2"});
  Cheat("addChest", {"courier_Parcel"});
  Cheat("addChest", {"courier_Cargo"});
  Play("tap DeckButton\npass 0.5");
  const auto cardOf = [this](const std::string& steps) {
    return Run(steps).Get<Ref<Game::DeckCardUI>>()->GetItem().GetDefinition()->GetId();
  };
  EXPECT_EQ(cardOf("GetDeckCard(card: result);"), "Card_Pincer");
  EXPECT_EQ(cardOf(R"(GetDeckCard(cardId: "Card_Squall", card: result);)"), "Card_Squall");
  EXPECT_EQ(cardOf("GetUpgradeableCard(card: result);"), "Card_Squall");
  const Value cargo = Run(R"(GetHomeChest(chestId: "courier_Cargo", chest: result);)");
  // Slots count from zero, so the second chest added sits in slot 1.
  EXPECT_EQ(cargo.As<Game::ChestUI>()->GetItem()->GetSlotNumber(), 1);
  EXPECT_TRUE(Run(R"(GetMainScreenTab(tabName: "Home", tab: result);)").As<Game::MainScreenTabHome>());
  EXPECT_TRUE(Run(R"(GetUIButton(clickableId: "HomeBackground", button: result);)").As<ClickEventListener>());
  // A known screen that is not showing clears the output, even though it was set to 7. An unknown
  // screen name, among the cases below, leaves the 7 as it was.
  EXPECT_FALSE(Run(R"(GetScreen(screenName: "Battle", screen: result);)", {{"result", 7}}).HasValue());

  // The 7 is a marker: a step that finds nothing must neither fail nor write to its output. The
  // last case shows that a search with a popup stays inside it, since HomeButton exists only
  // outside.
  for (
      const char* steps :
      {R"(GetDeckCard(cardId: "Card_Sunbeam", card: result);)",
       R"(GetHomeChest(chestId: "x", chest: result);)", R"(GetMainScreenTab(tabName: "x", tab: result);)",
       R"(GetScreen(screenName: "x", screen: result);)",
       R"(GetBattleDeckCard(cardId: "Card_Pincer", card: result); GetBattleUnits(units: result);)",
       R"(ShowPopup(name: "SettingsPopup", popup: a); GetUIButton(buttonId: "HomeButton", popup: a, button: result);)"})
    EXPECT_EQ(Run(steps, {{"result", 7}}).ToString(), "7") << steps;
  // With neither kind of id the step throws, and does so out of Start itself, because it runs
  // before Start returns.
  EXPECT_THROW(Start("GetUIButton(button: result);"), NullReferenceException);
}

TEST_F(GameSteps, ReadAndSelectTheCardsOfAList) {
  Play("tap DeckButton\npass 0.5");
  // Uses a three times over, for the tab, its list of cards and then the item at index 1. Steps
  // appended to this text find the second card in a.
  const std::string secondCard =
      R"(GetMainScreenTab(tabName: "deck", tab: a);
         GetValue(target: a, propertyName: "deckCardsContainer.UIItems", output: a);
         GetArrayObject(array: a, index: 1, result: a);)";
  const std::string id =
      Run(secondCard + R"(GetValue(target: a, propertyName: "Item.Definition.Id", output: result);)")
          .ToString();
  EXPECT_EQ(id, Player().GetDeck()->GetSelectedCardsTypes().at(1));
  EXPECT_TRUE(Run(secondCard + R"(GetValue(target: a, propertyName: "ClickListener", output: result);)")
                  .As<ClickEventListener>());
  // Setting Selected must do more than store a flag: the scale read back right afterwards is 1.1
  // on all three axes.
  EXPECT_EQ(Run(secondCard + R"(SetValue(target: a, propertyName: "Selected", value: true);
                                GetValue(target: a, propertyName: "BaseScale", output: result);)")
                .Get<Vector3>(),
            Vector3::one * 1.1F);
}

TEST_F(GameSteps, KeepEveryRecordOfThePlayerInATypedParameter) {
  std::string parameters = "Game.UI.CardUIData card; GameBattle.Simulation.Unit unit; ";
  // Walks down from a record through its members: a container leads on to its item type, a class
  // is declared as a parameter and then searched, and anything else ends the branch. Visited types
  // are not remembered, so a record that contained itself would recurse without end.
  const std::function<void(const Type&)> add = [&](const Type& type) {
    if (type.item != nullptr) return add(type.item());
    if (type.kind != Kind::Class) return;
    // The length of the text so far makes each name unique, as the text grows with every entry. It
    // starts with 58 characters, so the first name added is p58.
    parameters += type.name + " p" + std::to_string(parameters.size()) + "; ";
    for (const Member& member : type.members) add(member.type());
  };
  add(TypeOf<GamePlayer::PlayerData>());
  add(TypeOf<GamePlayer::RewardData>());
  TaskReader reader("task Typed { params { " + parameters + "} }", "Typed");
  EXPECT_NO_THROW(reader.Parse()) << parameters;
}

TEST_F(GameSteps, WaitForWhatThePlayerDoes) {
  // With no popup open these waits are already met, so they must end without taking a frame, as
  // Run demands.
  Run(R"(WaitAllPopupsClosed(); WaitForChestState(); WaitSelectedCardUIVisible(visible: false);)");
  // The cases build on each other: this one ends on the deck tab, which the card steps after it
  // need.
  ExpectWait(R"(GetMainScreenTab(tabName: "deck", tab: a); WaitMainTabFocusGained(tab: a);)",
             "tap ShopButton", "tap DeckButton");
  // A tap and a hold on the wrong card must not count; here the tap goes to the second card, and
  // only a long hold on the first one ends the wait.
  ExpectWait(R"(GetDeckCard(card: a); WaitForCardEvent(card: a, eventName: "TapAndHold");)",
             "tap DeckCards/Button#2", "hold DeckCards/Button#1 1.2");
  ExpectWait(
      R"(GetDeckCard(cardId: "Card_Torpedo", card: a); WaitForCardEvent(card: a, eventName: "click");)",
      "hold DeckCards/Button#4 0.1\ntap HomeButton\ntap DeckButton", "tap DeckCards/Button#8");
  // The first move already meets the first step, so the task is then held by the second one alone,
  // until the popup closes.
  ExpectWait("WaitPopupOpened(popup: a); WaitPopupClosed();", "tap SettingsButton", "back");
  ExpectWait(R"(WaitPopupOpened(popupName: "LanguageSelectorPopup");)", "tap SettingsButton",
             "tap LanguageButton");
  // Two popups are open from the case before. The first "back" closes only the language selector,
  // which the named wait must ignore; the second closes the settings.
  ExpectWait(R"(WaitPopupClosed(popupName: "SettingsPopup");)", "back", "back");

  // Under the sanitizers, a handler that outlived its routine would show here.
  const Status cancelled = Start(R"(WaitPopupOpened(popupName: "SettingsPopup", popup: result);)");
  cancelled->Cancel();
  Play("pass 0.1\ntap SettingsButton\nwait SettingsPopup");
  EXPECT_FALSE(cancelled->GetParameterValue<Value>("result").HasValue());
}

TEST_F(GameSteps, SteerTheMenus) {
  // The same drag is tried with the listeners off and then on. This order leaves them on for the
  // rest of the test.
  for (const bool usable : {false, true}) {
    Run(usable ? "SetUIDragListenersState(interactable: true);"
               : "SetUIDragListenersState(interactable: false);");
    Play("drag MapSelectorButton 0.8 0.5\npass 0.5");
    EXPECT_EQ(Shown("DeckButton/selected"), usable);
  }
  Play("tap HomeButton\npass 0.5");
  // Only the id written after a space keeps its button visible: this step takes ids as they stand,
  // whereas the skip list of SetBattleCardsVisible allows spaces around names.
  Run(R"(SetUIButtonsState(visible: false, buttonIds: "ShopButton, DeckButton,ProfileButton");)");
  EXPECT_EQ((std::array{Shown("ShopButton"), Shown("DeckButton"), Shown("ProfileButton")}),
            (std::array{false, true, false}));
  Run(R"(GetScreen(screenName: "main", screen: a); SetUIEnabled(target: a, enabled: false); DebugLog(message: "Off");)");
  EXPECT_FALSE(Screen()->Interactable());

  Cheat("setCardParts", {"Card_Swift", "2"});
  robot.Pass(0.4);
  // Read while the card that can be upgraded gives the button its badge. Switching the badges off
  // must leave fewer texts on the button.
  const auto badge = Robots::ReadTexts(*Robots::FindShown("DeckButton").at(0));
  Run("SetDockButtonsNotificationsEnabled(enabled: false);");
  robot.Pass(0.1);
  EXPECT_LT(Robots::ReadTexts(*Robots::FindShown("DeckButton").at(0)).size(), badge.size());

  UIPopupResult result = UIPopupResult::None;
  // The callback goes in as parameter b and writes to a local, so the popup has to close before
  // this test ends; Await sees to that.
  const UIPopup::OnPopupClosedDelegate keep = [&result](UIPopup&, UIPopupResult given) { result = given; };
  Await(Start(R"(ShowPopup(name: "SettingsPopup", popup: a, closeCallback: b);
                 ClosePopup(popup: a, closeResult: "no"); WaitAllPopupsClosed();)",
              {{"b", keep}}));
  EXPECT_EQ(result, UIPopupResult::No);
  // With waitToClose the later steps run only after "back" has closed the popup. They are then
  // given a popup that is already gone, and the task must succeed all the same.
  ExpectWait(R"(ShowPopup(name: "SettingsPopup", popup: a, waitToClose: true); WaitAllPopupsClosed();
                SetPopupCloseOnBlockerClicked(popup: a, closeOnBlockerClicked: true);
                SetUIEnabled(target: a, enabled: true); ClosePopup(popup: a);)",
             "wait SettingsPopup", "back");

  // The reload cancels the very task that asked for it, before Start returns.
  EXPECT_TRUE(Start(R"(ReloadGame(); DebugLog();)")->Cancelled());
  WaitForMenu();
  // This button was hidden by a step above; after the reload it is visible again.
  EXPECT_TRUE(Shown("ShopButton"));
}

class BattleSteps : public GameSteps {
protected:
  // The base class must bring up the menu first, since the battle is entered from there. The steps
  // after EnterTutorialBattle belong to the same task, so it also has to outlive the change of
  // screen. Arguments ending in Base100 are hundredths: 250 means 2.5 energy per second.
  void SetUp() override {
    GameSteps::SetUp();
    Await(Start(R"(EnterTutorialBattle(mapId: "MapTraining", startTimeDelayBase100: 0, useAI: false,
                     startingEnergy: 9, energyCap: 9, energyPerSecondBase100: 250, battleDuration: 90,
                     aiFirstTurnDelayBase100: 110, aiMinDelayBetweenTurnsBase100: 120,
                     aiMaxDelayBetweenTurnsBase100: 130,
                     playerDeck: "Card_Swift, Card_Squall,Card_Shoal,Card_Barge,Card_Mender",
                     playerStartingHand: "Card_Squall,Card_Swift,Card_Shoal,Card_Mender",
                     opponentStartingHand: "Card_Needle,Card_Barge,Card_Swift,Card_Shoal");
                   WaitAllPopupsClosed(); Wait(duration: 0.5);)"));
  }
  // Returns the running battle's own configuration and not a copy, so each call sees what the
  // steps have changed. It can be used only while a battle exists.
  static GameBattle::BattleConfigurationData& Rules() {
    return *GameBattle::BattleLogic::Instance()->GetBattleConfiguration();
  }
  // The filters are pasted in front of the units argument, so a text that is not empty must end
  // with a comma.
  std::size_t CountUnits(const std::string& filters) {
    return Run("GetBattleUnits(" + filters + "units: result);").Get<std::vector<Value>>().size();
  }
};

TEST_F(BattleSteps, SetAndChangeTheRules) {
  EXPECT_EQ(Rules().battleType, GameBattle::BattleType::Tutorial);
  EXPECT_EQ(Rules().energyPerSecond, fint::CreateFromBase100(250));
  EXPECT_EQ(Rules().battleDuration, 90);
  EXPECT_EQ(std::pair(Rules().startingEnergy, Rules().energyCap), std::pair(9, 9));
  EXPECT_EQ(Rules().startTimeDelay, fint::zero);
  EXPECT_EQ(Rules().aiFirstTurnDelay, fint::CreateFromBase100(110));
  EXPECT_EQ(Rules().aiMinDelayBetweenTurns, fint::CreateFromBase100(120));
  EXPECT_EQ(Rules().aiMaxDelayBetweenTurns, fint::CreateFromBase100(130));
  using Hand = std::vector<std::string>;
  EXPECT_EQ(Rules().playerStartingHand, (Hand{"Card_Squall", "Card_Swift", "Card_Shoal", "Card_Mender"}));
  EXPECT_EQ(Rules().opponentStartingHand, (Hand{"Card_Needle", "Card_Barge", "Card_Swift", "Card_Shoal"}));
  robot.Expect("TopBar/Opponent", "Your rival");

  // The multiplier climbs from 1 to 3 within one second, so it follows 1 + 2t: about 1.8 after 0.4
  // seconds. A flag has no middle value, and dummyMainShips changes only at the end.
  const Status ramp =
      Start("SetBattleRules(mainshipSpeedMultiplierBase100: 300, applyDelay: 1, dummyMainShips: true);");
  const double start = GetTime().GetTime();
  robot.Pass(0.4);
  EXPECT_NEAR(Rules().mainshipSpeedMultiplier.ToFloat(), 1 + 2 * (GetTime().GetTime() - start), 0.1);
  EXPECT_FALSE(Rules().dummyMainShips);
  Await(ramp, 1);
  EXPECT_EQ(Rules().mainshipSpeedMultiplier, fint::three);
  // A rule that the step did not name keeps its value.
  EXPECT_EQ(Rules().unitsSpeedMultiplier, fint::one);
  EXPECT_TRUE(Rules().dummyMainShips && !Rules().useAI);
  Run("SetSinglePlayerAI(enabled: true);");
  EXPECT_TRUE(Rules().useAI);
  Await(Start("SetBattleRules(useAI: false);"));
  EXPECT_FALSE(Rules().useAI);

  // The frame of zero length makes sure that a change without a delay takes effect at once and
  // does not depend on time passing.
  GetHost().RunFrame(0);
  Start("SetBattleRules(unitsSpeedMultiplierBase100: 200);");  // no delay, in a frame that takes no time
  EXPECT_EQ(Rules().unitsSpeedMultiplier, fint::two);
  Run("SetEnergyCap(energyCap: 4);");
  robot.Pass(0.3);
  // The battle began with 9 energy, so lowering the cap must also cut what the player already has.
  robot.Expect("Energy/Count", "4");
}

TEST_F(BattleSteps, FollowCardsAndUnitsAndDoNotKeepTheBattle) {
  const Status used = Start(R"(WaitForPlayerCardUsed(cardId: "Card_Swift");)");
  const Status activated = Start("WaitForCardActivated();");
  const Status cast =
      Start(R"(PlayAICard(cardId: "Card_Needle", team: "team2"); WaitForCardCasted(cardId: "Card_Needle");)");
  // No such card exists, so this step keeps waiting and ends only when the battle does, which is
  // checked after the cancellation.
  const Status never = Start(R"(PlayAICard(cardId: "Card_None", team: "Team2");)");
  Run(R"(PlayAICard(cardId: "Card_Needle", team: "Team1");)");  // there is no such computer player
  Await(cast);
  EXPECT_TRUE(activated->Succeeded() && used->Running() && never->Running());
  EXPECT_EQ(CountUnits(""), 8U);
  EXPECT_EQ(CountUnits(R"(team: "Team1", unitType: "companionShip", )"), 2U);
  EXPECT_EQ(CountUnits(R"(id: "Needle", unitType: "Mothership", )"), 2U);
  // The buttons follow playerStartingHand: button 0 holds Card_Squall, which must not end the wait
  // for Card_Swift, and button 1 holds Card_Swift.
  robot.Drag("BattleCardButton0", {0.5F, 0.4F});
  robot.Pass(0.1);
  EXPECT_TRUE(used->Running());
  robot.Drag("BattleCardButton1", {0.5F, 0.4F});
  Await(used, 1);

  const std::string getUnit = "GetBattleUnits(units: a); GetArrayObject(array: a, index: 0, result: result);";
  const Value unit = Run(getUnit);
  // Asking again gives the same object for the same unit, so scripts can compare units.
  EXPECT_TRUE(Run(getUnit).SameObject(unit));
  GameBattle::BattleLogic::Instance()->CancelBattle();
  WaitForMenu();
  EXPECT_TRUE(never->Succeeded());
  // A script's handle does not own its unit. After the battle it yields null, and the step below
  // reads Alive as False from it.
  EXPECT_EQ(unit.As<Game::UnitHandle>()->Lock(), nullptr);
  EXPECT_EQ(Run(R"(GetValue(target: a, propertyName: "Alive", output: result);)", {{"a", unit}}).ToString(),
            "False");
  // Run requires success from each of these in the menu: a marker placed at a unit that is gone, a
  // widget closed twice, and battle display steps without a battle.
  Run(R"(CreateTutorialWidget(name: "TutorialMarker", position: a, widget: b); CloseTutorialWidget(widget: b);
         CloseTutorialWidget(widget: b); SetBattleTopBarVisible(visible: false); SetEnergyCap(energyCap: 1);)",
      {{"a", unit}});
}

TEST_F(BattleSteps, ReadTheUnitsAndTheHand) {
  // The list steps must leave their array in a. The first item then goes to b, replacing the team
  // that the rivals text kept there.
  const auto read = [this](const std::string& list, const std::string& member) {
    return Run(list + "GetArrayObject(array: a, index: 0, result: b); GetValue(target: b, propertyName: \"" +
               member + "\", output: result);")
        .ToString();
  };
  const std::string rivals =
      R"(GetBattleTeams(opponent: b); GetBattleUnits(team: b, unitType: "Mothership", units: a);)";
  GameBattle::Unit& rival = *GameBattle::Battle::Instance()
                                 .GetBattleSimulation()
                                 ->GetEntitiesManager()
                                 ->GetPlayerTeamMotherships(GameBattle::PlayerTeam::Team2)
                                 .at(0);
  // A hit of 2.5 makes Health differ from MaxHealth, so reading the wrong member of the two would
  // show.
  rival.ReceiveDamage({GameBattle::DamageType::Default, fint::zero, fint::CreateFromBase100(250)},
                      GameBattle::PlayerTeam::Team1);
  EXPECT_EQ(read(rivals, "Health"), rival.GetHealth().ToString());
  EXPECT_NE(read(rivals, "Health"), read(rivals, "MaxHealth"));
  EXPECT_EQ(read(rivals, "Alive"), "True");
  EXPECT_EQ(read(rivals, "PlayerTeam"), "Team2");
  EXPECT_EQ(read(rivals, "Definition.Id"), rival.GetDefinition().GetId());

  const std::string hand = R"(GetScreen(screenName: "battle", screen: a);
                              GetValue(target: a, propertyName: "deckUI.Cards", output: a);)";
  EXPECT_EQ(read(hand, "Item.Definition.Id"), "Card_Squall");
}

TEST_F(BattleSteps, ReadAndSwitchOnWhateverTheScreenHolds) {
  const std::string screen = R"(GetScreen(screenName: "battle", screen: a);)";
  // The first entry names std::pair and so gives the list its type; the braced entries after it
  // convert to that.
  for (const auto& [member, value] : {std::pair("transform.localScale", "(1, 1, 1)"),
                                      {"reactionsSelector.Visible", "False"},
                                      {"playerReaction.Visible", "False"}})
    EXPECT_EQ(
        Run(screen + "GetValue(target: a, propertyName: \"" + member + "\", output: result);").ToString(),
        value)
        << member;

  // A ship uses only the bar in its team's colours.
  Run(screen + R"(GetComponent(source: a, componentName: "Game.UI.HealthBarUI", output: b);
                  SetValue(target: b, propertyName: "blueHealthBar.enabled", value: true);
                  SetValue(target: b, propertyName: "redHealthBar.enabled", value: true);)");
  Run(R"(CreateBlueprint(path: "UI/Common/Shade");)");  // made for a popup, here without one
  // Lets the screen run for some frames with the unused bar switched on and the shade in place,
  // since errors might show only then.
  robot.Pass(0.1);
}

TEST_F(BattleSteps, ShowAndHideTheHud) {
  // The hand is Squall, Swift, Shoal, Mender, so skipping Swift and Mender hides buttons 0 and 2
  // and leaves 1 and 3. The spaces around the names are deliberate and must be ignored.
  Run(R"(SetBattleCardsVisible(visible: false, skip: " Card_Swift , Card_Mender", includeNextCard: false);
         SetBattleTopBarVisible(visible: false); SetBattleEnergyBarVisible(visible: false);)");
  for (const char* hidden : {"BattleCardButton0", "BattleCardButton2", "TopBar/Clock", "Energy/Bar"})
    EXPECT_FALSE(Shown(hidden)) << hidden;
  for (const char* shown : {"BattleCardButton1", "BattleCardButton3", "Next/Title"})
    EXPECT_TRUE(Shown(shown)) << shown;
  // No moves are needed, only time. The final wait of 0.3 seconds would be over before the first
  // check at 0.4, so the task can still be running there only if the step really waits for its
  // animation.
  ExpectWait(
      "SetBattleDeckBarVisible(visible: false, animated: true, waitForCompletion: true); Wait(duration: "
      "0.3);",
      "", "");
  EXPECT_FALSE(Shown("BattleCardButton1"));

  int closings = 0;
  const UIMessage::OnMessageClosedDelegate count = [&closings](UIMessage&) { ++closings; };
  Run(R"(ShowBattleMessage(name: "SuddenDeathMessage", closeCallback: a);)", {{"a", count}});
  // The first message was started without waiting for its end. By the time this second one has
  // closed, both callbacks must have come, one for each message.
  Await(Start(R"(ShowBattleMessage(name: "SuddenDeathMessage", closeCallback: a, waitToClose: true);)",
              {{"a", count}}));
  EXPECT_EQ(closings, 2);
}

}  // namespace
