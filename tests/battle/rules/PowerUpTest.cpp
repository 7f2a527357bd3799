// Each kind of power-up, played as a card in a running battle or used by hand, and what it did. The amounts
// are those of the sample catalog.

#include "battle/rules/entities/TrackObject.h"
#include "battle/rules/powerups/PowerUpFallingChasers.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

using Sample::PowerUpRecord;

// Seven hits make 420: one as the card is played, then one every half second for three seconds. At
// 20 steps a second the 100 steps leave time to spare, so an eighth hit would show.
TEST(PowerUp, DamageHitsOpponentsAtOnceAndThenInItsRhythm) {
  Arena arena;
  arena.Start();
  const Unit* opponent = arena.AddTarget(Arena::TEAM2, At(300, 1000));
  // This one stands 170 from the centre and is hit, while outside stands 180 away and is spared,
  // so the two bracket the reach of the effect.
  const Unit* atTheEdge = arena.AddTarget(Arena::TEAM2, At(300, 1170));
  const Unit* outside = arena.AddTarget(Arena::TEAM2, At(300, 820));
  const Unit* friendly = arena.AddTarget(Arena::TEAM1, At(400, 1000));
  arena.Use(PowerUpType::Damage, At(300, 1000));
  EXPECT_EQ(Lost(*opponent), 60);
  arena.Run(100);
  EXPECT_EQ(Lost(*opponent), 7 * 60);  // the last one is due in the very step in which the effect ends
  EXPECT_EQ(Lost(*atTheEdge), 7 * 60);
  EXPECT_EQ(Lost(*outside), 0);
  EXPECT_EQ(Lost(*friendly), 0);
}

TEST(PowerUp, SpeedModifierFollowsWhoComesAndGoesUnlessItActsOnlyOnce) {
  // With onlyOnce the effect goes to those in range at the start and stays with them. Without it,
  // membership is checked anew as units move.
  for (const bool onlyOnce : {false, true}) {
    Arena arena;
    arena.catalog.GetPowerUp(PowerUpType::SpeedModifier).onlyOnce = onlyOnce;
    arena.Start();
    Unit* leaves = arena.AddTarget(Arena::TEAM1, At(300, 1000));
    Unit* comes = arena.AddTarget(Arena::TEAM1, At(300, 500));
    const Unit* opponent = arena.AddTarget(Arena::TEAM2, At(400, 1000));
    const auto speeds = [&] { return std::pair(leaves->GetMoveSpeed(), comes->GetMoveSpeed()); };
    const fint slow = fint::one;
    const fint fast = slow + fint::half;

    arena.Use(PowerUpType::SpeedModifier, At(300, 1000));
    EXPECT_EQ(speeds(), std::pair(fast, slow));
    EXPECT_EQ(leaves->GetAttackDelay(), fint::half);
    EXPECT_EQ(opponent->GetMoveSpeed(), slow);

    // The two swap roles: the one that has the bonus leaves the area, and the one without it steps
    // into the centre.
    ASSERT_TRUE(leaves->GetTransform().MoveTo(At(700, 500), true));
    ASSERT_TRUE(comes->GetTransform().MoveTo(At(300, 1000), true));
    arena.Run(1);
    // After the swap the unit that left keeps 1.5 only if onlyOnce is set. Otherwise it falls back
    // to 1 and the newcomer rises to 1.5.
    EXPECT_EQ(speeds(), onlyOnce ? std::pair(fast, slow) : std::pair(slow, fast));

    arena.Run(125);
    EXPECT_EQ(speeds(), std::pair(slow, slow));
  }
}

TEST(PowerUp, FreezeStopsUnitsAndTheirAttacksUntilItEnds) {
  Arena arena;
  // This test needs a unit that walks by itself, or a position that stays the same would prove
  // nothing.
  arena.configuration.dummyUnits = false;
  arena.Start();
  const Unit* walker = arena.AddTarget(Arena::TEAM2, At(300, 1000));
  arena.Run(5);
  const FVector2 start = walker->GetPosition();
  // Use also plays a step, in which the unit moves before the freeze takes hold. So the position
  // to compare with has to be read after it, not before.
  arena.Use(PowerUpType::Freeze, start);
  const FVector2 frozen = walker->GetPosition();  // it took its step before the card came
  EXPECT_NE(frozen, start);
  EXPECT_TRUE(walker->IsAttackFrozen());
  arena.Run(60);
  EXPECT_EQ(walker->GetPosition(), frozen);
  arena.Run(3);
  EXPECT_NE(walker->GetPosition(), frozen);
  EXPECT_FALSE(walker->IsAttackFrozen());
}

