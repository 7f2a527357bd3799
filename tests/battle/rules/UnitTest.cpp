// What units are made of and what their attacks do.

#include "battle/rules/units/UnitUtils.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

/// Writes down what it hears, and in which step.
struct UnitView final : WorldEntityListener, WorldAttackingEntityListener {
  // The unit keeps plain pointers to the view, which has no destructor to take them back. Whoever
  // lets a view go while its unit can still report something has to reset them.
  explicit UnitView(Unit& viewed) : unit(viewed) { unit.listener = this, unit.attackingListener = this; }

  void OnDamaged(WorldEntity*, PlayerTeam) override { Hear("damaged"); }
  void OnKilled(WorldEntity*, PlayerTeam) override { Hear("killed"); }
  void OnEffectActivated(Effect&) override { Hear("effect"); }
  void OnEffectDeactivated(Effect&) override { Hear("no effect"); }
  void OnSuicide() override { Hear("suicide"); }
  void OnAttackStart(WorldEntity*) override { Hear("start"); }
  void OnAttackTarget(WorldEntity*) override { Hear("attack"); }
  void OnAttackCanceled() override { Hear("cancel"); }
  void OnSpawnProjectile(Projectile&) override { Hear("projectile"); }
  void OnDamageTarget(WorldEntity&) override { Hear("hit"); }
  void OnHealTarget(WorldEntity&) override { Hear("heal"); }

  // Both lists grow together, so steps[i] is the step in which words[i] was heard.
  void Hear(const char* what) {
    words.push_back(what);
    steps.push_back(unit.GetSimulationTime().GetStep());
  }

  Unit& unit;
  std::vector<std::string> words;
  std::vector<int> steps;
};

using Words = std::vector<std::string>;

TEST(Unit, TakesDamageByItsKindAndDiesAtZero) {
  Arena arena;
  arena.Start();
  Unit* ship = &arena.GetMothership(Arena::TEAM2);
  struct Case {
    Unit* victim;
    int amount, mainShipsAmount, lost;
    Words heard;
  };
  // Read before the first blow, as the last case expects the ship to have lost all of it.
  const int health = ship->GetHealth().ToInt();
  // The order matters for the three cases of the ship, which share one victim: it loses 250, then
  // nothing more, then the rest. Ordinary units take the first amount and ships the second. With
  // 1000 health, 999 is heard as damage and 1000 as a kill alone; an amount of zero isn't heard by
  // the victim at all.
  const Case cases[] = {
      {arena.AddTarget(Arena::TEAM2, At(300, 1000)), 30, 250, 30, {"damaged"}},
      {arena.AddTarget(Arena::TEAM2, At(300, 1000)), 0, 250, 0, {}},
      {arena.AddTarget(Arena::TEAM2, At(300, 1000)), 999, 0, 999, {"damaged"}},
      {arena.AddTarget(Arena::TEAM2, At(300, 1000)), 1000, 0, 1000, {"killed"}},
      {ship, 30, 250, 250, {"damaged"}},
      {ship, 30, 0, 250, {}},
      {ship, 0, 5000, health, {"killed"}},
  };
  Unit* attacker = arena.AddTarget(Arena::TEAM1, At(300, 500));
  for (const Case& row : cases) {
    // New views for each case, so the words of earlier blows don't mix in. The attacker's listener
    // is simply replaced in the next round.
    UnitView view(*row.victim), attackerView(*attacker);
    row.victim->ReceiveDamage({DamageType::Default, Whole(row.amount), Whole(row.mainShipsAmount)},
                              *attacker);
    EXPECT_EQ(Lost(*row.victim), row.lost);
    EXPECT_EQ(view.words, row.heard);
    EXPECT_EQ(row.victim->Destroyed(), !row.victim->Alive());
    EXPECT_EQ(attackerView.words, Words{"hit"}) << "told in every case";
    // The view ends with this round, but the victim lives on.
    row.victim->listener = nullptr;
  }
  attacker->attackingListener = nullptr;
}

