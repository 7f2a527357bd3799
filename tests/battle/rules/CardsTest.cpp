// From a player's event to the cast of the card, and the computer player that makes such events.

#include "battle/rules/players/ActiveCard.h"
#include "battle/rules/players/PlayerAI.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

using Lines = std::vector<std::string>;

// Sends card events into a battle and checks what becomes of them, step by step. An event waits
// for its step, activates a card, and after a delay the card is cast or fails; a listener notes
// these stages as lines of text that the tests compare whole, so both the steps and the order
// matter. The computer player's tests look at the events it adds through the same channel. Several
// battles are ended from inside a callback to show that no card is left open.
constexpr PlayerTeam TEAM1 = PlayerTeam::Team1, TEAM2 = PlayerTeam::Team2;

/// Notes what happens to cards, with the step.
struct CardBattle : Sample::SampleBattle, IPlayerListener {
  Lines lines;
  // Counted from one: a line is added before the comparison, so the default of 0 never ends a
  // battle.
  std::size_t fatalLine = 0;  // ends the battle

  CardBattle() {
    // The listener is set before Start, so the battle has it from its first step on. As the
    // constructor also starts the battle, a test cannot change the configuration beforehand.
    playerListener = this;
    Start();
  }

  void Use(int step, PlayerTeam team, const std::string& cardId, FVector2 position, int entityId = -1) {
    battle.HandlePlayerEventCommand(Sample::UseCard(step, team, cardId, position, entityId));
  }

  void OnEffectActivated(Player&, PlayerEffect*) override {}
  void OnEffectDeactivated(Player&, PlayerEffect*) override {}
  void OnCardActivated(Player&, ActiveCard& card) override { Note("activated", card); }
  void OnCardDeactivated(Player&, ActiveCard& card) override { Note("over", card); }
  void OnCardCastFailed(Player&, ActiveCard& card, int) override { Note("failed", card); }
  void OnCardCasted(Player&, ActiveCard& card, int) override { Note("cast", card); }
  void Note(const std::string& what, const ActiveCard& card) {
    lines.push_back(std::to_string(GetSimulation().GetSimulationTime().GetStep()) + " " +
                    card.GetDefinition().GetId() + " " + what);
    // Ends the battle from within the notification, while the card that caused it is still being
    // processed.
    if (lines.size() == fatalLine) battle.End();
  }
};

TEST(Cards, AreCastAfterTheirDelayAndLastAsLongAsTheirPowerUp) {
  CardBattle battle;
  // Both events share step 10, and the lines for that step come in the order in which the events
  // were sent.
  battle.Use(10, TEAM1, "Melee", At(400, 500));
  battle.Use(10, TEAM2, "Freeze", At(400, 500));
  battle.Run(200);
  // A card counts down twice in its first step.
  EXPECT_EQ(battle.lines, (Lines{"10 Melee activated", "10 Freeze activated", "29 Melee cast",
                                 "29 Melee over", "29 Freeze cast", "90 Freeze over"}));

  const auto& units = battle.battle.GetEntitiesManager()->GetPlayerTeamUnits(TEAM1);
  ASSERT_EQ(units.size(), 5U);
  // The card's two units stand last in the team's list, at 3 and 4, and carry the indices 0 and 1
  // within their card. Both remember the position that was asked for, not the place each was
  // given.
  for (int i = 0; i < 2; i++) {
    const CardSpawnUnitInfo* info = units[3 + i]->GetCardSpawnUnitInfo();
    ASSERT_NE(info, nullptr);
    EXPECT_EQ(info->card->GetDefinition().GetId(), "Melee");
    EXPECT_EQ(info->castPosition, At(400, 500));
    EXPECT_EQ(info->unitIdx, i);
  }
}

TEST(Cards, UnitsAreDeployedOnlyWhereTheyMay) {
  const struct {
    const char* card;
    FVector2 position;
    bool allowed;
  } cases[] = {
      {"Melee", At(500, 250), true},
      {"Melee", At(500, 1500), false},  // more than 13 metres from the
                                        // mothership
      {"Melee", At(75, 800), true},     // on the track
      {"Building", At(75, 800), false},
      {"Building", At(300, 500), true},
      {"TrackUnit", At(100, 800), true},
      {"TrackUnit", At(200, 800), false},  // a metre beside it
      {"Melee", At(500, 800), false},      // in the block
      {"Melee", At(500, -10), false},      // outside the world
  };
  for (const auto& tested : cases) {
    CardBattle battle;
    // Positions are in hundredths of a metre. A card used in step 1 is decided in step 20, so 30
    // steps are enough.
    battle.Use(1, TEAM1, tested.card, tested.position);
    battle.Run(30);
    ASSERT_GE(battle.lines.size(), 2U);
    EXPECT_EQ(battle.lines[1], std::string("20 ") + tested.card + (tested.allowed ? " cast" : " failed"))
        << tested.position.ToString();
  }
}