TEST(PowerUp, LaserBurnsWhatIsNearTheBeamAndShipsAtItsEnd) {
  // With no width the beam misses even the unit close to it, but the ship at its end still burns.
  for (const int width : {30, 0}) {
    Arena arena;
    arena.catalog.GetPowerUp(PowerUpType::Laser).width = fint::CreateFromBase100(width);
    arena.Start();
    MothershipUnit& target = arena.GetMothership(Arena::TEAM2);
    const FVector2 from = arena.GetMothership(Arena::TEAM1).GetPosition();
    // The beam is aimed 120 short of the ship, which is hit all the same and at its own rate, 80 a
    // second instead of 120.
    const FVector2 to = target.GetPosition() + At(-120, 0);
    const FVector2 middle = FVector2::Lerp(from, to, fint::quarter);
    const Unit* near = arena.AddTarget(Arena::TEAM2, middle + At(25, 0));
    const Unit* beside = arena.AddTarget(Arena::TEAM2, middle + At(-40, 0));
    const Unit* friendly =
        arena.AddTarget(Arena::TEAM1, FVector2::Lerp(from, to, fint::half + fint::quarter));

    arena.Use(PowerUpType::Laser, to);
    arena.Run(100);
    const int steps = 52;  // the use, and 2.5 seconds of updates
    // A step is slightly shorter than a twentieth of a second, so 2.5 seconds take 51 updates and
    // not 50. The sum is a little under 2.6 seconds, hence a little under 312 for the unit and 208
    // for the ship. Multiplying before ToInt keeps the fractions of the single steps.
    const fint second = fint::CreateRaw(204) * Whole(steps);
    EXPECT_EQ(Lost(*near), width == 0 ? 0 : (Whole(120) * second).ToInt());
    EXPECT_EQ(Lost(target), (Whole(80) * second).ToInt());
    EXPECT_EQ(Lost(*beside), 0);
    EXPECT_EQ(Lost(*friendly), 0);
  }
}

TEST(PowerUp, BoomerangHitsOnItsWayOutAndOnItsWayBack) {
  // The second one is thrown off the world and turns at its edge.
  for (const FVector2 to : {At(200, 900), At(-300, 900)}) {
    Arena arena;
    arena.Start();
    const int entities = arena.CountEntities();
    const FVector2 from = arena.GetMothership(Arena::TEAM1).GetPosition();
    // Both stand on the line of flight, the friendly one nearer to the thrower, so the boomerang
    // passes it first and again last without hurting it.
    const Unit* opponent = arena.AddTarget(Arena::TEAM2, FVector2::MoveTowards(from, to, fint::three));
    const Unit* friendly = arena.AddTarget(Arena::TEAM1, FVector2::MoveTowards(from, to, fint::two));
    arena.Use(PowerUpType::Boomerang, to);
    arena.Run(40);
    EXPECT_EQ(Lost(*opponent), 120);
    arena.Run(200);
    EXPECT_EQ(Lost(*opponent), 240);
    EXPECT_EQ(Lost(*friendly), 0);
    // Just the two added targets remain on top of the first count, so the boomerang itself is gone
    // after its return.
    EXPECT_EQ(arena.CountEntities(), entities + 2);
  }
}

TEST(PowerUp, ProjectileCarriesTheFirstPowerUpThatExists) {
  Arena arena;
  const PowerUpRecord* damage = &arena.catalog.GetPowerUp(PowerUpType::Damage);
  const PowerUpRecord* freeze = &arena.catalog.GetPowerUp(PowerUpType::Freeze);
  // The null entry is skipped and damage is taken. Freeze comes after it and is not reached, as
  // only the first existing entry is carried.
  arena.catalog.GetPowerUp(PowerUpType::PowerUpProjectile).nestedPowerUps = {nullptr, damage, freeze};
  arena.Start();
  const Unit* opponent = arena.AddTarget(Arena::TEAM2, At(300, 1000));
  arena.Use(PowerUpType::PowerUpProjectile, At(300, 1000));
  arena.Run(30);
  EXPECT_EQ(Lost(*opponent), 0) << "it flies eight metres at four a second";
  // The flight takes two seconds, or 40 steps, of which 31 have passed. These 120 cover the rest
  // and the three seconds in which all seven hits fall.
  arena.Run(120);
  EXPECT_EQ(Lost(*opponent), 7 * 60);
}