TEST(Unit, IsHealedUpToItsMaximum) {
  Arena arena;
  arena.Start();
  Unit* unit = arena.AddTarget(Arena::TEAM1, At(300, 500));
  unit->ReceiveDamage({DamageType::Default, Whole(500), {}}, Arena::TEAM2);
  unit->GetHealed({DamageType::Heal, Whole(100), {}}, *unit);
  EXPECT_EQ(Lost(*unit), 400);
  // 900 is more than the 400 that are missing; the surplus is dropped.
  unit->GetHealed({DamageType::Heal, Whole(900), {}}, *unit);
  EXPECT_EQ(Lost(*unit), 0);
  EXPECT_TRUE(arena.log.empty());

  // Each call gets the type that belongs to the other. The damage has to come first: at full
  // health the healing would have nothing to restore, and one point would be missing at the end.
  unit->ReceiveDamage({DamageType::Heal, fint::one, {}}, Arena::TEAM2);
  unit->GetHealed({DamageType::Default, fint::one, {}}, *unit);
  const std::string who = "Entity[" + std::to_string(unit->GetEntity()->GetId()) + "]->Unit -> ";
  EXPECT_EQ(arena.log, (Words{who + "DamageType of DamageInfo can't be Heal",
                              who + "DamageType of HealInfo must be Heal"}));
  EXPECT_EQ(Lost(*unit), 0) << "both were carried out all the same";
}

// Its death would set off its power-up where it was long gone.
TEST(Unit, IsOutOfReachOnceItHasLeft) {
  Arena arena;
  arena.AddKind("Bomb").deathPowerUp = &arena.catalog.GetPowerUp(PowerUpType::Damage);
  arena.Start();
  Unit* bomb = arena.AddUnit("Bomb", Arena::TEAM2, At(300, 1000));
  const Unit* neighbour = arena.AddTarget(Arena::TEAM1, At(300, 1050));
  // The unit is gone but its object can still be reached. The blow that follows would be deadly,
  // and the neighbour at half a metre would feel the power-up if it went off.
  bomb->Suicide();
  bomb->ReceiveDamage({DamageType::Default, Whole(5000), {}}, Arena::TEAM1);
  EXPECT_EQ(Lost(*neighbour), 0);
}

TEST(Unit, AttacksInItsRhythm) {
  struct Case {
    int delay, animation;              // hundredths of a second
    int startToAttack, attackToStart;  // steps
  };
  // A step takes 204/4096 s.
  for (const Case& row : {Case{200, 50, 11, 31}, Case{100, 300, 21, 1}, Case{100, 0, 1, 21}}) {
    Arena arena;
    Sample::UnitRecord& kind = arena.AddKind("Fighter");
    kind.attackAnimationDuration = fint::CreateFromBase100(row.animation);
    kind.levels.front().attackDelay = fint::CreateFromBase100(row.delay);
    arena.configuration.dummyUnits = false;
    arena.Start();
    UnitView view(*arena.AddUnit("Fighter", Arena::TEAM1, At(300, 1000)));
    view.unit.listener = nullptr;  // what is done to it is not of interest
    arena.AddTarget(Arena::TEAM2, At(300, 1100));
    arena.Run(100);
    for (std::size_t i = 0; i + 1 < view.steps.size(); i++) {
      const std::string& word = view.words[i];
      // The words come as start, attack, hit. From attack to hit no step passes, hence the 0. In
      // the first case they fall on steps n, n + 11 and n + 11, and the next start on n + 42.
      const int expected = word == "start" ? row.startToAttack : word == "hit" ? row.attackToStart : 0;
      EXPECT_EQ(view.steps[i + 1] - view.steps[i], expected) << i << word;
    }
  }
}

// A fighter of the first team strikes in the middle of a crowd.
TEST(Unit, StrikesAroundItselfButOnlyOpponentsOfItsLayers) {
  struct Case {
    int splashRadius;
    AttackBehavior behavior;
    int targetLost, neighbourLost;
  };
  // The radius is in hundredths of a metre. The neighbour stands at 0.8 m, so 100 reaches it,
  // while the distant one at 1.8 m stays out.
  const Case cases[] = {{0, AttackBehavior::Default, 10, 0},
                        {100, AttackBehavior::Default, 10, 10},
                        {100, AttackBehavior::AttackEmptySpace, 10, 10}};
  for (const Case& row : cases) {
    Arena arena;
    Sample::UnitRecord& fighter = arena.AddKind("Fighter");
    fighter.attackBehavior = row.behavior;
    fighter.attackLayerTargets = {UnitLayerType::Ground};
    fighter.levels.front().attackSplashDamageRadius = fint::CreateFromBase100(row.splashRadius);
    arena.AddKind("Plane").layer = UnitLayerType::Air;
    arena.Start();
    Unit* unit = arena.AddUnit("Fighter", Arena::TEAM1, At(300, 1000));
    Unit* target = arena.AddUnit("Plane", Arena::TEAM2, At(300, 1080));  // whoever is aimed at is hit
    const Unit* neighbour = arena.AddTarget(Arena::TEAM2, At(380, 1000));
    const Unit* distant = arena.AddTarget(Arena::TEAM2, At(300, 1180));
    const Unit* friendly = arena.AddTarget(Arena::TEAM1, At(220, 1000));
    const Unit* plane = arena.AddUnit("Plane", Arena::TEAM2, At(300, 920));
    // Called directly, with no steps run, so each loss comes from this one blow.
    unit->AttackTarget(target);
    EXPECT_EQ(Lost(*target), row.targetLost);
    EXPECT_EQ(Lost(*neighbour), row.neighbourLost);
    // Without a target a default attacker does nothing, while one that attacks empty space strikes
    // around itself again. The neighbour then has lost 20, the first target still 10.
    unit->AttackTarget(nullptr);
    const bool again = row.behavior == AttackBehavior::AttackEmptySpace;
    EXPECT_EQ(Lost(*neighbour), (again ? 2 : 1) * row.neighbourLost);
    // Too far away, on the same side, and on a layer that isn't attacked: each is spared for a
    // different reason.
    EXPECT_EQ(Lost(*distant) + Lost(*friendly) + Lost(*plane), 0);
    // A blow counts once, however many it hits. In the second case two units lose ten each, and
    // yet 10 is recorded.
    EXPECT_EQ(arena.battle.GetBattleStats().causedDamage, again ? 20 : 10);
  }
}

