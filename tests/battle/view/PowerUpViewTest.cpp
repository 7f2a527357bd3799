/*
 * Checks what players see and hear of power-ups, from the cast of a card to the last effect. A
 * quiet battle runs in every test, so the effects come from what the test itself does. The tests
 * cast cards through the stage, run frames until a named effect appears and then compare places,
 * sizes and counts with the catalogs or the simulation. Several end by checking that no effect and
 * no looping sound is left, as these would otherwise outlive their power-up.
 */
#include "battle/rules/entities/DamageInfo.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/powerups/PowerUpView.h"
#include "battle/view/powerups/PowerUpViewFallingChasers.h"
#include "foundation/sound/SoundManager.h"
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

class PowerUpViewTest : public BattleViewTest {
protected:
  PowerUpViewTest() { StartQuietBattle(); }

  /// The effects of that name that are playing.
  static std::vector<Transform*> FindEffects(std::string_view name) {
    std::vector<Transform*> found = FxFactory::Instance()->GetFxsRoot()->GetChildren();
    std::erase_if(found, [&](const Transform* fx) { return fx->GetNode().GetName() != name; });
    return found;
  }
  /// Runs frames until an effect plays, for at most four seconds; null if it does not.
  Transform* WaitForEffect(std::string_view name) {
    // Looks before each frame, so an effect that already plays is returned at once, even if it
    // stems from an earlier cast.
    for (int frame = 0; frame < 240 && FindEffects(name).empty(); ++frame) Pass(1 / 60.0);
    return FindEffects(name).empty() ? nullptr : FindEffects(name).front();
  }
  static int CountLoopingSounds() {
    // Sounds that play once end by themselves; only a loop can go on after its power-up is over.
    const auto sources = SoundManager::Instance()->GetNode().GetComponentsBelow<AudioSource>();
    return int(
        std::ranges::count_if(sources, [](const auto& source) { return source->loop && source->Playing(); }));
  }
};

TEST_F(PowerUpViewTest, AnAreaShowsAtItsTargetWithItsRadiusAndLeavesNothingBehind) {
  // The third name is the power-up that owns the radius and the duration. For Hailstorm that is
  // the freeze that follows it, not the card's namesake.
  const struct {
    const char *card, *effect, *powerUp;
  } rows[] = {{"Card_Squall", "Sandstorm", "Squall"},
              {"Card_Tailwind", "ASBooster", "Tailwind"},
              {"Card_ColdSnap", "Freeze", "ColdSnap"},
              {"Card_Hailstorm", "Freeze", "HailstormFreeze"},
              {"Card_Cannonball", "CannonballBlast", "CannonballBlast"}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.card);
    const auto definition = GameCatalog::Catalogs::Instance().GetPowerUps().FindById(row.powerUp);
    stage.Cast(PlayerTeam::Team2, row.card, {3, 7});
    const Transform* fx = WaitForEffect(row.effect);
    ASSERT_NE(fx, nullptr);
    EXPECT_EQ(fx->GetPosition(), (Vector3{3, 0, 7}));
    // The radius is applied to the first child, not to the effect's own node.
    EXPECT_EQ(fx->GetChildren().front()->GetLocalScale().x, definition->GetRadius().ToFloat());

    // One second beyond the duration lets the effect fade. The root must be empty before the next
    // row, or Hailstorm would find the Freeze of ColdSnap.
    Pass(definition->GetLevelDefinition(0)->GetDuration().ToFloat() + 1);
    EXPECT_EQ(FxFactory::Instance()->GetFxsRoot()->GetChildren().size(), 0U);
    EXPECT_EQ(CountLoopingSounds(), 0);
  }
  EXPECT_EQ(GetErrors(), Lines());
}

TEST_F(PowerUpViewTest, SoundsStartWhereTheViewWasBeforeItsUse) {
  const auto view = PowerUpViewFactory::Instance()->GetInstance("Anchor");
  // This place differs from the target on purpose: the sound has to stay at {1, 0, 2} although
  // OnUse moves the view to {3, 0, 3}.
  view->GetTransform().SetPosition({1, 0, 2});
  view->OnUse({.targetPosition = {fint::three, fint::three}});
  const auto sources = SoundManager::Instance()->GetNode().GetComponentsBelow<AudioSource>();
  const auto playing = std::ranges::find_if(sources, [](const auto& source) { return source->Playing(); });
  ASSERT_NE(playing, sources.end());
  EXPECT_EQ((*playing)->GetTransform().GetPosition(), (Vector3{1, 0, 2}));
  EXPECT_EQ(view->GetTransform().GetPosition(), (Vector3{3, 0, 3}));
}

TEST_F(PowerUpViewTest, ABubbleBurstsAloneWhenItsShieldIsUsedUp) {
  stage.Cast(PlayerTeam::Team1, "Card_Bubble", {});
  ASSERT_NE(WaitForEffect("Shield"), nullptr);
  EXPECT_EQ(FindEffects("Shield").size(), 3U);

  // The damage uses up the shield of one unit only, so two of the three effects must go on until
  // they run out.
  for (Unit* ship : stage.FindUnits("Mothership"))
    ship->ReceiveDamage({DamageType::Default, fint::CreateFromInt(900), fint::CreateFromInt(900)},
                        PlayerTeam::None);
  ASSERT_NE(WaitForEffect("ShieldEnd"), nullptr);
  EXPECT_EQ(FindEffects("Shield").size(), 2U);
  Pass(10);
  EXPECT_EQ(FindEffects("Shield").size(), 0U);
}