// Outer skips the null and itself, then uses damage and inner. Inner skips outer, which is already
// in use around it, and itself, and uses damage once more. That makes two Damage effects, so 120
// at once and 840 in the end. With a delay of half a second nothing is hit in the first step.
TEST(PowerUp, NestedOnesAreUsedTogetherAndNeverInsideThemselves) {
  for (const int delay : {0, 50}) {
    Arena arena;
    PowerUpRecord& outer = arena.catalog.GetPowerUp(PowerUpType::NestedPowerUps);
    PowerUpRecord& inner = arena.catalog.powerUps.emplace_back(outer);
    const PowerUpRecord* damage = &arena.catalog.GetPowerUp(PowerUpType::Damage);
    inner.nestedPowerUps = {&outer, damage, &inner};
    outer.nestedPowerUps = {nullptr, &outer, damage, &inner};
    outer.attackDelay = inner.attackDelay = fint::CreateFromBase100(delay);
    arena.Start();
    const Unit* opponent = arena.AddTarget(Arena::TEAM2, At(300, 1000));
    arena.Use(PowerUpType::NestedPowerUps, At(300, 1000));
    EXPECT_EQ(Lost(*opponent), delay == 0 ? 2 * 60 : 0);
    arena.Run(200);
    EXPECT_EQ(Lost(*opponent), 2 * 7 * 60);
  }
}

TEST(PowerUp, SpawnUnitPutsUnitsOfTheCasterAtTheTarget) {
  Arena arena;
  arena.Start();
  // This is a reference to the manager's own list, so its size follows the battle, and the count
  // before the card has to be copied.
  const auto& units = arena.battle.GetEntitiesManager()->GetPlayerTeamUnits(Arena::TEAM2);
  const std::size_t before = units.size();
  arena.Use(PowerUpType::SpawnUnit, At(300, 1000), Arena::TEAM2);
  ASSERT_EQ(units.size(), before + 3);
  EXPECT_EQ(units.back()->GetDefinition().GetId(), "Melee");
  EXPECT_LT(FVector2::Distance(units.back()->GetPosition(), At(300, 1000)), fint::one);

  EXPECT_TRUE(arena.log.empty());
  // An unknown unit and a mothership are both refused: nothing is spawned, and each try leaves one
  // line in the log. The record is changed while the battle runs, so this relies on unitId being
  // read at each use.
  for (const char* id : {"Nobody", "Mothership"}) {
    arena.catalog.GetPowerUp(PowerUpType::SpawnUnit).unitId = id;
    arena.Use(PowerUpType::SpawnUnit, At(300, 1000), Arena::TEAM2);
  }
  EXPECT_EQ(units.size(), before + 3);
  EXPECT_EQ(arena.log.size(), 2U);
}

// Objects of TEAM1 come before those of TEAM2. With one object for each team, index 0 is therefore
// TEAM1's, which the test of meeting objects builds on.
std::vector<MovableTrackObject*> GetTrackObjects(const Arena& arena) {
  std::vector<MovableTrackObject*> objects;
  for (const PlayerTeam team : {Arena::TEAM1, Arena::TEAM2}) {
    for (WorldEntity* entity : arena.battle.GetEntitiesManager()->GetPlayerTeamEntities(team))
      if (auto* object = EntityAs<MovableTrackObject>(entity)) objects.push_back(object);
  }
  return objects;
}

TEST(PowerUp, TrackObjectFliesToTheTargetsSideAndHitsTheFirstOpponent) {
  for (const FVector2 side : {At(75, 800), At(925, 800)}) {
    Arena arena;
    arena.Start();
    arena.Use(PowerUpType::SpawnMovableTrackObject, side);
    ASSERT_EQ(GetTrackObjects(arena).size(), 1U);
    // The reference is still read after the object has ended, so this needs destroyed entities to
    // stay in memory for a while.
    const MovableTrackObject& object = *GetTrackObjects(arena).front();
    arena.Run(35);
    EXPECT_EQ(object.GetPosition().x < At(500, 0).x, side.x < At(500, 0).x);
    arena.Run(100);
    EXPECT_TRUE(object.Destroyed());
    // Which ship is hit depends on the side, so the losses of the mothership and its companions
    // are added up. A total of 150 then means one hit, wherever it fell.
    const auto lost = [&](PlayerTeam team) {
      int sum = Lost(arena.GetMothership(team));
      for (const WorldEntity* ship : arena.battle.GetEntitiesManager()->GetPlayerTeamCompanionShips(team))
        sum += Lost(*ship);
      return sum;
    };
    EXPECT_EQ(lost(Arena::TEAM2), 150);
    EXPECT_EQ(lost(Arena::TEAM1), 0);
  }
}