TEST(Unit, UsesAPowerUpWhenItIsDeployedAttacksAndDies) {
  Arena arena;
  Sample::PowerUpRecord blasts[3];
  for (int i = 0; i < 3; i++) {
    blasts[i].powerUpType = PowerUpType::Damage;
    blasts[i].radius = fint::one;
    // Amounts of 1, 10 and 100 let the sum show which power-ups went off: 11 means the first two,
    // 111 all three.
    blasts[i].levels.front().damage = Whole(i == 0 ? 1 : i == 1 ? 10 : 100);
  }
  Sample::UnitRecord& kind = arena.AddKind("Bomber");
  kind.spawnPowerUp = &blasts[0];
  kind.attackPowerUp = &blasts[1];
  kind.deathPowerUp = &blasts[2];
  arena.Start();
  const Unit* victim = arena.AddTarget(Arena::TEAM2, At(300, 1080));
  // The factory is called directly to give a deployment time, the one second at the end. That is
  // 4096/204, so it's used up in step 21, and the power-up follows in step 22.
  Unit* bomber = UnitFactory::BuildUnit(arena.GetSimulation(), Arena::TEAM1, At(300, 1000), fint::zero, kind,
                                        kind.levels.front(), fint::one);
  arena.Run(21);
  EXPECT_FALSE(bomber->IsDeploying());
  EXPECT_EQ(Lost(*victim), 0) << "it is deployed in the first step with no time left";
  arena.Run(1);
  EXPECT_EQ(Lost(*victim), 1);
  // The power-up of an attack goes off even when there's nobody to attack.
  bomber->AttackTarget(nullptr);
  EXPECT_EQ(Lost(*victim), 11);
  bomber->ReceiveDamage({DamageType::Default, Whole(5000), {}}, Arena::TEAM2);
  EXPECT_EQ(Lost(*victim), 111);
}

TEST(UnitFactory, FindsAFreePlaceInsideTheWorld) {
  Arena arena;
  arena.Start();
  const FVector2 size = arena.battle.GetWorld()->GetSizeMeters();
  const FVector2 center = At(500, 800);  // blocked by a circle of one metre
  // 50 m up is far outside; the place is moved back to the edge of the world.
  const Unit* outside = arena.AddTarget(Arena::TEAM1, At(450, 5000));
  EXPECT_EQ(outside->GetPosition().y, size.y);
  const Unit* moved = arena.AddTarget(Arena::TEAM1, center);
  const fint distance = FVector2::Distance(moved->GetPosition(), center);
  // It has to leave the circle but should end up close to where it was wanted.
  EXPECT_GE(distance, Whole(1));
  EXPECT_LE(distance, Whole(2));

  const int before = arena.CountEntities();
  try {
    // The ordinary factory has no brain for a mother ship. It has to throw before anything is left
    // in the simulation, which the count afterwards confirms.
    arena.AddUnit("Mothership", Arena::TEAM1, At(300, 1000));
    ADD_FAILURE();
  } catch (const Solvane::NullReferenceException& error) {
    EXPECT_STREQ(error.what(), "Unit 'Mothership' of UnitType 'Mothership' has no Brain defined.");
  }
  EXPECT_EQ(arena.CountEntities(), before);
}