TEST(Cards, DeploymentSnapsToCellsAndReachesAsFarAsTheRadius) {
  Arena arena;
  arena.Start();
  const auto snap = [&](FVector2 position) {
    return arena.battle.ConvertWorldPositionToDeployUnitsPosition(position, nullptr);
  };
  // Two points 9 hundredths of a metre apart on each axis fall into the same cell, and snapping
  // moves a point by less than half a metre.
  EXPECT_EQ(snap(At(301, 501)), snap(At(310, 510)));
  EXPECT_LT(FVector2::Distance(snap(At(301, 501)), At(301, 501)), fint::half);

  const FVector2 position = At(400, 500);
  const fint distance = FVector2::Distance(position, arena.GetMothership(TEAM1).GetPosition());
  const auto reaches = [&](fint radius) {
    return arena.battle.GetManager()->CanDeployUnitsNearMotherShipAtWorldPosition(
        TEAM1, position, radius, arena.catalog.GetUnit("Melee"), false);
  };
  EXPECT_TRUE(reaches(distance));
  // The radius is inclusive: the exact distance still reaches, while one raw unit less does not.
  EXPECT_FALSE(reaches(distance - fint::step));
}

TEST(Cards, NoUnitIsDeployedWithoutAnEnemyMothership) {
  Arena arena;
  arena.Start();
  Card& card = *arena.battle.GetDeck()->GetCard("Melee");
  Player* player = arena.GetSimulation().GetManager<PlayersManager>()->GetPlayer(TEAM1);
  const CardCastInfo cast{&arena.GetSimulation(), player, At(500, 250)};
  EXPECT_TRUE(card.CanCast(cast));
  // Nothing but the enemy mothership changes between the two checks, so the refusal of the same
  // cast can only come from its loss.
  arena.GetMothership(TEAM2).Suicide();
  EXPECT_FALSE(card.CanCast(cast));
}

TEST(Cards, EndWhenTheBattleFinishes) {
  CardBattle battle;
  battle.Use(10, TEAM2, "Freeze", At(400, 500));
  battle.Use(35, TEAM1, "Melee", At(400, 500));
  // Melee, activated in step 35, would be cast in step 54. The end at 40 closes it in step 41
  // without a cast and cuts Freeze off long before its usual end. Melee is closed first although
  // it was activated later.
  battle.battle.HandleEndBattleCommand(40);
  battle.Run(100);
  EXPECT_EQ(battle.lines, (Lines{"10 Freeze activated", "29 Freeze cast", "35 Melee activated",
                                 "41 Melee over", "41 Freeze over"}));
}

TEST(Cards, EventsAreHandledInTheirStepInTheOrderOfTheirArrival) {
  CardBattle battle;
  // The event for step 12 arrives first but has to wait. The two for step 10 keep the order of
  // their arrival.
  battle.Use(12, TEAM2, "Ranged", At(500, 1300));
  battle.Use(10, TEAM1, "Flying", At(500, 300));
  battle.Use(10, TEAM2, "Melee", At(500, 1300));
  battle.Run(11);
  // The battle already stands at step 11, so an event for step 11 has missed its turn: it is
  // logged and never activates a card.
  battle.Use(11, TEAM1, "Laser", At(500, 300));  // too late
  battle.Run(1);
  EXPECT_EQ(battle.lines, (Lines{"10 Flying activated", "10 Melee activated", "12 Ranged activated"}));
  ASSERT_EQ(battle.log.size(), 1U);
  // Only the end of the line is compared, which leaves open what the log puts in front of the
  // message.
  EXPECT_TRUE(battle.log.front().ends_with(
      "Can't add player events with a step <= that current simulation step!! (received 11, current step: 11, "
      "event type: UseCard)"));
}

TEST(Cards, CraftedEventsAreLoggedAndOtherwiseIgnored) {
  CardBattle battle;
  // An unknown card, an unknown team, the lowest possible coordinate and a place 400.01 metres up:
  // each is reported as handled and leaves one line in the log, but none activates a card.
  battle.Use(1, TEAM1, "Nonsense", At(500, 300));
  battle.Use(1, PlayerTeam(7), "Melee", At(500, 300));
  battle.Use(1, TEAM1, "Damage", {fint::MinValue, fint::zero});
  battle.Use(1, TEAM1, "Damage", At(500, 40001));
  battle.Run(30);
  EXPECT_EQ(battle.log.size(), 4U);
  EXPECT_EQ(battle.handledEvents.size(), 4U);
  EXPECT_EQ(battle.lines, Lines{});
}

