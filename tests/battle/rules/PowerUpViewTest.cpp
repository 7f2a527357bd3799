// The views of power-ups: what they are told, and that they may end the battle in the middle of it.

#include "battle/rules/entities/Projectile.h"
#include "battle/rules/entities/TrackObject.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

using Sample::PowerUpRecord;

/// Hears everything about the power-ups of a battle in which all kinds are used together.
struct WatchedPowerUps : Arena,
                         IPowerUpCreatedListener,
                         PowerUpListener,
                         WorldEntityListener,
                         ProjectileListener,
                         TrackObjectListener {
  int calls = 0;
  int updates = 0;
  // Counting starts at 1, so 0 lets the battle run undisturbed.
  int fatalCall = 0;  // ends the battle
  std::vector<PowerUpType> created;

  WatchedPowerUps() {
    PowerUpRecord& all = catalog.GetPowerUp(PowerUpType::NestedPowerUps);
    all.nestedPowerUps.clear();
    // The list also holds the record itself, which is skipped when it is used.
    for (const PowerUpRecord& powerUp : catalog.powerUps) all.nestedPowerUps.push_back(&powerUp);
    catalog.GetPowerUp(PowerUpType::FallingChasers).radius =
        fint::one;  // two targets, and three random spots
    powerUpCreatedListener = this;
    Start();
    // These two are 0.5 from the target at x = 350 and inside the chasers' radius of 1. The flying
    // ones below are 1.3 away and outside it.
    for (const int x : {300, 400}) AddTarget(TEAM2, At(x, 1075));
    for (const int x : {220, 480}) AddUnit("Flying", TEAM2, At(x, 1075));  // it explodes
    AddTarget(TEAM1, At(220, 1000));
    // Forgets whatever the setup created, so that tests see only what they use themselves.
    created.clear();
  }

  // Nearly every callback ends here, so a call number names one exact moment, and End runs inside
  // that callback while the battle is still busy.
  void Hear() {
    if (++calls == fatalCall) battle.End();
  }
  // The checks are independent because one entity can carry several of these components, and each
  // has its own listener.
  void EntityAdded(SimulationEntity& entity) override {
    if (auto* worldEntity = entity.GetComponent<WorldEntity>()) worldEntity->listener = this;
    if (auto* projectile = entity.GetComponent<Projectile>()) projectile->listener = this;
    if (auto* trackObject = entity.GetComponent<TrackObject>()) trackObject->trackObjectListener = this;
  }
  void PowerUpCreated(PowerUp& powerUp) override {
    powerUp.listener = this;
    created.push_back(powerUp.GetPowerUpType());
  }
  void OnCasting(const PowerUpUseInfo&, fint) override { Hear(); }
  void OnUse(const PowerUpUseInfo&) override { Hear(); }
  void OnUpdate(const PowerUpUseInfo&) override {
    // Only updates 17, 34 and so on count as calls. Each call costs a whole battle in the last
    // test, so counting all updates would multiply its time.
    if (++updates % 17 == 0) Hear();  // there are a thousand
  }
  void OnTimedOut(const PowerUpUseInfo&) override { Hear(); }
  void OnRemove() override { Hear(); }
  void OnDamaged(WorldEntity*, PlayerTeam) override { Hear(); }
  void OnKilled(WorldEntity*, PlayerTeam) override { Hear(); }
  void OnEffectActivated(Effect&) override { Hear(); }
  void OnEffectDeactivated(Effect&) override { Hear(); }
  void OnSuicide() override { Hear(); }
  void OnProjectileTargetReached() override { Hear(); }
  void OnTrackObjectHit(TrackUnit&) override { Hear(); }
  void OnMovableTrackObjectHit(MovableTrackObject&) override { Hear(); }
};

TEST(PowerUpView, HearsOfEachPowerUpOnce) {
  WatchedPowerUps arena;
  arena.Use(PowerUpType::NestedPowerUps, At(350, 1075));
  // The nested ones are not there yet after the first step. They follow within the next ten, in
  // the order of the catalog.
  EXPECT_EQ(arena.created, std::vector{PowerUpType::NestedPowerUps});
  arena.Run(10);
  std::vector<PowerUpType> expected{PowerUpType::NestedPowerUps};
  for (const PowerUpRecord& powerUp : arena.catalog.powerUps)
    if (powerUp.powerUpType != PowerUpType::NestedPowerUps) expected.push_back(powerUp.powerUpType);
  EXPECT_EQ(arena.created, expected);
}

// A power-up from a separate factory is not announced to the battle's listener, but a listener set
// on it directly still hears its removal.
TEST(PowerUpView, HearsOfPowerUpsThatTheBattleDoesNotKeep) {
  WatchedPowerUps arena;
  PowerUpFactory factory;
  const auto powerUp = arena.Build(factory, arena.catalog.GetPowerUp(PowerUpType::Damage));
  EXPECT_TRUE(arena.created.empty());
  powerUp->listener = &arena;
  arena.calls = 0;
  powerUp->Remove();
  EXPECT_EQ(arena.calls, 1);
}

TEST(PowerUpView, MayEndTheBattleAtAnyMoment) {
  const auto play = [](WatchedPowerUps& arena) {
    arena.Use(PowerUpType::NestedPowerUps, At(350, 1075));
    arena.Run(200);
  };
  WatchedPowerUps undisturbed;
  play(undisturbed);
  ASSERT_GT(undisturbed.calls, 100);
  // The first run gives the number of calls, and each later one repeats the same battle and ends
  // it one call further on. This needs battles to be deterministic, or a call number would mean
  // different moments.
  for (int call = 1; call < undisturbed.calls; call++) {
    SCOPED_TRACE(call);
    WatchedPowerUps arena;
    arena.fatalCall = call;
    play(arena);
    // More calls than the fatal one are allowed, since ending the battle can itself cause some,
    // such as removals.
    ASSERT_GE(arena.calls, call);
    ASSERT_TRUE(arena.GetSimulation().GetEntities().empty());
    ASSERT_EQ(arena.log, std::vector<std::string>());
  }
}

}  // namespace
}  // namespace GameBattle
