// The battle's root: what it refuses to start, how far it runs, and what it does with the server's commands.

#include "battle/rules/BattleSimulationException.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/players/Player.h"
#include "battle/rules/players/PlayerAI.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/rules/units/UnitUtils.h"
#include "battle/sample/SampleBattle.h"

namespace GameBattle {
namespace {

using Sample::SampleBattle;

// Drives whole battles through a sample battle that carries the configuration, the decks, the
// catalog and the view's callbacks. A test spoils or tunes the configuration, calls Start, feeds
// in the server's commands and lets Update spend time, then reads the step counter, the result,
// the log or the handled events. Granted steps and elapsed time limit the progress together until
// the battle is finishing; from then on elapsed time alone drives it. Ending is tried from
// outside, from within a callback and during Start.
constexpr fint FRAME = fint::CreateFromFraction(1, 60);

int GetStep(const SampleBattle& battle) { return battle.GetSimulation().GetSimulationTime().GetStep(); }

TEST(BattleSimulation, RunsAsFarAsTimeIsGranted) {
  SampleBattle battle;
  battle.Start();
  const Deck& deck = *battle.battle.GetDeck();
  // No steps have been granted yet, so even a hundred seconds must leave the step at 0 and the
  // energy at its starting 5.
  battle.battle.Update(fint::hundred);
  EXPECT_EQ(GetStep(battle), 0);
  EXPECT_EQ(deck.GetEnergy(), fint::CreateFromInt(5));

  battle.battle.HandleTimeCommand(10);
  // A hundred frames are about 1.66 seconds, enough for some 33 steps of 204/4096 s, so it is the
  // grant of 10 that stops the battle and not a lack of time.
  for (int i = 0; i < 100; i++) battle.battle.Update(FRAME);
  EXPECT_EQ(GetStep(battle), 10);
  // The expected gain is 204 * 11 - 1 = 2243 raw units: eleven updates' worth although the counter
  // reads 10, less one raw unit of rounding. The comparison is exact, so a change in the order of
  // the fixed-point operations shows up here.
  EXPECT_EQ(deck.GetEnergy(), fint::CreateFromInt(5) + fint::CreateRaw(204 * 11 - 1));

  battle.battle.HandleTimeCommand(5);  // taken back, as the server says
  battle.battle.Update(FRAME);
  battle.battle.HandleTimeCommand(12);
  // The largest possible time must not overflow the time account or carry the battle past the
  // grant of 12.
  battle.battle.Update(fint::MaxValue);
  EXPECT_EQ(GetStep(battle), 12);
}

TEST(BattleSimulation, TheViewHurriesTowardsTheGrantedTime) {
  SampleBattle battle;
  battle.Start();
  // No Update runs between the calls, so the battle stays at its start and each call only widens
  // the gap between the time reached and the time granted.
  const auto speed = [&](int grantedSteps) {
    battle.battle.HandleTimeCommand(grantedSteps);
    return battle.battle.GetBattleTimeSpeed().ToFloat();
  };
  EXPECT_EQ(speed(2), 1);
  // 0.498 is ten steps of 204/4096 s, which makes the expected speed 1.498 / 1.1, about 1.36.
  EXPECT_NEAR(speed(9), (1 + 0.498F) / 1.1F, 0.01F);
  EXPECT_NEAR(speed(39), 19.95F, 0.05F);
  // Once an end is announced there is no grant left to catch up with, so the speed falls back to
  // one despite the large gap.
  battle.battle.HandleEndBattleCommand(100);
  EXPECT_EQ(battle.battle.GetBattleTimeSpeed(), fint::one);

  SampleBattle withoutPeriod;
  // With no period between time commands there is nothing to measure the lag by, so the speed
  // stays at one even with 100 steps granted.
  withoutPeriod.configuration.delayBetweenTimeCommandsInSteps = 0;
  withoutPeriod.Start();
  withoutPeriod.battle.HandleTimeCommand(100);
  EXPECT_EQ(withoutPeriod.battle.GetBattleTimeSpeed(), fint::one);
}

TEST(BattleSimulation, AFinishingBattleTakesNoMoreCommandsAndRunsOnAfterItsEnd) {
  SampleBattle battle;
  battle.Start();
  battle.battle.HandleEndBattleCommand(40);
  // The first announced end counts. This later one, the time command and the card below come when
  // the battle is already finishing and must change nothing.
  battle.battle.HandleEndBattleCommand(400);
  battle.battle.HandleTimeCommand(1);
  battle.battle.HandlePlayerEventCommand(Sample::UseCard(10, PlayerTeam::Team1, "Melee", {}));
  EXPECT_TRUE(battle.battle.BattleFinishing());
  // Ten seconds are 40960 raw units, and 40960 / 204 gives 200 whole steps. The battle reaches
  // them all, far beyond both the grant of 1 and the end at 40.
  battle.battle.Update(fint::CreateFromInt(10));
  EXPECT_TRUE(battle.battle.BattleFinished());
  // The end announced for step 40 is recorded one step later, as 41.
  EXPECT_EQ(battle.battle.GetBattleResult().finishedOnStep, 41);
  EXPECT_EQ(GetStep(battle), 200);
  EXPECT_TRUE(battle.handledEvents.empty());

  // After End the simulation can still be read, but neither time, a grant nor a forced win may
  // move it on from step 200.
  battle.battle.End();
  battle.battle.Update(FRAME);
  battle.battle.HandleTimeCommand(500);
  battle.battle.ForceWin(PlayerTeam::Team1);
  EXPECT_EQ(GetStep(battle), 200);
}

TEST(BattleSimulation, AViewMayLetGoOfTheBattleInTheMiddleOfAStep) {
  struct : SampleBattle {
    void OnEventHandled(const BattlePlayerEventData&) override {
      battle.End();
      // Replacing the root while its own Update is still on the call stack is the point of this
      // test: the running step must finish without touching what the view has just let go.
      battle = {};
    }
  } battle;
  battle.Start();
  battle.battle.HandlePlayerEventCommand(Sample::UseCard(1, PlayerTeam::Team1, "Melee", {}));
  battle.battle.HandleTimeCommand(10);
  battle.battle.Update(fint::half);
  EXPECT_EQ(battle.battle.GetSimulation(), nullptr);
}

TEST(BattleSimulation, AnEndDuringInitWaitsUntilInitIsOver) {
  struct Impatient : SampleBattle {
    void EntityAdded(SimulationEntity&) override {
      // The count before the increment is compared, so endAt 0 ends the battle at the first
      // entity, and the default of -1 never matches.
      if (added++ == endAt) battle.End();
    }
    int added = 0, endAt = -1;
  };
  // A first, undisturbed run finds out how many entities Start adds; the loop then ends one battle
  // at each of them.
  Impatient counting;
  counting.Start();
  for (int entity = 0; entity < counting.added; entity++) {
    Impatient battle;
    battle.endAt = entity;
    battle.Start();
    // An equal count shows that the initialization ran to its end and was not cut short at the
    // entity that asked for the end.
    EXPECT_EQ(battle.added, counting.added);
    EXPECT_FALSE(battle.GetSimulation().Initialized());
  }
}

TEST(BattleSimulation, NothingIsPlayedAfterItsEnd) {
  SampleBattle battle;
  battle.SetComputerPlayers();
  battle.Start();
  Simulation& simulation = battle.GetSimulation();
  PlayerAI* computer = simulation.GetManager<PlayerAIManager>()->GetAI(PlayerTeam::Team2);
  Player* player = simulation.GetManager<PlayersManager>()->GetPlayer(PlayerTeam::Team1);
  // The share has to be taken before the battle is replaced, because the deck, the simulation and
  // the computer player are all still used afterwards.
  const std::shared_ptr<Deck> deck = Share(simulation, battle.battle.GetDeck());
  battle.battle.End();
  battle.battle = {};
  for (Card* card : deck->GetVisibleCards()) EXPECT_FALSE(card->CanCast({&simulation, player, {}}));
  for (const Sample::CardRecord& card : battle.catalog.cards)
    EXPECT_FALSE(computer->ForceTryToPlayCard(card.id));
  // Cards refused after the end are turned down quietly, without a line in the log.
  EXPECT_EQ(battle.log, std::vector<std::string>());
}

TEST(BattleSimulation, TheSpeedMultiplierChangesTheLengthOfAStep) {
  // The steps per second are divided by the multiplier and rounded down: 20 / 1.5 gives 13, and 20
  // / 0.5 gives 40. The battle's length in seconds stays at 180.
  for (const auto& [hundredths, stepsPerSecond] : {std::pair{100, 20}, {150, 13}, {50, 40}}) {
    SampleBattle battle;
    battle.configuration.battleSpeedMultiplier = fint::CreateFromBase100(hundredths);
    battle.Start();
    EXPECT_EQ(battle.GetSimulation().GetStepsPerSecond(), stepsPerSecond);
    EXPECT_EQ(battle.battle.GetRemainingBattleTime(), fint::CreateFromInt(180));
    battle.battle.HandleEndBattleCommand(40);  // counts the adjusted steps
    battle.RunToEnd();
    EXPECT_EQ(battle.battle.GetBattleResult().finishedOnStep, 41);
  }
}

TEST(BattleSimulation, ShipsAndUnitsFollowTheirSpeedMultipliersWhileItRuns) {
  for (const bool shipsStop : {true, false}) {
    SampleBattle battle;
    battle.Start();
    const Unit& ship = *UnitUtils::GetMothership(battle.battle, PlayerTeam::Team1).ValueOrDefault();
    // The unit is added to the running battle, and both it and the ship get ten steps before a
    // multiplier is set to zero. The simulation has to read the configuration afresh while it runs
    // for the change to take effect.
    const Unit& unit = *battle.AddUnit("Melee", PlayerTeam::Team1, {fint::three, fint::CreateFromInt(5)});
    battle.Run(10);
    (shipsStop ? battle.configuration.mainshipSpeedMultiplier : battle.configuration.unitsSpeedMultiplier) =
        fint::zero;
    const FVector2 shipPosition = ship.GetPosition(), unitPosition = unit.GetPosition();
    battle.Run(10);
    // Exactly one of the two stands still in each round, which shows that the multipliers do not
    // reach into each other's units.
    EXPECT_EQ(ship.GetPosition() == shipPosition, shipsStop);
    EXPECT_EQ(unit.GetPosition() == unitPosition, !shipsStop);
  }
}

TEST(BattleSimulation, RefusesWhatNoBattleCanBeMadeFrom) {
  // Each row pairs a part of the expected message with the change that provokes it. The change is
  // applied to a fresh battle before Start, and the text has to occur in the message letter for
  // letter.
  const std::pair<const char*, void (*)(SampleBattle&)> faults[] = {
      {"must be at lest 5", [](SampleBattle& battle) { battle.deck.selectedCards.resize(4); }},
      {"deck of a computer player",
       [](SampleBattle& battle) {
         battle.SetComputerPlayers();
         battle.opponentDeck = {};
       }},
      {"speed multiplier: 0.0",
       [](SampleBattle& battle) { battle.configuration.battleSpeedMultiplier = fint::CreateFromBase100(1); }},
      {"0 steps per second", [](SampleBattle& battle) { battle.configuration.stepsPerSecond = 0; }},
      {"121 steps per second", [](SampleBattle& battle) { battle.configuration.stepsPerSecond = 121; }},
      {"61 steps per second",
       [](SampleBattle& battle) {
         battle.configuration.stepsPerSecond = 61;
         // At half speed the 61 steps become 61 / 0.5 = 122, more than the 120 that the last
         // battle of this test starts with. The message still names the configured 61.
         battle.configuration.battleSpeedMultiplier = fint::half;
       }},
      {"every 1 of 31 steps",
       [](SampleBattle& battle) {
         battle.configuration.stepsPerSecond = 31;
         battle.configuration.stepsBetweenHashes = 1;
       }},
      {"in the deck: Laser",
       [](SampleBattle& battle) {
         for (Sample::CardRecord& card : battle.catalog.cards)
           if (card.id == "Laser") card.powerUp = nullptr;
       }},
      {"in the deck: Melee",
       [](SampleBattle& battle) {
         for (Sample::CardRecord& card : battle.catalog.cards)
           if (card.id == "Melee") card.unit = &battle.catalog.GetUnit("Mothership");
       }},
      {"in the deck: Melee", [](SampleBattle& battle) { battle.catalog.GetUnit("Melee").levels.clear(); }},
      {"Invalid team of a player: 3",
       [](SampleBattle& battle) { battle.configuration.players[1].playerTeam = PlayerTeam{3}; }},
      {"Main track unit id not found",
       [](SampleBattle& battle) { battle.configuration.mainTrackUnitId = "Zeppelin"; }},
  };
  for (const auto& [message, spoil] : faults) {
    SampleBattle battle;
    spoil(battle);
    try {
      battle.Start();
      ADD_FAILURE() << "started in spite of: " << message;
    } catch (const BattleSimulationException& error) {
      EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
    }
    // A battle that failed to start must put up with the whole interface: commands and updates do
    // nothing, the queries give empty answers, and End may still be called.
    battle.battle.HandleTimeCommand(10);
    battle.battle.HandlePlayerEventCommand({});
    battle.battle.Update(fint::one);
    EXPECT_FALSE(battle.battle.BattleFinished() || battle.battle.BattleFinishing());
    EXPECT_EQ(battle.battle.GetBattleResult().winningPlayerTeam, PlayerTeam::None);
    EXPECT_FALSE(UnitUtils::GetMothership(battle.battle, PlayerTeam::Team1).IsPresent());
    battle.battle.End();
  }
  SampleBattle singlePlayer;
  // An empty opponent's deck is refused only together with computer players. This battle also
  // takes the highest accepted step rate, 120, and a hash interval of 0.
  singlePlayer.opponentDeck = {};
  singlePlayer.configuration.stepsPerSecond = 120;
  singlePlayer.configuration.stepsBetweenHashes = 0;
  EXPECT_NO_THROW(singlePlayer.Start());
}

}  // namespace
}  // namespace GameBattle