TEST(Cards, TheirViewMayEndTheBattleAtAnyMoment) {
  const auto play = [](CardBattle& battle) {
    for (const PlayerTeam team : {TEAM1, TEAM2})
      for (const char* card : {"Melee", "Freeze", "Building"}) battle.Use(5, team, card, At(500, 300));
    battle.Run(100);
  };
  CardBattle undisturbed;
  play(undisturbed);
  // Six cards with three notes each: activated, cast or failed, and over. The number is asserted
  // because the loop below relies on it to try each note as the moment of the end.
  ASSERT_EQ(undisturbed.lines.size(), 18U);
  for (std::size_t line = 1; line <= undisturbed.lines.size(); line++) {
    SCOPED_TRACE(undisturbed.lines[line - 1]);
    CardBattle battle;
    battle.fatalLine = line;
    play(battle);
    const auto count = [&](const char* what) {
      return std::count_if(battle.lines.begin(), battle.lines.end(),
                           [&](const std::string& noted) { return noted.ends_with(what); });
    };
    // Whatever the moment, each activated card must also be reported as over, so that a view can
    // clear away what it has shown for it.
    EXPECT_EQ(count("activated"), count("over"));
  }
}

TEST(ComputerPlayer, PlaysOneSecondAheadAndPaysOnlyWhatItCan) {
  Sample::SampleBattle battle;
  battle.SetComputerPlayers();
  // With the switch off the computer player makes no moves of its own, so the forced ones below
  // are the only events.
  battle.configuration.useAi = false;
  battle.opponentDeck = battle.catalog.MakeDeck({"Shield", "Stationary"});
  battle.Start();
  PlayerAI& ai = *battle.GetSimulation().GetManager<PlayerAIManager>()->GetAI(TEAM2);
  battle.Run(10);
  EXPECT_TRUE(battle.handledEvents.empty());
  EXPECT_FALSE(ai.ForceTryToPlayCard("Laser"));
  // A card is accepted without looking at the energy that earlier, still waiting events will use
  // up, so all three tries succeed.
  for (int i = 0; i < 3; i++) EXPECT_TRUE(ai.ForceTryToPlayCard("Shield"));  // the energy lasts for one
  battle.Run(20);
  ASSERT_EQ(battle.handledEvents.size(), 3U);
  const BattlePlayerEventData& last = battle.handledEvents.back();
  // Forced in step 10 and handled in step 30: 20 steps ahead, which is one second.
  EXPECT_EQ(last.step, 30);
  EXPECT_EQ(
      last.entityId,
      battle.battle.GetEntitiesManager()->GetPlayerTeamMotherships(TEAM2).front()->GetEntity()->GetId());
  // The low part counts the events from zero, so the third one has 2, and the whole id is 131072 +
  // 2 = 131074.
  EXPECT_EQ(last.clientEventId, (2 << 16) + 2);
}

TEST(ComputerPlayer, WaitsForTheStartDelayAndForItsSwitch) {
  for (const bool switchedOff : {false, true}) {
    Sample::SampleBattle battle;
    battle.SetComputerPlayers();
    battle.configuration.useAi = !switchedOff;
    // 200 steps cover 200 * 204 = 40800 raw units, just short of the ten seconds' 40960, so the
    // delay outlasts the first run and ends at the start of the second.
    if (!switchedOff) battle.configuration.startTimeDelay = Whole(10);
    battle.Start();
    battle.Run(200);
    EXPECT_TRUE(battle.handledEvents.empty()) << switchedOff;
    // The switch is read while the battle runs, so turning it on now is enough to set the computer
    // player going.
    battle.configuration.useAi = true;
    battle.Run(200);
    EXPECT_FALSE(battle.handledEvents.empty()) << switchedOff;
  }
}

TEST(ComputerPlayer, TakesNoTurnAfterTheOthersHasEndedTheBattle) {
  struct : Sample::SampleBattle {
    // The first event that a computer player adds ends the battle at once, while the step in which
    // the computer players take their turns is still running.
    void OnEventAdded(const BattlePlayerEventData&) override { battle.End(); }
  } battle;
  battle.SetComputerPlayers();
  battle.opponentDeck = battle.catalog.MakeDeck({"SpawnUnit"});
  battle.Start();
  battle.Run(40);
  // The counter stays at 21 although 40 steps were asked for, and the empty log shows that nobody
  // tried to add an event to the ended battle.
  EXPECT_EQ(battle.GetSimulation().GetSimulationTime().GetStep(), 21);
  EXPECT_EQ(battle.log, Lines{});
}

}  // namespace
}  // namespace GameBattle
