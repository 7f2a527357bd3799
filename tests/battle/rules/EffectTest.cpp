// Effects that the power-ups of a battle do not show: their life, who ends them, and the kinds that no rule
// creates so far.

#include "battle/rules/effects/PlayerEffect.h"
#include "battle/rules/effects/WorldEntityEffect.h"
#include "tests/battle/rules/Arena.h"

namespace GameBattle {
namespace {

// Defines small effects of its own and follows them from Activate to their end. An effect is built
// with a caster, a duration and a target; the arena's steps wear the duration down, and a death, a
// cleansing or the time running out takes its influence off the target again. The units stand
// still in most tests, so that a changed speed or lost health can only come from the effect under
// test.
struct Slow final : WorldEntityEffect {
  Slow(EffectCaster& caster, fint duration, WorldEntity& entity)
      : WorldEntityEffect(caster, duration, entity, nullptr) {
    // Minus 50 percent halves the speed of one to a half. Being a reduction is also what makes the
    // effect count as negative, whatever the teams.
    targetEntityAttributeModifiers.Add(
        AttributeModifiers{{AttributeType::MoveSpeed, Whole(-50), AttributeModifierType::Percent}});
  }
};

TEST(Effect, LastsItsTimeAndActsOnce) {
  struct Case {
    fint duration;
    int steps;  // of 204/4096 s
  };
  // Even a duration of zero lasts one step. One second takes 21, because 20 * 204 = 4080 raw units
  // fall just short of 4096.
  for (const Case& row : {Case{fint::zero, 1}, Case{fint::step, 1}, Case{fint::one, 21}}) {
    Arena arena;
    arena.Start();
    Unit* caster = arena.AddTarget(Arena::TEAM1, At(300, 500));
    Unit* target = arena.AddTarget(Arena::TEAM2, At(300, 1000));
    Slow slow(*caster, row.duration, *target);
    slow.Activate();
    EXPECT_EQ(target->GetMoveSpeed(), fint::half);
    arena.Run(row.steps - 1);
    EXPECT_TRUE(slow.Active());
    arena.Run(1);
    EXPECT_FALSE(slow.Active());
    EXPECT_EQ(target->GetMoveSpeed(), fint::one);
    // An effect is good for one use: activating it again after its end does nothing.
    slow.Activate();
    EXPECT_FALSE(slow.Active());
  }
}

TEST(Effect, EndsWithItsTargetItsCasterOrByACleansing) {
  Arena arena;
  arena.Start();
  const DamageInfo deadly{DamageType::Default, Whole(5000), Whole(5000)};
  // Four ways to end an effect early: the caster dies, the target dies by damage, the target
  // removes itself, or its negative effects are cleansed.
  const std::function<void(Unit&, Unit&)> ends[] = {
      [&](Unit& caster, Unit&) { caster.ReceiveDamage(deadly, Arena::TEAM2); },
      [&](Unit&, Unit& target) { target.ReceiveDamage(deadly, Arena::TEAM2); },
      [](Unit&, Unit& target) { target.Suicide(); },
      [](Unit&, Unit& target) { target.RemoveNegativeEffects(); }};
  for (const auto& end : ends) {
    Unit* caster = arena.AddTarget(Arena::TEAM1, At(300, 500));
    Unit* target = arena.AddTarget(Arena::TEAM1, At(300, 1000));  // of one team: the slowness is what harms
    // The 100 seconds cannot run out here, as no step is run, so the end must come straight from
    // the call.
    Slow slow(*caster, Whole(100), *target);
    slow.Activate();
    EXPECT_TRUE(slow.IsNegative());
    end(*caster, *target);
    EXPECT_FALSE(slow.Active());
    EXPECT_EQ(slow.GetTarget(), nullptr);
    // The modifier has to be gone even from a target that has just died, not only from one that
    // lives on.
    EXPECT_EQ(target->GetMoveSpeed(), fint::one);
  }
}

TEST(Effect, AreaSparesItsTeamEvenWhenAHitKillsItsCaster) {
  Arena arena;
  Sample::PowerUpRecord blast;  // reaches the caster only
  blast.powerUpType = PowerUpType::Damage;
  blast.radius = fint::half;
  blast.levels.front().damage = Whole(1000);
  // Copied before the bomb's record is attached and then changed on its own, so the area keeps the
  // damage type but gets its own reach, rhythm and damage.
  Sample::PowerUpRecord area = blast;
  area.radius = fint::two;
  area.attackDelay = fint::half;
  area.levels.front().duration = fint::three;
  area.levels.front().damage = Whole(600);  // its second hit sets off the bomb
  arena.AddKind("Bomb").deathPowerUp = &blast;
  arena.Start();
  const Unit* bomb = arena.AddUnit("Bomb", Arena::TEAM2, At(300, 1000));
  Unit* caster = arena.AddTarget(Arena::TEAM1, At(300, 940));
  const Unit* friendly = arena.AddTarget(Arena::TEAM1, At(400, 1000));
  // The first hit takes 600 from the bomb and the second destroys it. Its blast kills the caster
  // in the middle of that hit, so the area must still know its team without the caster to ask.
  arena.Build(*arena.GetSimulation().GetManager<PowerUpManager>(), area)
      ->Use({&arena.GetSimulation(), caster, At(350, 1000)});
  arena.Run(30);
  EXPECT_TRUE(bomb->Destroyed());
  EXPECT_TRUE(caster->Destroyed());
  // The friendly unit stands half a metre from the area's centre, well within its two metres, so
  // only the team spares it.
  EXPECT_EQ(Lost(*friendly), 0);
}

struct Storm final : UnitEffectDamageOpponentsInRadius {
  // The unit is caster and target at once, so the storm moves with it and ends with it.
  explicit Storm(Unit& unit) : UnitEffectDamageOpponentsInRadius(unit, Whole(100), unit, nullptr) {
    radius = fint::two;
    targetLayer = UnitLayerType::Air;
  }
};

TEST(Effect, StormHitsOneLayerInTheRhythmOfItsUnit) {
  Arena arena;
  Sample::UnitRecord& plane = arena.AddKind("Plane");
  plane.layer = UnitLayerType::Air;
  for (Sample::UnitRecord* kind : {&plane, &arena.catalog.GetUnit("Target")}) {
    // Without targets and without speed the units neither shoot nor move, so lost health can only
    // come from the storm.
    kind->attackTargets.clear();
    kind->levels.front().moveSpeed = fint::zero;
  }
  arena.Start();
  Unit* carrier = arena.AddTarget(Arena::TEAM1, At(300, 1000));
  // All three units stand exactly one metre from the carrier and differ only in team and layer,
  // which leaves those two as the reason for being hit or spared.
  const Unit* opponent = arena.AddUnit("Plane", Arena::TEAM2, At(300, 1100));
  const Unit* friendly = arena.AddUnit("Plane", Arena::TEAM1, At(300, 900));
  const Unit* onTheGround = arena.AddTarget(Arena::TEAM2, At(400, 1000));
  Storm storm(*carrier);
  storm.Activate();
  arena.Run(50);
  EXPECT_EQ(Lost(*opponent), 0) << "the units are frozen";
  arena.configuration.dummyUnits = false;
  // 61 steps are the first to pass three seconds, as 60 * 204 = 12240 raw units stay below 12288.
  // That gives 30 at 10 a second.
  arena.Run(61);
  EXPECT_EQ(Lost(*opponent), 30) << "10 a second";
  EXPECT_EQ(Lost(*friendly) + Lost(*onTheGround), 0);
}

struct Curse final : PlayerEffect {
  using PlayerEffect::PlayerEffect;
  std::vector<std::string> calls;

  void OnPlayerEffectActivated() override { calls.push_back("activated"); }
  void OnPlayerEffectUpdated(fint) override { calls.push_back("updated"); }
  void OnPlayerEffectDeactivated() override {
    // The target player must still be set while the effect is being deactivated; reading his team
    // here checks it.
    calls.push_back(targetPlayer->GetPlayerTeam() == Arena::TEAM2 ? "deactivated" : "lost");
  }
};

TEST(Effect, OnAPlayerIsUpdatedWithHim) {
  Arena arena;
  arena.Start();
  PlayersManager& players = *arena.GetSimulation().GetManager<PlayersManager>();
  // A tenth of a second is a little over 408 raw units, so two updates of 204 do not use it up and
  // the third does. That makes three updates before the deactivation.
  Curse curse(*players.GetPlayer(Arena::TEAM1), fint::CreateFromBase100(10), *players.GetPlayer(Arena::TEAM2),
              nullptr);
  curse.Activate();
  EXPECT_TRUE(curse.IsNegative());
  arena.Run(5);
  EXPECT_EQ(curse.calls,
            (std::vector<std::string>{"activated", "updated", "updated", "updated", "deactivated"}));
}

}  // namespace
}  // namespace GameBattle
