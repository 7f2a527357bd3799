/*
 * Checks how effects are made from their templates, how long they live, what they follow and which
 * team colours they wear. The tests play effects by name through FxFactory, which hangs them under
 * one root, so the children of that root tell what is still playing. Only the colour test needs a
 * running battle, because there the colours depend on which team the user plays.
 */
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUtils.h"
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

class FxTest : public BattleViewTest {
protected:
  static FxFactory& Effects() { return *FxFactory::Instance(); }
  static std::size_t CountPlaying() { return Effects().GetFxsRoot()->GetChildren().size(); }
  static Transform& Below(const Ref<SceneNode>& fx, std::string_view path) {
    return *fx->GetTransform().Find(path);
  }
  static Ref<Transform> MakeMarker(Vector3 position) {
    Transform& marker = SceneNode::Create("Marker")->GetTransform();
    marker.SetPosition(position);
    return &marker;
  }
};

TEST_F(FxTest, OnlyGivenValuesChangeTheTemplate) {
  const Vector3 place{1, 0, 2};
  // Without a radius the template keeps its own 2.4; a given radius of 3 replaces it in x and z
  // and leaves the height at 1.
  EXPECT_EQ(Below(Effects().PlayFx("Freeze", place), "Area").GetLocalScale(), (Vector3{2.4F, 1, 2.4F}));
  EXPECT_EQ(Below(Effects().PlayFxWithRadius("Freeze", place, 3), "Area").GetLocalScale(),
            (Vector3{3, 1, 3}));
  // A given scale need not end up as the local scale: 1 gives 0.8 here, while Sandstorm takes 1
  // and 3 as they are.
  EXPECT_EQ(Below(Effects().PlayFxWithScale("SpawnTroop", place, 1), "Size").GetLocalScale(),
            Vector3::one * 0.8F);
  EXPECT_EQ(Below(Effects().PlayFxWithScale("Sandstorm", place, 1), "Size").GetLocalScale(), Vector3::one)
      << "a squall of one metre";
  EXPECT_EQ(Below(Effects().PlayFxWithScale("Sandstorm", place, 3), "Size").GetLocalScale(),
            Vector3::one * 3);

  // An unknown name yields null, logs one error and adds no node, so the count stays at the five
  // effects played above.
  EXPECT_FALSE(Effects().PlayFx("Rainbow", place));
  EXPECT_EQ(GetErrors(), Lines{"Error: Fx not found: Rainbow"});
  EXPECT_EQ(CountPlaying(), 5U);
  Effects().DestroyAllFxs();
  Pass(0.1);
  EXPECT_EQ(CountPlaying(), 0U);
}

TEST_F(FxTest, EveryEffectThatNobodyKeepsEndsItself) {
  // These effects stay out of the loop below, since they do not end by themselves.
  const Lines kept{"ASBooster", "Freeze", "Sandstorm", "Shield", "Laser", "LaserGun", "StormGeneratorFX"};
  for (const auto& file : std::filesystem::directory_iterator("resources/Fx")) {
    const std::string name = file.path().stem();
    if (file.is_regular_file() && std::ranges::count(kept, name) == 0) Effects().PlayFx(name, Vector3::zero);
  }
  // Shows that plenty of effects did start; otherwise the empty root after 1.4 seconds would prove
  // nothing.
  Pass(0.1);
  EXPECT_GT(CountPlaying(), 10U);
  Pass(1.3);
  for (const Transform* fx : Effects().GetFxsRoot()->GetChildren()) ADD_FAILURE() << fx->GetNode().GetName();
  EXPECT_EQ(GetErrors(), Lines());
}

TEST_F(FxTest, AFollowerStaysWhereItsTransformWasLast) {
  const Ref<Transform> marker = MakeMarker({1, 0, 1});
  const auto fx = Effects().PlayFx("Shield", marker);
  EXPECT_EQ(fx->GetTransform().GetPosition(), (Vector3{1, 0, 1}));
  marker->SetPosition({4, 1, 2});
  // The follower needs this frame to reach the new place before the marker is destroyed.
  Pass(0.1);
  Destroy(&marker->GetNode());
  Pass(0.1);
  EXPECT_EQ(fx->GetTransform().GetPosition(), (Vector3{4, 1, 2}));
}

TEST_F(FxTest, TheLocalPlayerIsBlueOnEitherSide) {
  StartQuietBattle({.user = PlayerTeam::Team2});
  const auto materialsOf = [](const Ref<SceneNode>& gun) {
    Lines names;
    for (const auto& material : gun->GetComponentBelow<Renderer>(true)->GetSharedMaterials())
      names.push_back(material->ToString());
    return names;
  };
  const Lines blue = materialsOf(Effects().PlayFx("LaserGun", Vector3::zero));
  EXPECT_EQ(materialsOf(Effects().PlayFx("LaserGun", Vector3::zero, PlayerTeam::Team2)), blue);

  const auto gun = Effects().PlayFx("LaserGun", Vector3::zero, PlayerTeam::Team1);
  const Lines red = materialsOf(gun);
  // Only the first material depends on the team; the second is the same for both.
  EXPECT_TRUE(red[0].ends_with("Rival"));
  EXPECT_EQ(red[1], blue[1]);
  // The gun is switched off first, so the recolouring has to reach inactive nodes too.
  gun->SetActive(false);
  FxUtils::SetTeamables(*gun, true);
  EXPECT_EQ(materialsOf(gun), blue);
}

TEST_F(FxTest, ABeamGrowsFromItsSourceAndCollapsesOntoItsTarget) {
  const auto laser = Effects().PlayFx("Laser", Vector3::zero)->GetComponentBelow<FxLaser>();
  const Transform& beam = laser->GetTransform();
  laser->SetSourceTarget(MakeMarker({1, 0, 0}), {9, 0, 0}, 1);
  Pass(0.5);
  // The beam has 8 metres to cover, from x = 1 to x = 9, and one second to do it, so after half a
  // second it is about 4 long.
  EXPECT_NEAR(beam.GetLocalScale().z, 4, 0.3);
  Pass(1);
  EXPECT_LT(Vector3::Distance(beam.PointToWorld(Vector3::forward), {9, 0, 0}), 0.01);

  laser->EndShooting();
  Pass(0.5);
  // Now the near end travels: halfway from 1 to 9 is 5, while the tip stays on the target.
  EXPECT_NEAR(beam.GetPosition().x, 5, 0.3);
  EXPECT_LT(Vector3::Distance(beam.PointToWorld(Vector3::forward), {9, 0, 0}), 0.01);
}

}  // namespace
}  // namespace Game
