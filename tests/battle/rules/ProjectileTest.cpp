// What units shoot: it follows its target, and acts where that is or was last.

#include "battle/rules/entities/Projectile.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

struct Shots : Arena {
  // The constructor adds another kind and then still writes through this reference, so it has to
  // stay valid while kinds are added.
  Sample::UnitRecord& gun = AddKind("Gun");

  Shots() {
    AddKind("Plane").layer = UnitLayerType::Air;
    gun.attackType = AttackType::Ranged;  // 10 damage, five metres a second
    // Only ground units are splashed, so the second plane is spared although it is 0.8 from the
    // impact and the radius is 1.
    gun.attackLayerTargets = {UnitLayerType::Ground};
    gun.levels.front().attackSplashDamageRadius = fint::one;
  }
};

TEST(Projectile, FollowsItsTargetAndSplashesOpponentsOfTheRightLayer) {
  enum class End { None, Moves, Leaves };
  for (const End end : {End::None, End::Moves, End::Leaves}) {
    Shots arena;
    arena.Start();
    // The bystanders wait where the projectile should end: at the new place if the target moves,
    // otherwise at the first one.
    const FVector2 there = end == End::Moves ? At(700, 1000) : At(300, 1000);
    Unit* gun = arena.AddUnit("Gun", Arena::TEAM1, At(300, 500));
    Unit* target = arena.AddUnit("Plane", Arena::TEAM2, At(300, 1000));  // hit itself whatever its layer
    const Unit* neighbour = arena.AddTarget(Arena::TEAM2, there + At(80, 0));
    const Unit* plane = arena.AddUnit("Plane", Arena::TEAM2, there + At(0, 80));
    const Unit* friendly = arena.AddTarget(Arena::TEAM1, there + At(0, -80));
    const int entities = arena.CountEntities();
    gun->AttackTarget(target);
    ASSERT_EQ(arena.CountEntities(), entities + 1);
    // Ten steps carry it 2.5 of the 5 metres, so it is halfway when the target moves or dies. From
    // there the new place is about 4.7 metres off, and 30 more steps allow 7.5.
    arena.Run(10);
    EXPECT_EQ(Lost(*target) + Lost(*neighbour), 0);
    if (end == End::Moves) target->GetTransform().MoveTo(there, true);
    if (end == End::Leaves) target->Suicide();
    arena.Run(30);
    // A target that is gone loses nothing, but the projectile still flies to its last position and
    // splashes the neighbour.
    EXPECT_EQ(Lost(*target), end == End::Leaves ? 0 : 10);
    EXPECT_EQ(Lost(*neighbour), 10);
    EXPECT_EQ(Lost(*plane) + Lost(*friendly), 0);
    // The projectile has vanished in every case, and in the last one the target is missing too.
    EXPECT_EQ(arena.CountEntities(), end == End::Leaves ? entities - 1 : entities);
  }
}

TEST(Projectile, HealsItsTargetAndItsTeamAround) {
  Shots arena;
  arena.gun.attackDamageType = DamageType::Heal;
  arena.Start();
  Unit* healer = arena.AddUnit("Gun", Arena::TEAM1, At(300, 500));
  Unit* units[] = {arena.AddTarget(Arena::TEAM1, At(300, 1000)), arena.AddTarget(Arena::TEAM1, At(380, 1000)),
                   arena.AddTarget(Arena::TEAM2, At(300, 1080))};
  // All are wounded first, so that healing can show: 25 lost less 10 healed leaves 15. The
  // opponent is within the splash as well but keeps its 25.
  for (Unit* unit : units) unit->ReceiveDamage({DamageType::Default, Whole(25), Whole(25)}, PlayerTeam::None);
  healer->AttackTarget(units[0]);
  arena.Run(30);
  EXPECT_EQ(Lost(*units[0]), 15);
  EXPECT_EQ(Lost(*units[1]), 15);
  EXPECT_EQ(Lost(*units[2]), 25);
}

struct ProjectileView final : ProjectileListener {
  int reached = 0;
  void OnProjectileTargetReached() override { reached++; }
};
struct GunView final : WorldAttackingEntityListener {
  ProjectileView projectileView;

  void OnAttackStart(WorldEntity*) override {}
  void OnAttackTarget(WorldEntity*) override {}
  void OnAttackCanceled() override {}
  // The projectile does not exist before the shot, so this is the moment to attach its view,
  // before it can arrive.
  void OnSpawnProjectile(Projectile& projectile) override { projectile.listener = &projectileView; }
  void OnDamageTarget(WorldEntity&) override {}
  void OnHealTarget(WorldEntity&) override {}
};

TEST(Projectile, CarriesThePowerUpOfItsUnitAndTellsItsView) {
  Shots arena;
  arena.gun.attackPowerUp = &arena.catalog.GetPowerUp(PowerUpType::Damage);  // 60 every half second
  arena.gun.levels.front().projectileSpeed = Whole(50);                      // there in one step
  arena.Start();
  Unit* gun = arena.AddUnit("Gun", Arena::TEAM1, At(300, 500));
  Unit* target = arena.AddTarget(Arena::TEAM2, At(300, 650));
  GunView view;
  // The view must be in place before AttackTarget, which launches the projectile at once.
  gun->attackingListener = &view;
  gun->AttackTarget(target);
  arena.Run(1);
  EXPECT_EQ(view.projectileView.reached, 1);
  // At 50 metres a second a step covers about 2.5 metres, more than the 1.5 to the target. The 10
  // are the shot's own damage and the 60 the first hit of the power-up it carries. The next is due
  // half a second later.
  EXPECT_EQ(Lost(*target), 10 + 60);
}

}  // namespace
}  // namespace GameBattle
