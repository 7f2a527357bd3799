// What each kind of brain does with its unit, seen from outside.

#include <map>

#include "battle/rules/units/UnitBrainDefault.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

/// An arena whose units act; its main ships stay where they are and do nothing.
struct Skirmish : Arena {
  Skirmish() { configuration.dummyUnits = false; }
};

// The first amount is for ordinary units, the second for main ships, so this kills either.
const DamageInfo DEADLY{DamageType::Default, fint::CreateFromInt(9999), fint::CreateFromInt(9999)};

// On a grid many distances are equal: then the order of the world's query decides, which changes as they
// move.
TEST(UnitBrain, FindsWhatThePlainSearchFinds) {
  Skirmish arena;
  arena.AddKind("Plane").layer = UnitLayerType::Air;
  arena.AddKind("Gunner").attackLayerTargets = {UnitLayerType::Air};
  arena.Start();
  const char* const kinds[] = {"Target", "Healer", "Plane", "Gunner", "Stationary"};
  for (int place = 0; place < 80; place++) {
    // 33 and 80 share no factor, so each i comes up exactly once. The second place gives i = 33: a
    // Gunner of the first team at (650, 450).
    const int i = place * 33 % 80;  // not in the order of their places
    arena.AddUnit(kinds[i % 5], i % 3 == 0 ? Arena::TEAM1 : Arena::TEAM2,
                  At(200 + i % 9 * 75, 300 + i / 9 * 50));
  }

  World& world = *arena.battle.GetWorld();
  std::map<std::string, int> found;
  for (int step = 0; step < 200; step += 10) {
    for (Unit* unit : arena.battle.GetEntitiesManager()->GetUnits()) {
      UnitBrain& brain = unit->GetBrain();
      std::vector<WorldEntity*> near;
      world.GetComponentsInRadius(unit->GetPosition(), unit->GetViewRange(), near);
      // The plain search: gather everything in view, then filter by the brain's own rule. The
      // brain may search in a quicker way but has to arrive at the same entity.
      const WorldEntity* expected = unit->FindClosestWorldObject(near, [&](const WorldEntity* entity) {
        const Unit* other = EntityAs<Unit>(entity);
        return other != nullptr && other->Alive() && other->CanBeTargeted() &&
               brain.ValidTargetTeamFilter(other->GetDefinition(), other->GetPlayerTeam());
      });
      // Pointers are compared, so even among equally distant units the choice has to agree.
      ASSERT_EQ(brain.FindClosestEntityInViewRange(), expected) << "step " << step;
      if (expected != nullptr) found[unit->GetDefinition().GetId()]++;
    }
    arena.Run(10);
  }
  // Target, Healer, Plane and Gunner, and the two kinds of main ships.
  EXPECT_EQ(found.size(), 6) << "with the main ships; stationary units look for nobody";
}

TEST(UnitBrain, WalksFightsAndDies) {
  Skirmish arena;
  arena.catalog.GetUnit("Target").levels.front().health = Whole(50);
  arena.Start();
  Unit* first = arena.AddTarget(Arena::TEAM1, At(300, 700));
  Unit* second = arena.AddTarget(Arena::TEAM2, At(300, 1000));
  // This decides who dies first. With 35 of 50 health left and ten lost to each blow, the second
  // one falls at the fourth, while the first still has 20.
  second->ReceiveDamage({DamageType::Default, Whole(15), {}}, Arena::TEAM1);
  // Taken before the first step, so the list begins with Idle. Later a state is added when it
  // differs from the last one, however many steps it lasts.
  std::vector<UnitState> states{second->GetState()};
  for (int step = 0; step < 1000 && !second->Destroyed(); step++) {
    arena.Run(1);
    if (second->GetState() != states.back()) states.push_back(second->GetState());
  }
  using enum UnitState;
  // Four rounds of aiming and striking are begun, but death cuts the fourth short: the first unit
  // loses 30, not 40.
  EXPECT_EQ(states, (std::vector{Idle, WalkingToTarget, StartingAttack, AttackingTarget, StartingAttack,
                                 AttackingTarget, StartingAttack, AttackingTarget, StartingAttack,
                                 AttackingTarget, Dead}));
  EXPECT_EQ(Lost(*first), 30);
  arena.Run(1);
  EXPECT_EQ(first->GetState(), WalkingToTarget) << "to the next one";
}

