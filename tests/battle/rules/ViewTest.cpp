// A view may do the worst in the middle of any step: end the whole battle, or throw.

#include "battle/rules/effects/WorldEntityEffect.h"
#include "battle/rules/entities/Projectile.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

/// Units of every kind in a narrow fight, with one view for everything that happens.
struct WatchedFight : Arena,
                      WorldEntityListener,
                      WorldAttackingEntityListener,
                      ProjectileListener,
                      WorldTransformListener {
  int calls = 0;
  int fatalCall = 0;  // ends the battle
  bool broken = false;

  // Start runs in the body of the constructor, where virtual calls already reach this class, so
  // the view is attached to the ships too.
  WatchedFight() {
    configuration.cheatsEnabled = configuration.dummyMainShips = false;
    Start();
    int i = 0;
    for (const char* kind : {"Melee", "Flying", "Healer", "Ranged", "Building", "Stationary"}) {
      // The teams face each other a metre apart, in zigzag rows: for i = 1 at (240, 1090) and
      // (240, 1190).
      AddUnit(kind, TEAM1, At(200 + 40 * i, 1050 + i % 2 * 40));
      AddUnit(kind, TEAM2, At(200 + 40 * i, 1150 + i % 2 * 40));
      i++;
    }
    // A copy, so the loop doesn't depend on the manager's own list while the shields call the
    // view.
    const std::vector<Unit*> units = battle.GetEntitiesManager()->GetUnits();
    for (Unit* unit : units) AddShield(*unit), AddShield(*unit);
    // Calls from the setup don't count. Call n is then the n-th one within the steps, in each
    // fight alike.
    calls = 0;
  }

  void AddShield(Unit& unit) {
    GetSimulation()
        .Keep(std::make_shared<WorldEntityEffectShield>(unit, fint::hundred, unit, nullptr, fint::one))
        ->Activate();
  }

  // Attaches the view to everything new, projectiles included, before the call is counted. Each
  // entity is expected to have a WorldTransform; the other two components are optional.
  void EntityAdded(SimulationEntity& entity) override {
    entity.GetComponent<WorldTransform>()->worldTransformListener = this;
    if (auto* unit = entity.GetComponent<Unit>()) unit->listener = this, unit->attackingListener = this;
    if (auto* projectile = entity.GetComponent<Projectile>()) projectile->listener = this;
    Hear();
  }

  void Hear() {
    // Equality ends the battle once; calls that still arrive afterwards are counted but don't end
    // it again. Counting starts at 1, so a fatalCall of 0 never matches.
    if (++calls == fatalCall) battle.End();
    if (broken) throw std::runtime_error("a broken view");
  }
  void EntityDestroyed(SimulationEntity&) override { Hear(); }
  void OnDamaged(WorldEntity*, PlayerTeam) override { Hear(); }
  void OnKilled(WorldEntity*, PlayerTeam) override { Hear(); }
  void OnEffectActivated(Effect&) override { Hear(); }
  void OnEffectDeactivated(Effect&) override { Hear(); }
  void OnSuicide() override { Hear(); }
  void OnAttackStart(WorldEntity*) override { Hear(); }
  void OnAttackTarget(WorldEntity*) override { Hear(); }
  void OnAttackCanceled() override { Hear(); }
  void OnSpawnProjectile(Projectile&) override { Hear(); }
  void OnDamageTarget(WorldEntity&) override { Hear(); }
  void OnHealTarget(WorldEntity&) override { Hear(); }
  void OnProjectileTargetReached() override { Hear(); }
  void OnCollisionHit(WorldTransform&) override { Hear(); }
};

TEST(View, MayEndTheBattleAtAnyMoment) {
  constexpr int STEPS = 300;
  WatchedFight undisturbed;
  undisturbed.Run(STEPS);
  // Makes sure that there's enough to interrupt: more than 200 calls give at least 50 fights
  // below.
  ASSERT_GT(undisturbed.calls, 200);
  // The undisturbed fight tells how many calls there are. Equal fights make equal calls, so each
  // chosen one is reached again; every fourth keeps the test short.
  for (int call = 1; call < undisturbed.calls; call += 4) {
    WatchedFight fight;
    fight.fatalCall = call;
    fight.Run(STEPS);
    ASSERT_GE(fight.calls, call);
    // Ending the battle has to clear everything away, even from within a call made by one of its
    // entities.
    ASSERT_TRUE(fight.GetSimulation().GetEntities().empty()) << call;
  }
}

/// Two computer players, and a view that hears of everything new: units, projectiles, power-ups.
struct WatchedCards : Sample::SampleBattle, IPowerUpCreatedListener {
  int calls = 0;
  int fatalCall = 0;

  WatchedCards() {
    SetComputerPlayers();
    powerUpCreatedListener = this;
    // The listener is set before Start, and the count is cleared after it, so that the setup is
    // left out here as well.
    Start();
    calls = 0;
  }
  void Hear() {
    if (++calls == fatalCall) battle.End();
  }
  void EntityAdded(SimulationEntity&) override { Hear(); }
  void PowerUpCreated(PowerUp&) override { Hear(); }
};

TEST(View, MayEndTheBattleWhenCardsMakeSomethingNew) {
  constexpr int STEPS = 600;
  WatchedCards undisturbed;
  undisturbed.Run(STEPS);
  ASSERT_GT(undisturbed.calls, 50);
  for (int call = 1; call <= undisturbed.calls; call += 3) {
    WatchedCards cards;
    cards.fatalCall = call;
    cards.Run(STEPS);
    ASSERT_TRUE(cards.GetSimulation().GetEntities().empty()) << call;
  }
}

TEST(View, CannotDisturbTheBattleByItsErrors) {
  WatchedFight sound, disturbed;
  // Set after the setup, so the first error falls within the steps.
  disturbed.broken = true;
  sound.Run(300);
  disturbed.Run(300);
  // Each call threw once, and each error was caught and logged by itself instead of stopping the
  // step.
  EXPECT_EQ(disturbed.log.size(), disturbed.calls);
  // The last hashes agree, so the errors left no trace in the state of the battle.
  EXPECT_EQ(disturbed.hashes.back().hash, sound.hashes.back().hash);
}

}  // namespace
}  // namespace GameBattle