TEST(WorldObject, ShowsWhereToStandBesideIt) {
  Arena arena;
  arena.Start();
  WorldTransformParameters body;
  body.position = At(400, 500);
  body.canMove = body.dynamic = false;
  // Cells are half a metre wide, so the body covers x from 300 to 500 and y from 450 to 550.
  body.shape = WorldShape(At(200, 100));  // 4 by 2 cells
  const auto build = [&](bool solid) {
    body.solid = solid;
    EntityTemplate block;
    // The parameters are copied for each block, so changing body.solid later doesn't touch a block
    // built before.
    block.AddComponent<WorldTransform>(std::make_shared<WorldTransformParameters>(body));
    block.AddComponent<WorldObject>();
    return arena.GetSimulation().AddEntity(block)->GetComponent<WorldObject>();
  };
  const int ground = Mask(CollisionMaskType::Ground);
  const WorldShape visitor(fint::quarter);
  // A body that isn't solid can be entered, so the answer is its own centre.
  EXPECT_EQ(build(false)->GetClosestWalkablePositionToCenter(ground, At(700, 500), visitor), At(400, 500));
  const WorldObject* wall = build(true);
  // The answer is the centre of the free cell next to the wall on the visitor's side. From (700,
  // 510) that is the cell from 500 to 550 in both directions, with its centre at (525, 525).
  EXPECT_EQ(wall->GetClosestWalkablePositionToCenter(ground, At(700, 510), visitor), At(525, 525));
  EXPECT_EQ(wall->GetClosestWalkablePositionToCenter(ground, At(410, 100), visitor), At(425, 425));
}

TEST(WorldObject, FindsTheClosestUnlessAnotherIsPreferred) {
  Arena arena;
  arena.Start();
  const Unit* seeker = arena.AddTarget(Arena::TEAM1, At(300, 500));
  const Unit* above = arena.AddTarget(Arena::TEAM2, At(300, 600));
  const Unit* below = arena.AddTarget(Arena::TEAM2, At(300, 400));
  Unit* wounded = arena.AddTarget(Arena::TEAM2, At(500, 500));
  wounded->ReceiveDamage({DamageType::Default, Whole(500), {}}, Arena::TEAM1);

  std::vector<Unit*> near;
  const auto isOther = [&](const Unit* unit) { return unit != seeker; };
  // A positive result prefers the other one, and zero leaves the choice to the distance.
  const auto prefersWounded = [](const Unit* current, const Unit* other) {
    return Lost(*other) - Lost(*current);
  };
  // Without a filter the seeker finds itself, at distance zero.
  EXPECT_EQ(seeker->FindClosestWorldObjectInRange(fint::two, near), seeker);
  EXPECT_EQ(seeker->FindClosestWorldObjectInRange(fint::half, near, isOther), nullptr);
  EXPECT_EQ(seeker->FindClosestWorldObjectInRange(fint::two, near, isOther), below) << "the first of both";
  // The wounded one is 2 m away, so a range of one leaves it out, and the preference has nothing
  // to choose between.
  EXPECT_EQ(seeker->FindClosestWorldObjectInRange(fint::one, near, isOther, prefersWounded), below);
  EXPECT_EQ(seeker->FindClosestWorldObjectInRange(fint::two, near, isOther, prefersWounded), wounded);
  // The list still holds what the last search gathered. The filter shuts out the seeker alone, so
  // the unit that asks is its own closest.
  EXPECT_EQ(above->FindClosestWorldObject(near, isOther), above) << "whatever stands in the list";
}

TEST(UnitUtils, SpreadsUnitsThatAreDeployedTogether) {
  EXPECT_TRUE(UnitUtils::GetSpawnDeltas(0, fint::one, fint::zero).empty());
  EXPECT_EQ(UnitUtils::GetSpawnDeltas(1, fint::one, fint::zero), std::vector<FVector2>(1));
  // All but the first share a circle.
  const auto deltas = UnitUtils::GetSpawnDeltas(5, fint::one, Whole(90));
  // The four that remain are a quarter turn apart on a circle of 1.1 m; the tolerance allows for
  // rounding in the angles.
  const FVector2 expected[] = {At(0, 0), At(0, -110), At(110, 0), At(0, 110), At(-110, 0)};
  ASSERT_EQ(deltas.size(), std::size(expected));
  for (std::size_t i = 0; i < deltas.size(); i++)
    EXPECT_LT(FVector2::Distance(deltas[i], expected[i]), fint::CreateFromBase100(3)) << i;
}

}  // namespace
}  // namespace GameBattle