TEST_F(PowerUpViewTest, TheLaserGunOpensBeforeItsBeamAndClosesAfterIt) {
  stage.Cast(PlayerTeam::Team1, "Card_Sunbeam", {8, 9});
  // Held by a reference and not a plain pointer, because the reference turns empty when the node
  // is destroyed, which is checked at the end.
  const Ref<Transform> gun = WaitForEffect("LaserGun");
  ASSERT_TRUE(gun);
  EXPECT_EQ(FindEffects("Laser").size(), 0U);
  const Vector3 ship = WorldView::ToVector3(stage.FindUnits("Mothership").front()->GetPosition());
  Pass(0.1);
  // The height is dropped, as the gun may float above the ship.
  EXPECT_LT(Vector3::Distance({gun->GetPosition().x, 0, gun->GetPosition().z}, ship), 0.1)
      << "the beam burns from the ship's middle";

  const Ref<Transform> laser = WaitForEffect("Laser");
  ASSERT_TRUE(laser);
  Pass(0.5);
  // The beam is scaled along its forward axis, so the local point one unit forward is its tip.
  EXPECT_LT(Vector3::Distance(laser->Find("Beam")->PointToWorld(Vector3::forward), {8, 0.5F, 9}), 0.1);
  EXPECT_EQ(CountLoopingSounds(), 1);

  // Three seconds after the beam appeared it is gone, while the gun is still there to play its
  // closing animation.
  Pass(2.5);
  EXPECT_FALSE(laser);
  ASSERT_TRUE(gun);
  EXPECT_EQ(gun->GetNode().GetComponentBelow<Animator>()->GetCurrentState(), "Close");
  Pass(1.5);
  EXPECT_FALSE(gun);
}

TEST_F(PowerUpViewTest, ATorpedoStrikesWithABlast) {
  stage.Cast(PlayerTeam::Team1, "Card_Torpedo", {9, 8});
  Pass(2);  // on the long way to the rival's ships
  EXPECT_NE(WaitForEffect("Blast"), nullptr);
}

TEST_F(PowerUpViewTest, EveryHarpoonFallsSmoothlyAndExplodes) {
  stage.Cast(PlayerTeam::Team1, "Card_Harpoons", {3, 8});
  const float radius =
      GameCatalog::Catalogs::Instance().GetPowerUps().FindById("Harpoons")->GetRadius().ToFloat();
  // The last height of each missile, by its address in the simulation, since the search below may
  // return a different missile from one frame to the next.
  std::map<const void*, float> heights;
  std::vector<Ref<Transform>> hits;
  for (int frame = 0; frame < 300; ++frame) {
    Pass(1 / 60.0);
    if (const auto dart = GetScenes().FindComponent<PowerUpViewFallingChasersMissile>()) {
      const auto sight =
          GetScenes().FindComponent<PowerUpViewFallingChasers>()->GetTransform().GetChildren().front();
      EXPECT_EQ(sight->GetLocalScale().x, radius);
      const float height = dart->GetTransform().GetPosition().y;
      // The first sighting stores the current height, so it is compared with itself; later ones
      // get the height of the missile's previous sighting.
      float& last = heights.try_emplace(dart->GetMissile(), height).first->second;
      EXPECT_LE(height, last);
      // A fall of a metre within one frame would show as a jump.
      EXPECT_LT(last - height, 1);
      last = height;
    }
    // A hit plays for many frames, so each is noted only the first time it is seen.
    for (const Ref<Transform> hit : FindEffects("MissileHit"))
      if (std::ranges::count(hits, hit) == 0) hits.push_back(hit);
  }
  EXPECT_EQ(heights.size(), 5U);
  EXPECT_EQ(hits.size(), 5U);
  EXPECT_FALSE(GetScenes().FindComponent<PowerUpViewFallingChasersMissile>());
}

TEST_F(PowerUpViewTest, ABattleThatEndsInTheThickOfItLeavesNoEffectAndNoSound) {
  for (const char* card : {"Card_Squall", "Card_Hailstorm", "Card_Sunbeam", "Card_Bubble", "Card_Harpoons"})
    stage.Cast(PlayerTeam::Team1, card, {3, 8});
  // The first hit is the moment when all is going on at once: other missiles still fall and three
  // loops sound.
  ASSERT_NE(WaitForEffect("MissileHit"), nullptr);
  ASSERT_TRUE(GetScenes().FindComponent<PowerUpViewFallingChasersMissile>());
  EXPECT_EQ(CountLoopingSounds(), 3);

  stage.End();
  // No frame runs between the end and these checks, so the clean-up has to be finished when End
  // returns.
  EXPECT_EQ(FxFactory::Instance()->GetFxsRoot()->GetChildren().size(), 0U);
  EXPECT_FALSE(GetScenes().FindComponent<PowerUpView>());
  EXPECT_FALSE(GetScenes().FindComponent<PowerUpViewFallingChasersMissile>());
  EXPECT_EQ(CountLoopingSounds(), 0);
  EXPECT_EQ(GetErrors(), Lines());
}

}  // namespace
}  // namespace Game
