// How battles end: with ships that leave in chosen steps, in a battle of 5 seconds (101 steps) and as much
// sudden death (until step 201).

#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

enum class Ship { Mothership, Companion };
struct Loss {
  int step;  // the last one with the ship
  PlayerTeam team;
  Ship ship;
};

// One battle and its expected outcome. The step is the one in which the battle finishes, the kills
// are the ships that the other team lost, and a forcedEnd of 0 means that nobody forces one.
struct Ending {
  const char* name;
  std::vector<Loss> losses;
  PlayerTeam winner;
  int step;
  bool suddenDeath;
  int killedByTeam1, killedByTeam2;
  int forcedEnd = 0;  // in steps
};

// Lets a failed test print the name of its case instead of the bytes of the struct.
std::ostream& operator<<(std::ostream& stream, const Ending& ending) { return stream << ending.name; }

constexpr PlayerTeam ONE = PlayerTeam::Team1, TWO = PlayerTeam::Team2, DRAW = PlayerTeam::None;

// A loss noted for step 120 happens in 121, which decides sudden death at once. A mothership takes
// one step more: noted for 30, she sinks in 31, her companions follow, and the battle ends in 32
// with three kills.
const Ending ENDINGS[] = {
    {"RegularTimeDecides", {{50, ONE, Ship::Companion}}, TWO, 101, false, 0, 1},
    {"ALevelScoreGoesOnToTheEnd",
     {{50, ONE, Ship::Companion}, {50, TWO, Ship::Companion}},
     DRAW,
     201,
     true,
     1,
     1},
    {"TheFirstLossDecidesSuddenDeath", {{120, TWO, Ship::Companion}}, ONE, 121, true, 1, 0},
    // Both companions destroy themselves in the next step.
    {"AMothershipTakesItsCompanionsAlong", {{30, TWO, Ship::Mothership}}, ONE, 32, false, 3, 0},
    {"AlsoInSuddenDeath", {{150, ONE, Ship::Mothership}}, TWO, 152, true, 0, 3},
    {"BothSidesDestroyed", {{30, TWO, Ship::Mothership}, {30, ONE, Ship::Mothership}}, DRAW, 32, false, 3, 3},
    {"ForcedByTheServer", {{20, ONE, Ship::Companion}}, TWO, 41, false, 0, 1, 40},
};

/// Has a new unit send a projectile, which sinks the ship in the middle of the next step.
void Shoot(Sample::SampleBattle& battle, Unit& ship) {
  // One shot has to do: its damage is the ship's full health, it starts at the ship's own
  // position, and its speed leaves no time for a longer flight. The record is changed before the
  // unit is added.
  Sample::UnitLevelRecord& level = battle.catalog.GetUnit("Ranged").levels.front();
  level.mainShipsAttackDamage = ship.GetMaxHealth();
  level.projectileSpeed = Whole(1000);
  battle.AddUnit("Ranged", ship.GetPlayerTeam() == ONE ? TWO : ONE, ship.GetPosition())->AttackTarget(&ship);
}

class BattleEnd : public testing::TestWithParam<Ending> {};

TEST_P(BattleEnd, FollowsTheScore) {
  const Ending& ending = GetParam();
  Sample::SampleBattle battle;
  // The 100 steps of sudden death are part of these 219. At 20 steps a second they hold ten whole
  // seconds, or 200 steps, which leaves 100 for regular time; it therefore ends in step 101.
  battle.configuration.durationInSteps = 219;  // the seconds are whole ones
  battle.configuration.suddenDeathDurationInSteps = 100;
  battle.configuration.dummyMainShips = true;
  battle.Start();
  if (ending.forcedEnd > 0) battle.battle.HandleEndBattleCommand(ending.forcedEnd);

  const WorldEntityManager& entities = *battle.battle.GetEntitiesManager();
  while (!battle.battle.BattleFinished()) {
    // One step at a time, so that each loss is set off right after its step. Losses with the same
    // step are set off together, which is how both sides can fall at once.
    battle.Run(1);
    for (const Loss& loss : ending.losses) {
      if (loss.step != battle.GetSimulation().GetSimulationTime().GetStep()) continue;
      if (loss.ship == Ship::Mothership) Shoot(battle, *entities.GetPlayerTeamMotherships(loss.team).front());
      if (loss.ship == Ship::Companion) entities.GetPlayerTeamCompanionShips(loss.team).front()->Suicide();
    }
  }
  const BattleResult& result = battle.battle.GetBattleResult();
  EXPECT_EQ(result.winningPlayerTeam, ending.winner);
  EXPECT_EQ(result.finishedOnStep, ending.step);
  EXPECT_EQ(battle.battle.PlayingSuddenDeath(), ending.suddenDeath);
  EXPECT_EQ(result.GetKilledMainShips(ONE), ending.killedByTeam1);
  EXPECT_EQ(result.GetKilledMainShips(TWO), ending.killedByTeam2);
  // A full score means that one side lost all three ships and the other didn't. When both do, the
  // kills add up to 6 and there is no winner.
  EXPECT_EQ(result.IsFullScore(), ending.winner != DRAW && ending.killedByTeam1 + ending.killedByTeam2 == 3);

  const BattleStats& stats = battle.battle.GetBattleStats();
  EXPECT_EQ(stats.winningTeam, ending.winner);
  // Whole seconds, rounded down: an end in step 32 gives 31 / 20 = 1.
  EXPECT_EQ(stats.duration, (ending.step - 1) / 20);
  EXPECT_EQ(stats.playingSuddenDeath, ending.suddenDeath);
}