// Whatever stands in its way, and while the ships fly on.
TEST(UnitBrain, ReachesAShipFromAnywhere) {
  for (const std::string kind : {"Melee", "Ranged", "Flying"}) {
    for (int i = 0; i < 40; i++) {
      Skirmish arena;
      arena.configuration.dummyMainShips = false;
      // Without damage from the ships the attacker lives long enough to get there and to be judged
      // on its attacks.
      for (const char* ship : {"Mothership", "CompanionShip"})
        arena.catalog.GetUnit(ship).levels.front().attackDamage = fint::zero;
      arena.Start();
      // Five columns by eight rows, two metres apart, from (100, 100) to (900, 1500).
      const FVector2 start = At(100 + i % 5 * 200, 100 + i / 5 * 200);
      arena.AddUnit(kind, Arena::TEAM1, start);
      const auto& ships = arena.battle.GetEntitiesManager()->GetPlayerTeamUnits(Arena::TEAM2);
      // Sums over the whole team, as it doesn't matter which ship was reached. Nothing else was
      // added to that team.
      const auto lost = [&] {
        int sum = 0;
        for (const Unit* ship : ships) sum += Lost(*ship);
        return sum;
      };
      // When the loop gives up, the last comparison still counts up and leaves 1001, which fails
      // the check below. A hit in the thousandth step leaves 1000 and passes.
      int steps = 0;
      while (lost() == 0 && steps++ < 1000) arena.Run(1);
      ASSERT_LE(steps, 1000) << kind << " from " << start.ToString();

      // Once there it stays beside the ship and misses at most one of ten attacks, when a wall parts them.
      const int hit = lost();
      const fint delay = arena.catalog.GetUnit(kind).levels.front().attackDelay;
      // Ten delays in steps, and 40 steps to spare. A delay of one second would give 200 + 40. The
      // first hit is counted already, so nine more are enough.
      arena.Run((delay * Whole(10) / arena.GetSimulation().GetSimulationTime().GetDeltaTime()).ToInt() + 40);
      EXPECT_GE(lost(), 10 * hit) << kind << " from " << start.ToString();
    }
  }
}

TEST(UnitBrain, StaysDeadWhenItsVictimTakesItAlong) {
  Skirmish arena;
  Sample::PowerUpRecord blast;
  blast.powerUpType = PowerUpType::Damage;
  blast.radius = fint::two;
  blast.levels.front().damage = Whole(5000);
  Sample::UnitRecord& bomb = arena.AddKind("Bomb");
  // The bomb dies while its killer is still carrying out the attack, and the blast of 5000 within
  // two metres kills the killer as well. When the attack returns, the brain must not put a living
  // state over Dead.
  bomb.deathPowerUp = &blast;
  bomb.levels.front().health = fint::one;
  arena.Start();
  arena.AddUnit("Bomb", Arena::TEAM2, At(300, 1000));
  const Unit* killer = arena.AddTarget(Arena::TEAM1, At(300, 1080));
  arena.Run(30);
  EXPECT_TRUE(killer->Destroyed());
  EXPECT_EQ(killer->GetState(), UnitState::Dead);
}

