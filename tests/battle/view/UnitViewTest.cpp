/*
 * Checks the views of units, projectiles and their shadows against the simulation and the
 * catalogs. Most tests start a quiet battle, deploy a card, wait until its units exist and then
 * follow the view frame by frame, comparing its place, animation, materials, effects and sounds
 * with the unit. Others take views straight from the factories, without a battle, to check
 * templates, previews or a single moving part. Views are held by references that turn empty once
 * the view is destroyed, which several tests rely on.
 */
#include "battle/view/BattleExtensions.h"
#include "battle/view/PreLoadUtils.h"
#include "battle/view/Rotators.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/objects/TrackObjectView.h"
#include "battle/view/powerups/PowerUpView.h"
#include "battle/view/units/MainShipViews.h"
#include "battle/view/units/ShipViews.h"
#include "battle/view/units/UnitViewCannon.h"
#include "battle/view/units/UnitViewFactory.h"
#include "engine/device/Device.h"
#include "engine/drawing/MeshRenderer.h"
#include "tests/battle/view/BattleViewTest.h"
#include "tests/foundation/sound/FindSounds.h"

namespace Game {
namespace {

class UnitViewTest : public BattleViewTest {
protected:
  static Ref<UnitView> ViewOf(const Unit* unit) {
    return BattleStage::View().GetWorldEntityView<UnitView>(unit).ValueOrDefault();
  }
  static std::vector<Ref<Material>> MaterialsOf(const UnitView& view) {
    return view.model->GetComponentBelow<MeshRenderer>(true)->GetMaterials();
  }
  /// The places at which an effect plays.
  static std::vector<Vector3> FindEffects(std::string_view name) {
    std::vector<Vector3> places;
    for (const Transform* effect : FxFactory::Instance()->GetFxsRoot()->GetChildren())
      if (effect->GetNode().GetName() == name) places.push_back(effect->GetPosition());
    return places;
  }
  /// Whether an effect or a sound plays only once, and near a point.
  static bool OnlyNear(const std::vector<Vector3>& places, Vector3 point) {
    // A second effect fails the check even if it plays at the right place, so this also catches
    // effects that are started twice.
    return places.size() == 1 && Vector3::Distance(places.front(), point) < 0.5F;
  }
  /// Casts a card and waits for the frame in which its units enter the simulation.
  std::vector<Unit*> Deploy(PlayerTeam team, const std::string& name, Vector2 position) {
    stage.Cast(team, "Card_" + name, position);
    // Waits for two seconds at most. If no unit came the list is empty, and the callers' at(0)
    // throws instead of reading past the end.
    for (int frame = 0; frame < 120 && stage.FindUnits(name).empty(); ++frame) Pass(1 / 60.0);
    return stage.FindUnits(name);
  }
};

TEST_F(UnitViewTest, EveryViewEntryHasItsTemplateAndItsTriggers) {
  const auto expectAnimated = [](const Ref<WorldObjectView>& view, const Lines& parameters) {
    for (const std::string& parameter : parameters)
      EXPECT_TRUE(view->animable->HasParameter(parameter)) << view->ToString() << " lacks " << parameter;
    const Animator& animator = *view->animable->GetAnimator();
    // An animation names its nodes by path, so a renamed or missing node would otherwise only show
    // as a part that does not move.
    for (const auto& target : animator.GetController()->targets) {
      const Transform* node = animator.GetTransform().Find(target.node);
      // Leaves only this lambda, so the test goes on with the next entry.
      ASSERT_TRUE(node) << view->ToString() << " lacks " << target.node;
      // An animated rotation and a RotateOverTime on the same node would overwrite each other in
      // every frame.
      EXPECT_FALSE(target.value == AnimatedValue::Rotation && node->GetNode().GetComponent<RotateOverTime>())
          << "Two turn " << target.node << " of " << view->ToString();
    }
  };
  const auto& views = GameCatalog::ViewCatalogs::Instance();
  for (const auto& entry : views.GetUnits().GetEntries()) {
    const Ref<UnitView> view = UnitViewFactory::Instance()->GetInstance(entry->GetBlueprint());
    ASSERT_TRUE(view) << entry->GetId();
    expectAnimated(view, {"spawn", "attack", "cancelAttack", "walking", "attackSpeedMultiplier"});
    // These triggers are asked only of the view type that uses them; for other views the cast is
    // null.
    if (view.As<ZeduMothershipView>()) expectAnimated(view, {"attackLeft", "attackRight", "aimingAtTarget"});
    const auto unit = GameCatalog::Catalogs::Instance().GetUnits().FindById(entry->GetId());
    // Has to hold both ways: a ranged unit needs a projectile, and a unit that is not ranged must
    // not have one.
    EXPECT_EQ(bool(view->projectileBlueprint), unit->GetAttackType() == AttackType::Ranged) << entry->GetId();
    EXPECT_TRUE(view->projectilesTarget && view->shadow && view->deathFx) << entry->GetId();
  }
  for (const auto& entry : views.GetProjectiles().GetEntries()) {
    const auto view = ProjectileViewFactory::Instance()->GetInstance(entry->GetBlueprint());
    ASSERT_TRUE(view) << entry->GetId();
    if (view.As<EnergyBoomerangView>()) expectAnimated(view, {"startTurningAround", "endTurningAround"});
  }
  for (const auto& powerUp : GameCatalog::Catalogs::Instance().GetPowerUps().GetEntries()) {
    const std::string name = BattleExtensions::GetBlueprint(*powerUp), &object = powerUp->GetTrackObjectId();
    // An empty name means that the power-up has no view or puts no object on the track; a name
    // that is given must lead to a template.
    EXPECT_TRUE(name.empty() || PowerUpViewFactory::Instance()->GetInstance(name)) << name;
    EXPECT_TRUE(object.empty() || TrackObjectViewFactory::Instance()->GetInstance(object)) << object;
  }
  const auto zoom = BattleCamera::Instance()->GetNode().GetComponentBelow<Animable>();
  EXPECT_TRUE(zoom->HasParameter("reset") && zoom->HasParameter("zoomIn"));
  EXPECT_EQ(GetErrors(), Lines());
}

TEST_F(UnitViewTest, ShipsAppearInTurnAndGlideBehindTheirUnits) {
  StartQuietBattle();
  const std::vector<Unit*> fish = Deploy(PlayerTeam::Team1, "Shoal", {3, 4});
  ASSERT_EQ(fish.size(), 5U);
  const auto countShown = [&] {
    return std::ranges::count_if(fish, [](const Unit* unit) { return ViewOf(unit)->model->Active(); });
  };
  // The five views exist at once but show their models one after another: two after 0.12 seconds,
  // all after 0.42.
  Pass(0.12);
  EXPECT_EQ(countShown(), 2);
  Pass(0.3);
  EXPECT_EQ(countShown(), 5);

  Pass(1.5);
  const Transform& place = ViewOf(fish[0])->GetTransform();
  // The way a unit goes in one step of the simulation. The view is drawn more often than that and
  // has to spread the step over several frames.
  const float step = fish[0]->GetMoveSpeed().ToFloat() / BattleClock::StepsPerSecond;
  const Vector3 start = place.GetPosition();
  for (int frame = 0; frame < 60; ++frame) {
    const Vector3 before = place.GetPosition();
    Pass(1 / 60.0);
    // A view that simply copied the unit's place would move by a full step in one frame and by
    // nothing in the next.
    EXPECT_LT(Vector3::Distance(place.GetPosition(), before), step * 0.8F) << "a jump in frame " << frame;
    // Gliding makes the view lag, but never by two steps.
    EXPECT_LT(Vector3::Distance(place.GetPosition(), WorldView::ToVector3(fish[0]->GetPosition())), step * 2);
  }
  const Vector3 way = place.GetPosition() - start;
  EXPECT_GT(way.GetMagnitude(), 0.5F);
  // A dot product of 0.98 allows the model about 11 degrees off its way.
  EXPECT_GT(Vector3::Dot(ViewOf(fish[0])->model->GetTransform().GetForward(), way.GetNormalized()), 0.98F);
  EXPECT_EQ(ViewOf(fish[0])->animable->GetAnimator()->GetCurrentState(), "Move");
}

TEST_F(UnitViewTest, AShipOfTheRingAlsoArrives) {
  StartQuietBattle();
  const Ref<UnitView> whale = ViewOf(Deploy(PlayerTeam::Team1, "Narwhal", {0.8F, 8}).at(0));
  Pass(0.1);
  const Animator& animator = *whale->animable->GetAnimator();
  EXPECT_EQ(animator.GetCurrentState(), "Spawn");
  EXPECT_EQ(FindSounds("Arrival").size(), 1U);
  Pass(0.6);
  EXPECT_EQ(animator.GetCurrentState(), "Idle");
  Vector3 whirl = whale->GetProjectileSource();
  // Only the place on the ground counts here, not the height of the source.
  whirl.y = 0;
  EXPECT_LT(Vector3::Distance(whirl, whale->GetTransform().GetPosition()), 0.1) << "it hits all around it";
}

TEST_F(UnitViewTest, AHitFlashesAndADeadShipsViewStaysHiddenForAWhile) {
  StartQuietBattle({.user = PlayerTeam::Team2});
  Unit& barge = *Deploy(PlayerTeam::Team2, "Barge", {5, 13}).at(0);
  Pass(1.2);
  const Ref<UnitView> view = ViewOf(&barge);
  // The user plays the second team here, so its own ship must not wear the rival's colour.
  EXPECT_EQ(MaterialsOf(*view).front()->ToString().find("Rival"), std::string::npos);
  EXPECT_LT(MaterialsOf(*view).back()->GetVector("_ShadowOffset").x, 0) << "mirrored for the second team";

  // Damage reported from the ship's own team must not flash; the same call with the other team
  // tints it blue.
  view->OnDamaged(nullptr, PlayerTeam::Team2);
  EXPECT_EQ(MaterialsOf(*view).front()->GetColor(), WHITE);
  view->OnDamaged(nullptr, PlayerTeam::Team1);
  EXPECT_GT(MaterialsOf(*view).front()->GetColor().b, MaterialsOf(*view).front()->GetColor().r);
  // The flash is over within 0.15 seconds, and white means that the texture shows unchanged.
  Pass(0.15);
  EXPECT_EQ(MaterialsOf(*view).front()->GetColor(), WHITE);
  EXPECT_TRUE(MaterialsOf(*view).front()->GetMainTexture()) << "which keeps the team's colour";

  EXPECT_TRUE(FindEffects("Blast").empty());
  // Damage equal to the whole health kills the ship at once.
  barge.ReceiveDamage({DamageType::Default, barge.GetHealth(), {}}, PlayerTeam::Team1);
  Pass(0.1);
  EXPECT_PRED2(OnlyNear, FindEffects("Blast"), view->GetTransform().GetPosition());
  EXPECT_PRED2(OnlyNear, FindSounds("ExplosionSmall"), view->GetTransform().GetPosition());
  // Now 2.3 seconds after the death the view still exists, though hidden; at 2.7 it is gone.
  Pass(2.2);
  ASSERT_TRUE(view);
  EXPECT_FALSE(view->model->Active());
  Pass(0.4);
  EXPECT_FALSE(view);
  // The unit outlives its view, so both pointers must be cleared or the unit would call into a
  // destroyed view.
  EXPECT_EQ(barge.listener, nullptr);
  EXPECT_EQ(barge.attackingListener, nullptr);
}

TEST_F(UnitViewTest, GunsFollowTheirTargets) {
  StartQuietBattle();
  const Unit* tower = Deploy(PlayerTeam::Team1, "Lighthouse", {3.5F, 4.5F}).at(0);
  stage.Cast(PlayerTeam::Team2, "Card_Stowaways", {5.5F, 5.5F});
  const Ref<UnitView> view = ViewOf(tower);
  const auto findShot = [] { return BattleStage::View().GetNode().GetComponentBelow<ProjectileView>(); };
  // The shot depends on when the tower finds and reaches a target, so the test polls for up to 400
  // frames instead of waiting a fixed time.
  for (int frame = 0; frame < 400 && !findShot(); ++frame) Pass(1 / 60.0);
  const Ref<ProjectileView> shot = findShot();
  ASSERT_TRUE(shot);
  EXPECT_PRED2(OnlyNear, FindEffects("MuzzleBig"), view->GetProjectileSource());
  EXPECT_PRED2(OnlyNear, FindSounds("AttackCannon"), view->GetTransform().GetPosition());
  EXPECT_EQ(view->animable->GetAnimator()->GetCurrentState(), "Attack");
  Pass(0.1);
  EXPECT_GT(Vector3::Distance(shot->GetTransform().GetPosition(), view->GetProjectileSource()), 0.5F);
  // Read while the shot still flies, because the shot is gone when its hit is compared with this
  // point.
  const Vector3 aim = WorldView::ToVector3(shot->GetProjectile()->GetTargetPosition());
  Pass(0.2);
  EXPECT_FALSE(shot);
  EXPECT_PRED2(OnlyNear, FindEffects("HitBig"), aim);
  EXPECT_PRED2(OnlyNear, FindSounds("ShotHit"), aim);

  Pass(0.1);
  // Asked anew after the hit, since the tower may have turned to another target by now.
  const WorldEntity* target = tower->GetBrain().GetTargetEntity();
  ASSERT_NE(target, nullptr);
  const Vector3 direction =
      WorldView::ToVector3(target->GetPosition() - tower->GetPosition()).GetNormalized();
  // Allows about 18 degrees between the barrel and the line to the target, as the gun turns
  // gradually.
  EXPECT_GT(Vector3::Dot(view->projectileSource->GetForward(), direction), 0.95F);
}

TEST_F(UnitViewTest, EveryNewAimRestartsTheTurnOfAGun) {
  const Ref<Transform> gun(&SceneNode::Create("Gun")->GetTransform());
  UnitViewCannon cannon(gun, gun);
  // Repeats the same aim in every frame, as a unit does while it tracks a target, and returns the
  // angle that is still missing.
  const auto turnTo = [&](float degrees, int frames) {
    const Quaternion aim = Quaternion::AngleAxis(degrees, Vector3::up);
    for (; frames > 0; --frames) {
      Pass(1 / 60.0);
      cannon.AimAt(aim);
      cannon.Update();
    }
    return Quaternion::Angle(gun->GetLocalRotation(), aim);
  };
  // After 28 frames, a little under half a second, the turn by 90 degrees is almost done.
  EXPECT_LT(turnTo(90, 28), 0.1F);
  // The new aim is one degree further. If the old turn's time ran on, the gun would be there at
  // once; restarted, it has covered less than a tenth of the degree after one frame.
  EXPECT_GT(turnTo(91, 1), 0.9F);
  // Arriving exactly also shows that repeating an unchanged aim does not restart the turn.
  EXPECT_EQ(turnTo(91, 30), 0);
}

TEST_F(UnitViewTest, AWeaponWarmsUpAtItsMuzzleIfItHasOne) {
  StartQuietBattle();
  const Ref<UnitView> needle = UnitViewFactory::Instance()->GetInstance("Needle");
  // Borrows the node and parts of a finished view, so that FrigateView can be tested with a known
  // muzzle and effect.
  const auto frigate = needle->GetNode().AddComponent<FrigateView>();
  frigate->animable = needle->animable;
  // The member is set by its name through the type information instead of directly.
  TypeOf<FrigateView>().FindMember("shootWarmUpFx")->Set(frigate, needle->shootFx);
  // There is no muzzle yet, which must be tolerated. This call may not play the effect either, as
  // the last check accepts only one.
  EXPECT_NO_THROW(frigate->OnAttackStart(nullptr));
  frigate->projectileSource = needle->projectileSource;
  frigate->OnAttackStart(nullptr);
  EXPECT_PRED2(OnlyNear, FindEffects(needle->shootFx->GetName()), needle->projectileSource->GetPosition());
}

TEST_F(UnitViewTest, DecorationsTurnEvenlyAboutEveryAxis) {
  // Each of these speeds has a length of 90, also the last: 900 + 3600 + 3600 = 8100, the square
  // of 90. Half a second therefore always turns the node by 45 degrees.
  for (const Vector3 speed : {Vector3{90, 0, 0}, {0, 90, 0}, {0, 0, -90}, {30, 60, 60}}) {
    const Ref<SceneNode> node = SceneNode::Create("Decoration");
    node->AddComponent<RotateOverTime>()->speed = speed;
    // Ten steps make 450 degrees, more than a full turn, so angles that wrap around or flip would
    // show up.
    for (int step = 0; step < 10; ++step) {
      const Quaternion before = node->GetTransform().GetLocalRotation();
      Pass(0.5);
      EXPECT_NEAR(Quaternion::Angle(before, node->GetTransform().GetLocalRotation()), 45, 0.1F)
          << speed.ToString() << ", step " << step;
    }
  }
}

TEST_F(UnitViewTest, ADeviceWithoutRealShadowsShowsFlatOnes) {
  StartQuietBattle();
  const Ref<UnitView> real = ViewOf(Deploy(PlayerTeam::Team1, "Barge", {4, 4}).at(0));
  Pass(0.5);
  // Changed between the two deployments, so that the first view was made with real shadows and the
  // second without.
  GetDevice().facts.realShadows = false;
  const Ref<UnitView> flat = ViewOf(Deploy(PlayerTeam::Team1, "Urchin", {5, 5}).at(0));
  Pass(1);
  EXPECT_FALSE(real->shadow->Active());
  EXPECT_TRUE(flat->shadow->Active());
  // A centimetre above the ground keeps the flat shadow from lying in the same plane.
  EXPECT_NEAR(flat->shadow->GetTransform().GetPosition().y, 0.01F, 1e-4F);
  // The real shadow is one more material on the model. The comparison assumes that the two ships
  // have equally many materials otherwise.
  EXPECT_EQ(MaterialsOf(*flat).size() + 1, MaterialsOf(*real).size());
  // Hiding a view has to hide its flat shadow as well.
  flat->SetVisible(false);
  EXPECT_FALSE(flat->shadow->Active());
}

TEST_F(UnitViewTest, GhostsStartIdleAndInSilence) {
  for (const auto& entry : GameCatalog::ViewCatalogs::Instance().GetUnits().GetEntries()) {
    const Ref<UnitView> ghost = UnitViewFactory::Instance()->GetInstance(entry->GetBlueprint());
    ghost->InitPreview(PlayerTeam::Team1);
    Pass(0.1);
    EXPECT_EQ(ghost->animable->GetAnimator()->GetCurrentState(), "Idle") << entry->GetId();
  }
  // Compares the whole log and not just the errors, so anything logged by a preview fails.
  EXPECT_EQ(logged, Lines());
}

TEST_F(UnitViewTest, AGhostIsTranslucentThroughout) {
  StartQuietBattle();
  const Ref<UnitView> ghost = UnitViewFactory::Instance()->GetInstance("Pincer");
  ghost->InitPreview(PlayerTeam::Team1);
  ghost->SetPreviewColor({1, 0, 0, 1});
  Pass(0.1);
  for (const auto& renderer : ghost->GetNode().GetComponentsBelow<MeshRenderer>()) {
    for (const Ref<Material>& material : renderer->GetMaterials()) {
      // Without blending the lower alpha would have no effect on the screen.
      EXPECT_NE(material->GetShader().blend, Shader::Blend::None);
      // The preview takes the colour but not its alpha: 1 is given and 0.4 comes out, on every
      // material of every part.
      EXPECT_EQ(material->GetColor(), (Color{1, 0, 0, 0.4F}));
    }
  }
}

TEST_F(UnitViewTest, PreloadingUploadsTexturesAndLeavesNoNode) {
  // Preloading may create nodes for a moment, but the number of roots must be the same afterwards.
  const std::size_t roots = GetScenes().GetPersistent().GetRoots().size();
  // Counting starts right before the loop, so the uploads measured are those of the preloading.
  GetDrawing().GetDevice().StartCounting();
  for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries())
    PreLoadUtils::PreLoadCard(*card);
  EXPECT_GT(GetDrawing().GetDevice().GetCounts().uploadedBytes, 0U);
  EXPECT_EQ(GetScenes().GetPersistent().GetRoots().size(), roots);
  EXPECT_EQ(GetErrors(), Lines());
}

TEST_F(UnitViewTest, AShotInATeamsColourKeepsItsShadow) {
  StartQuietBattle();
  stage.Cast(PlayerTeam::Team2, "Card_Cannonball", {5, 8});
  const auto findShot = [] { return BattleStage::View().GetNode().GetComponentBelow<ProjectileView>(); };
  for (int frame = 0; frame < 120 && !findShot(); ++frame) Pass(1 / 60.0);
  const auto materials = findShot()->model->GetComponentBelow<MeshRenderer>()->GetSharedMaterials();
  // The team's colour may replace the first material only; the last one has to remain the shadow,
  // or the shot would lose it.
  EXPECT_EQ(materials.front(), GetResources().Load<Material>("Materials/Rival"));
  EXPECT_EQ(materials.back(), UnitViewFactory::Instance()->GetShadowMaterial(false));
}

}  // namespace
}  // namespace Game
