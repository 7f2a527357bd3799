// How battles end: with ships that leave in chosen steps, in a battle of 5 seconds (101 steps) and as much
// sudden death (until step 201).

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/sample/SampleBattle.h"

namespace GameBattle {
namespace {

enum class Ship { Mothership, Companion };
struct Loss {
  int step;  // the last one with the ship
  PlayerTeam team;
  Ship ship;
};

struct Ending {
  const char* name;
  std::vector<Loss> losses;
  PlayerTeam winner;
  int step;
  bool suddenDeath;
  int killedByTeam1, killedByTeam2;
  int forcedEnd = 0;  // in steps
};

std::ostream& operator<<(std::ostream& stream, const Ending& ending) { return stream << ending.name; }

constexpr PlayerTeam ONE = PlayerTeam::Team1, TWO = PlayerTeam::Team2, DRAW = PlayerTeam::None;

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
    {"AMothershipTakesItsCompanionsAlong", {{30, TWO, Ship::Mothership}}, ONE, 31, false, 3, 0},
    {"AlsoInSuddenDeath", {{150, ONE, Ship::Mothership}}, TWO, 151, true, 0, 3},
    {"BothSidesDestroyed", {{30, TWO, Ship::Mothership}, {30, ONE, Ship::Mothership}}, DRAW, 31, false, 3, 3},
    {"ForcedByTheServer", {{20, ONE, Ship::Companion}}, TWO, 41, false, 0, 1, 40},
};

class BattleEnd : public testing::TestWithParam<Ending> {};

TEST_P(BattleEnd, FollowsTheScore) {
  const Ending& ending = GetParam();
  Sample::SampleBattle battle;
  battle.configuration.durationInSteps = 219;  // the seconds are whole ones
  battle.configuration.suddenDeathDurationInSteps = 100;
  battle.configuration.dummyMainShips = true;
  battle.Start();
  if (ending.forcedEnd > 0) battle.battle.HandleEndBattleCommand(ending.forcedEnd);

  const WorldEntityManager& entities = *battle.battle.GetEntitiesManager();
  while (!battle.battle.BattleFinished()) {
    battle.Run(1);
    for (const Loss& loss : ending.losses) {
      if (loss.step != battle.GetSimulation().GetSimulationTime().GetStep()) continue;
      if (loss.ship == Ship::Mothership) entities.GetPlayerTeamMotherships(loss.team).front()->Suicide();
      if (loss.ship == Ship::Companion) entities.GetPlayerTeamCompanionShips(loss.team).front()->Suicide();
    }
  }
  const BattleResult& result = battle.battle.GetBattleResult();
  EXPECT_EQ(result.winningPlayerTeam, ending.winner);
  EXPECT_EQ(result.finishedOnStep, ending.step);
  EXPECT_EQ(battle.battle.PlayingSuddenDeath(), ending.suddenDeath);
  EXPECT_EQ(result.GetKilledMainShips(ONE), ending.killedByTeam1);
  EXPECT_EQ(result.GetKilledMainShips(TWO), ending.killedByTeam2);
  EXPECT_EQ(result.IsFullScore(), ending.winner != DRAW && ending.killedByTeam1 + ending.killedByTeam2 == 3);
}

INSTANTIATE_TEST_SUITE_P(, BattleEnd, testing::ValuesIn(ENDINGS),
                         [](const auto& tested) { return std::string(tested.param.name); });

}  // namespace
}  // namespace GameBattle