struct TrackObjectView final : TrackObjectListener {
  std::vector<const WorldEntity*> met;

  void OnTrackObjectHit(TrackUnit& unit) override { met.push_back(&unit); }
  void OnMovableTrackObjectHit(MovableTrackObject& own) override { met.push_back(&own); }
};

// Two opposing objects are sent along the same side and run into each other. Both vanish there, so
// no mothership is damaged. A view is attached to one of them at a time, since each has to report
// for itself whichever noticed the other.
TEST(PowerUp, TrackObjectsThatMeetEndTogetherAndEachTellsItsView) {
  for (const std::size_t watched : {0, 1}) {  // the one that finds the other, and the one that is found
    Arena arena;
    arena.Start();
    arena.Use(PowerUpType::SpawnMovableTrackObject, At(75, 800), Arena::TEAM1);
    arena.Use(PowerUpType::SpawnMovableTrackObject, At(75, 800), Arena::TEAM2);
    const std::vector<MovableTrackObject*> objects = GetTrackObjects(arena);
    ASSERT_EQ(objects.size(), 2U);
    TrackObjectView view;
    objects[watched]->trackObjectListener = &view;
    arena.Run(100);
    EXPECT_TRUE(GetTrackObjects(arena).empty());
    // The view is told once, and it is handed its own object, not the one that was met.
    EXPECT_EQ(view.met, std::vector<const WorldEntity*>{objects[watched]});
    EXPECT_EQ(Lost(arena.GetMothership(Arena::TEAM1)) + Lost(arena.GetMothership(Arena::TEAM2)), 0);
  }
}

TEST(PowerUp, FallingChasersHuntTheStrongestFirst) {
  Arena arena;
  arena.AddKind("Strong").levels.front().health = Whole(2000);
  arena.Start();
  const Unit* weak = arena.AddTarget(Arena::TEAM2, At(300, 1000));
  Unit* gone = arena.AddTarget(Arena::TEAM2, At(400, 1000));
  const Unit* strong = arena.AddUnit("Strong", Arena::TEAM2, At(350, 1080));
  const Unit* friendly = arena.AddTarget(Arena::TEAM1, At(350, 920));

  PowerUpManager& manager = *arena.GetSimulation().GetManager<PowerUpManager>();
  const auto powerUp =
      arena.Build(manager, arena.catalog.GetPowerUp(PowerUpType::FallingChasers));  // five, 0.4 s apart
  std::vector<const PowerUpFallingChasersMissile*> missiles;
  int landed = 0;
  auto& chasers = static_cast<PowerUpFallingChasers&>(*powerUp);
  // Both callbacks are set before Use, so that no missile can leave or land uncounted.
  chasers.SetOnMissileCreated([&](auto& missile, const PowerUpUseInfo&) { missiles.push_back(&missile); });
  chasers.SetOnMissileHitTarget([&](auto&) { landed++; });
  const PowerUpUseInfo useInfo = arena.UseInfo(Arena::TEAM1, At(350, 1000));
  // The power-up was built by hand, so each step of the battle is followed by one update of it,
  // which keeps the two in time.
  const auto run = [&](int steps) {
    for (int i = 0; i < steps; i++) {
      arena.Run(1);
      powerUp->Update(useInfo);
    }
  };
  powerUp->Use(useInfo);
  run(9);  // one has left, and flies 0.4 s
  ASSERT_EQ(missiles.size(), 1U);
  EXPECT_EQ(missiles.front()->GetTargetEntity(), strong);
  EXPECT_EQ(landed, 0);
  // It dies while a single missile is out, so the later ones have to manage with one target fewer.
  // All five still land.
  gone->Suicide();
  run(100);
  EXPECT_EQ(missiles.size(), 5U);
  EXPECT_EQ(landed, 5);
  EXPECT_EQ(Lost(*strong), 150);
  EXPECT_EQ(Lost(*weak), 150);
  EXPECT_EQ(Lost(*friendly), 0);
  // The missiles are read after they have landed, so they must not be freed on impact. Those
  // without a unit to hunt also aim within three metres of the target position.
  for (const PowerUpFallingChasersMissile* missile : missiles)
    EXPECT_LE(FVector2::Distance(missile->GetTargetPosition(), useInfo.targetPosition), fint::three);
}