// The round block in the middle of the map lies between them.
TEST(UnitBrain, SeesNothingBehindAWallButShootsOverIt) {
  Skirmish arena;
  for (const char* kind : {"Melee", "Ranged"}) {
    // A range of 5 m covers both targets, at 3 m and 2.5 m, so distance can't be the reason for a
    // refusal. Without speed nobody could walk around the block.
    arena.catalog.GetUnit(kind).levels.front().attackRange = Whole(5);
    arena.catalog.GetUnit(kind).levels.front().moveSpeed = fint::zero;
  }
  arena.Start();
  Unit* hidden = arena.AddTarget(Arena::TEAM2, At(500, 950));
  Unit* exposed = arena.AddTarget(Arena::TEAM2, At(250, 650));
  for (const auto& [kind, seesHidden] : {std::pair{"Melee", false}, std::pair{"Ranged", true}}) {
    UnitBrain& brain = arena.AddUnit(kind, Arena::TEAM1, At(500, 650))->GetBrain();
    // The range alone takes no notice of the wall; the line of sight comes in with
    // CanAttackTarget.
    EXPECT_TRUE(brain.IsTargetInActionRange(hidden));
    EXPECT_EQ(brain.CanAttackTarget(hidden), seesHidden) << kind;
    // The form that takes a definition and a place has to give the same answer as the one that
    // takes the unit.
    EXPECT_EQ(brain.CanAttackTarget(hidden->GetDefinition(), hidden->GetPosition()), seesHidden) << kind;
    EXPECT_TRUE(brain.CanAttackTarget(exposed)) << kind;
  }
}

TEST(UnitBrain, LeavesStationaryUnitsAlone) {
  Skirmish arena;
  arena.AddKind("Mine").unitType = UnitType::Stationary;
  arena.Start();
  // The mine lies 0.8 m ahead of the passer, near enough to be struck if it counted as a target.
  const Unit* mine = arena.AddUnit("Mine", Arena::TEAM2, At(300, 1000));
  const Unit* passer = arena.AddTarget(Arena::TEAM1, At(300, 920));
  arena.Run(60);
  EXPECT_EQ(Lost(*mine), 0);
  // The passer hasn't stopped beside it but walked on within the 60 steps, about 3 s.
  EXPECT_GT(FVector2::Distance(mine->GetPosition(), passer->GetPosition()), fint::two);
}

// A step takes 204/4096 s.
TEST(UnitBrain, EndsUnitsAfterTheirLifetime) {
  Skirmish arena;
  Sample::UnitRecord& tower = arena.AddKind("Tower");
  tower.unitType = UnitType::Building;
  tower.levels.front().lifetime = Whole(5);
  // Given as a raw value, so that it lasts exactly 50 steps without rounding.
  arena.catalog.GetUnit("Stationary").levels.front().lifetime = fint{204 * 50};
  arena.Start();
  const Unit* building = arena.AddUnit("Tower", Arena::TEAM1, At(300, 500));
  const Unit* stationary = arena.AddUnit("Stationary", Arena::TEAM1, At(400, 500));
  // The tower loses a fifth of its 1000 health after each full second. Step 20 is at 4080/4096 s,
  // just short of the first; step 21 is at 4284/4096 s, just past it. Likewise step 100 is at 4.98
  // s, with four seconds counted.
  const std::pair<int, int> losses[] = {{20, 0}, {21, 200}, {40, 200}, {41, 400}, {50, 400}, {100, 800}};
  int step = 0;
  for (const auto& [until, lost] : losses) {
    arena.Run(until - step);
    step = until;
    EXPECT_EQ(Lost(*building), lost) << "step " << step;
    EXPECT_EQ(stationary->Destroyed(), step > 50) << "step " << step;
  }
  // Step 101 passes the fifth second and takes the last 200.
  arena.Run(1);
  EXPECT_TRUE(building->Destroyed());
  EXPECT_EQ(building->GetState(), UnitState::Dead);
}

TEST(UnitBrain, BuildingShootsWhatComesNear) {
  Skirmish arena;
  Sample::UnitRecord& tower = arena.AddKind("Tower");
  tower.unitType = UnitType::Building;
  tower.attackType = AttackType::Ranged;
  arena.Start();
  const Unit* building = arena.AddUnit("Tower", Arena::TEAM1, At(300, 500));
  // With no opponent in reach the building stays idle but still turns towards something.
  arena.Run(5);
  EXPECT_EQ(building->GetState(), UnitState::Idle);
  EXPECT_NE(building->GetLookingAtEntity(), nullptr) << "a distant ship";
  const Unit* victim = arena.AddTarget(Arena::TEAM2, At(300, 620));
  arena.Run(100);
  EXPECT_GE(Lost(*victim), 30);
  EXPECT_EQ(building->GetPosition(), At(300, 500));
}