// The case's name becomes the test's name, so it has to be unique and made of letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(, BattleEnd, testing::ValuesIn(ENDINGS),
                         [](const auto& tested) { return std::string(tested.param.name); });

TEST(ForcedWin, FinishesTheBattleAndNothingIsDamagedAfterwards) {
  Arena arena;
  arena.Start();
  Unit& target = *arena.AddTarget(TWO, At(400, 500));
  arena.battle.ForceWin(TWO);
  arena.Run(2);
  ASSERT_TRUE(arena.battle.BattleFinished());
  EXPECT_EQ(arena.battle.GetBattleResult().winningPlayerTeam, TWO);
  target.ReceiveDamage({DamageType::Default, Whole(10), Whole(10)}, ONE);
  EXPECT_EQ(Lost(target), 0);
}

TEST(BattleStats, CountTheUnitsOfTheLocalPlayer) {
  Arena arena;
  arena.AddKind("Veteran").levels.front().level = 3;
  arena.Start();
  Unit& own = *arena.AddUnit("Veteran", ONE, At(300, 500));
  arena.AddUnit("Veteran", ONE, At(700, 500));
  Unit& enemy = *arena.AddUnit("Melee", TWO, At(300, 1100));
  arena.Run(1);
  own.AttackTarget(&enemy);
  enemy.AttackTarget(&own);
  // If this were counted, the received damage below would be 75 instead of 70.
  own.ReceiveDamage({DamageType::Default, Whole(5), Whole(5)}, TWO);  // not counted without a damager

  const BattleStats& stats = arena.battle.GetBattleStats();
  EXPECT_EQ(std::pair(stats.causedDamage, stats.receivedDamage), std::pair(10, 70));
  // Both Veterans share one entry, hence two usages with the damage of the one that fought.
  const UnitStats& last = stats.units.back();
  EXPECT_EQ(std::tuple(last.id, last.level, last.usages, last.damageCaused, last.damageReceived),
            std::tuple("Veteran", 3, 2, 10, 70));
}

TEST(BattleStats, CountAUnitThatDiesInItsFirstStep) {
  Arena arena;
  Sample::UnitRecord& mayfly = arena.AddKind("Mayfly");
  mayfly.unitType = UnitType::Stationary;
  // The smallest lifetime above zero, so the unit is gone within its first step.
  mayfly.levels.front().lifetime = fint::CreateRaw(1);
  mayfly.spawnPowerUp = &arena.catalog.GetPowerUp(PowerUpType::Damage);
  arena.Start();
  // Stands half a metre away as a witness: its health would tell if the mayfly's power-up had gone
  // off.
  const Unit* neighbour = arena.AddTarget(TWO, At(300, 1050));
  const Unit* unit = arena.AddUnit("Mayfly", ONE, At(300, 1000));
  arena.Run(1);
  EXPECT_TRUE(unit->Destroyed());
  EXPECT_EQ(Lost(*neighbour), 0) << "It came to no power-up";
  EXPECT_EQ(arena.battle.GetBattleStats().units.back().id, "Mayfly");
}

}  // namespace
}  // namespace GameBattle