TEST(PowerUp, ShieldSwallowsWholeHitsUntilItsHealthOrTimeIsOver) {
  Arena arena;
  arena.Start();
  arena.Use(PowerUpType::Shield, {});
  std::vector<WorldEntity*> ships{&arena.GetMothership(Arena::TEAM1)};
  for (WorldEntity* ship : arena.battle.GetEntitiesManager()->GetPlayerTeamCompanionShips(Arena::TEAM1))
    ships.push_back(ship);
  ASSERT_EQ(ships.size(), 3U);
  // The ships lose the third value, 250, and not the second. The large number would show at once
  // if the wrong one were used.
  const DamageInfo hit{DamageType::Default, Whole(9999), Whole(250)};
  for (WorldEntity* ship : ships) {
    // The first hit leaves the shield 150 of its 400. The second is larger than that but is
    // swallowed whole and uses the shield up, so nothing spills over, and the third arrives in
    // full. Each ship has a shield of its own, as the sequence starts afresh for every one.
    for (const int lost : {0, 0, 250}) {  // 400 against three times 250
      ship->ReceiveDamage(hit, Arena::TEAM2);
      EXPECT_EQ(Lost(*ship), lost);
    }
  }

  WorldEntity& other = arena.GetMothership(Arena::TEAM2);
  arena.Use(PowerUpType::Shield, {}, Arena::TEAM2);
  // Steps are slightly shorter than a twentieth of a second, so 160 of them fall just short of
  // eight seconds and the next one completes them.
  arena.Run(160);
  other.ReceiveDamage(hit, Arena::TEAM1);
  EXPECT_EQ(Lost(other), 0);
  arena.Run(1);  // eight seconds
  other.ReceiveDamage(hit, Arena::TEAM1);
  EXPECT_EQ(Lost(other), 250);
}

TEST(PowerUp, WithoutAMothershipSomeCannotBeUsedAndNoneShoots) {
  // The flags give what CanUse answers when the caster's own mothership is gone and when the
  // opponent's is.
  struct Case {
    PowerUpType type;
    bool withoutOwn, withoutOpponents;
  };
  // NestedPowerUps answers as its content does, so its row equals that of SpawnUnit. The last row
  // has a type that no kind uses: the factory still builds something, which can be used and adds
  // nothing.
  const Case cases[] = {{PowerUpType::Laser, false, true},
                        {PowerUpType::SpawnUnit, true, false},
                        {PowerUpType::SpawnMovableTrackObject, true, false},
                        {PowerUpType::NestedPowerUps, true, false},  // it holds a SpawnUnit
                        {PowerUpType::Boomerang, true, true},
                        {PowerUpType::PowerUpProjectile, true, true},
                        {static_cast<PowerUpType>(99), true, true}};
  for (const PlayerTeam lost : {Arena::TEAM1, Arena::TEAM2}) {
    Arena arena;
    arena.Start();
    arena.GetMothership(lost).Suicide();
    const int entities = arena.CountEntities();
    for (const Case& row : cases) {
      PowerUpRecord definition;
      definition.powerUpType = row.type;
      definition.nestedPowerUps = {&arena.catalog.GetPowerUp(PowerUpType::SpawnUnit)};
      PowerUpFactory factory;
      const auto powerUp = arena.Build(factory, definition);
      const PowerUpUseInfo useInfo = arena.UseInfo(Arena::TEAM1, At(300, 1000));
      const bool usable = lost == Arena::TEAM1 ? row.withoutOwn : row.withoutOpponents;
      EXPECT_EQ(powerUp->CanUse(useInfo), usable) << static_cast<int>(row.type);
      // Those that cannot be used are used anyway and must add nothing. Of the usable ones,
      // Boomerang, PowerUpProjectile and the unknown type are tried only without the caster's
      // mothership, when there is nothing to shoot from. The rest are left out, as SpawnUnit, for
      // example, would rightly add units.
      if (!usable || (lost == Arena::TEAM1 && row.withoutOpponents)) powerUp->Use(useInfo);
      EXPECT_EQ(arena.CountEntities(), entities);
    }
  }
}

}  // namespace
}  // namespace GameBattle