TEST(UnitBrain, MainShipsWakeWithEachOtherAndDieTogether) {
  Skirmish arena;
  arena.configuration.dummyMainShips = false;
  arena.Start();
  MothershipUnit& mothership = arena.GetMothership(Arena::TEAM1);
  const auto& companions = arena.battle.GetEntitiesManager()->GetPlayerTeamCompanionShips(Arena::TEAM1);
  ASSERT_EQ(companions.size(), 2);
  // Remembered before the first companion is killed, so that the pointer doesn't depend on what
  // happens to the list.
  const CompanionShipUnit* last = companions.back();
  const Unit* intruder = arena.AddTarget(Arena::TEAM2, mothership.GetPosition());
  arena.Run(30);
  // As long as both companions fly, the mother ship is protected. It has chosen its target but
  // doesn't fire.
  EXPECT_FALSE(mothership.CanBeTargeted());
  EXPECT_EQ(mothership.GetBrain().GetTargetEntity(), intruder);
  EXPECT_EQ(mothership.GetState(), UnitState::StartingAttack) << "it aims, and waits";

  companions.front()->ReceiveDamage(DEADLY, Arena::TEAM2);
  // The loss of one companion takes effect at once, without a step in between.
  EXPECT_TRUE(mothership.CanBeTargeted());
  arena.Run(3);
  EXPECT_EQ(mothership.GetState(), UnitState::AttackingTarget);

  // The other companion notices the loss in its own next step, so it's still there right after the
  // blow.
  mothership.ReceiveDamage(DEADLY, Arena::TEAM2);
  EXPECT_FALSE(last->Destroyed());
  arena.Run(1);
  EXPECT_TRUE(last->Destroyed());
  // It's destroyed with health left: Destroyed and Alive are not opposites for a unit that leaves
  // without being killed.
  EXPECT_TRUE(last->Alive()) << "it left by itself";
}

TEST(UnitBrain, KnowsHowTheBattleEnded) {
  struct Case {
    PlayerTeam loser;
    UnitState first, second;
  };
  for (const Case& row : {Case{PlayerTeam::None, UnitState::Draw, UnitState::Draw},
                          Case{Arena::TEAM1, UnitState::Defeat, UnitState::Victory},
                          Case{Arena::TEAM2, UnitState::Victory, UnitState::Defeat}}) {
    Skirmish arena;
    arena.Start();
    const Unit* first = arena.AddTarget(Arena::TEAM1, At(300, 700));
    const Unit* second = arena.AddTarget(Arena::TEAM2, At(300, 900));
    Unit* dead = arena.AddTarget(Arena::TEAM2, At(300, 1000));
    dead->ReceiveDamage(DEADLY, Arena::TEAM1);
    arena.Run(30);
    // Losing a companion decides the battle against its team. With None nobody loses one, and it
    // ends in a draw.
    if (row.loser != PlayerTeam::None)
      arena.battle.GetEntitiesManager()->GetPlayerTeamCompanionShips(row.loser).front()->ReceiveDamage(
          DEADLY, PlayerTeam::None);
    arena.battle.ForceEndBattleTime(fint::two);
    arena.Run(20);
    EXPECT_EQ(first->GetState(), row.first);
    EXPECT_EQ(second->GetState(), row.second);
    // The result is given to the living; a unit that died earlier keeps its state.
    EXPECT_EQ(dead->GetState(), UnitState::Dead);
    EXPECT_EQ(first->GetBrain().GetTargetEntity(), nullptr);
    const fint health = first->GetHealth();
    // About 2 s, in which two fighting units would have hurt each other.
    arena.Run(40);
    EXPECT_EQ(first->GetHealth(), health) << "nobody fights any more";
  }
}

}  // namespace
}  // namespace GameBattle
