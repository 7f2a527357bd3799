/*
 * Checks the views of a map: the order of its objects, the snapping of waypoints, the search grid
 * and hit tests of the main track, and how the track lights up for a selected card. Some tests
 * build small scenes by hand, others start a quiet battle on a named map and compare the view's
 * track with the one in the simulation. The last test takes pictures at two screen shapes to see
 * that the background covers everything.
 */
#include <numbers>

#include "battle/hud/hand/BattleDeckUI.h"
#include "battle/rules/BattleContext.h"
#include "battle/rules/players/Card.h"
#include "battle/rules/players/Deck.h"
#include "engine/drawing/MeshRenderer.h"
#include "foundation/simulation/SimulationGantry.h"
#include "tests/battle/view/BattleViewTest.h"

namespace Game {
namespace {

class MapViewTest : public BattleViewTest {
protected:
  static TrackView& GetMainTrackView() {
    return *GetScenes().FindNodeWithTag("Track")->GetComponent<TrackView>();
  }
  static Ref<WorldMapDecorationView> AddDecoration(SceneNode& map, const std::string& name,
                                                   Vector3 position) {
    const auto node = SceneNode::Create(name, &map.GetTransform());
    node->GetTransform().SetPosition(position);
    return node->AddComponent<WorldMapDecorationView>();
  }
};

TEST_F(MapViewTest, ObjectsAreOrderedByRowColumnSizeAndName) {
  const auto map = SceneNode::Create("Map")->AddComponent<WorldMapView>();
  SceneNode& root = map->GetNode();
  // The objects are added out of order. Row z = 1 puts \"far\" last, column 3 puts \"right\"
  // before it, and of the three in column 1 the wide one follows the single cells, which go by
  // name.
  AddDecoration(root, "far", {0, 0, 1});
  AddDecoration(root, "right", {3, 0, 0});
  AddDecoration(root, "a wide one", {1, 0, 0})->cellSize = {2, 1};
  AddDecoration(root, "c", {1, 0, 0});
  // Snaps to column 1 and row 0; without that, 0.2 in z would sort it behind \"right\".
  const auto snapped = AddDecoration(root, "b", {1.2F, 0, 0.2F});
  // An inactive object must not appear in the list at all.
  AddDecoration(root, "hidden", {})->GetNode().SetActive(false);

  Lines names;
  for (WorldMapObject* object : map->GetWorldMapObjects())
    names.push_back(dynamic_cast<WorldMapObjectView&>(*object).GetNode().GetName());
  EXPECT_EQ(names, (Lines{"b", "c", "a wide one", "right", "far"}));
  EXPECT_EQ(snapped->GetWorldPosition(), (FVector2{fint::one, fint::zero}));
  EXPECT_EQ(GetErrors(), Lines());

  // This second \"c\" equals the first in row, column, size and name, so nothing is left to order
  // them by, and that is logged as one error.
  AddDecoration(root, "c", {1, 0, 0});
  map->GetWorldMapObjects();
  EXPECT_EQ(GetErrors().size(), 1U);

  // A decoration that gets no entity removes itself, which empties the reference to it.
  snapped->InitFromEntity(nullptr);
  Pass(0.1);
  EXPECT_FALSE(snapped);
}

TEST_F(MapViewTest, WaypointsSnapToAQuarterOfAMetre) {
  const auto waypoint = SceneNode::Create("Waypoint")->AddComponent<TrackWaypointView>();
  waypoint->GetTransform().SetPosition({1.3F, 0, 0.7F});
  // Cells are quarters of a metre and are rounded down: 1.3 * 4 = 5.2 gives 5, and 0.7 * 4 = 2.8
  // gives 2. Back in metres that is 1.25 and 0.5.
  EXPECT_EQ(waypoint->GetCellPosition(), (IntVector2{5, 2}));
  EXPECT_EQ(waypoint->GetWorldPosition(), (FVector2{fint::CreateFromBase100(125), fint::half}));
}

TEST_F(MapViewTest, ALineThatOnlyTouchesACellOfTheTracksGridDoesNotFindIt) {
  StartQuietBattle();
  const TrackViewSpaceSubdivisions grid(*stage.Running().GetTrackManager()->GetMainShipsTrack());
  TrackViewSpaceSubdivisions::Cells cells;
  ASSERT_EQ(grid.GetSubdivisionsIn({1, 1}, {2, 2}, 0, cells).size(), 1U);
  // The edge of the found cell is read here, before the next query gets the same list to fill.
  const float border = cells[0]->GetBounds().GetXMax();
  EXPECT_EQ(grid.GetSubdivisionsIn({1, 1}, {border, 2}, 0, cells).size(), 1U);
  // Even a margin of one centimetre reaches over the border and brings in the neighbour.
  EXPECT_EQ(grid.GetSubdivisionsIn({1, 1}, {border, 2}, 0.01F, cells).size(), 2U);
}

TEST_F(MapViewTest, LinesFromTheMiddleCrossTheRingInEveryDirection) {
  StartQuietBattle({.map = "MapTidewell"});
  Track& track = *stage.Running().GetTrackManager()->GetMainShipsTrack();
  const Vector2 middle{5, 8};
  Vector2 hit;
  // The offset moves the line that is hit off the middle of the track, to either side by its sign,
  // so the hit must lie that far from the closest track position.
  for (const float offset : {0.0F, 0.5F, -0.5F}) {
    for (int degrees = 0; degrees < 360; ++degrees) {
      const float angle = float(degrees) * std::numbers::pi_v<float> / 180;
      // A length of 12 is enough to cross the ring from the middle in all 360 directions.
      const Vector2 to = middle + Vector2{std::cos(angle), std::sin(angle)} * 12;
      ASSERT_TRUE(GetMainTrackView().GetTrackIntersectionPoint(middle, to, offset, hit))
          << degrees << " " << offset;
      // The simulation counts in fixed-point numbers, so the hit is converted for the query and
      // the answer converted back.
      const FVector2 point{fint::CreateFromFloat_Warning(hit.x), fint::CreateFromFloat_Warning(hit.y)};
      const FVector2 onTrack = track.GetClosestTrackPosition(point).worldPosition;
      EXPECT_NEAR(Vector2::Distance(hit, SimulationExtensions::ToVector2(onTrack)), std::abs(offset), 0.05);
    }
  }
  // This line ends before it reaches the ring. A miss must also clear the point, which still holds
  // the last hit of the loop.
  EXPECT_FALSE(GetMainTrackView().GetTrackIntersectionPoint(middle, {6, 9}, 0, hit));
  EXPECT_EQ(hit, Vector2());
  EXPECT_FALSE(GetMainTrackView().GetTrackIntersectionPoint({30, 30}, {40, 35}, 0, hit));
}

TEST_F(MapViewTest, TheRingLightsUpForCardsThatArePlayedOnIt) {
  StartQuietBattle({.map = "MapRime",
                    .screen = true,
                    .deck = {"Card_Pincer", "Card_Needle", "Card_Torpedo", "Card_Narwhal", "Card_Squall"}});
  BattleDeckUI& hand = *GetScenes().FindComponent<BattleDeckUI>();
  const auto ribbon = GetMainTrackView().GetNode().GetComponentBelow<MeshRenderer>()->GetMaterial();
  int lit = 0;
  for (Card* card : stage.Running().GetDeck()->GetVisibleCards()) {
    hand.SetSelectedCard(card, PlayerTeam::Team1);
    Pass(0.1);
    const bool onTrack = card->GetDefinition().GetCardTarget() == CardTargetType::Track;
    EXPECT_EQ(ribbon->GetColor() != WHITE, onTrack);
    lit += int(onTrack);
    hand.ClearSelectedCard();
    Pass(0.1);
    EXPECT_EQ(ribbon->GetColor(), WHITE);
  }
  // Without a track card in the visible hand the loop would only have shown that the ring stays
  // white.
  EXPECT_GT(lit, 0);
}

TEST_F(MapViewTest, TheAuthoredTracksAreThoseOfTheRules) {
  StartQuietBattle({.map = "MapSaffron"});
  Simulation& simulation = *stage.Running().GetSimulation();
  const BattleContext& context = *simulation.GetManager<BattleContext>();
  for (const auto& view : GetScenes().FindNode("Map")->GetComponentsBelow<TrackView>()) {
    const Track& builtIn = *view->GetEntity()->GetComponent<Track>();
    // The track built from the view's template joins the running simulation as a second entity, so
    // that both are set up by the same code before their points are compared.
    const Track& authored =
        *simulation.AddEntity(view->GetEntityTemplate(*stage.rules, context.GetBattleConstants()))
             ->GetComponent<Track>();
    EXPECT_EQ(authored.GetMainSpline().GetInterpolatedPoints(),
              builtIn.GetMainSpline().GetInterpolatedPoints());
    EXPECT_EQ(authored.GetLaneWidth(), builtIn.GetLaneWidth());
    EXPECT_EQ(authored.GetTrackTransforms().size(), builtIn.GetTrackTransforms().size());
  }
}

class MapPictureTest : public BattlePictureTest, public testing::WithParamInterface<std::pair<int, int>> {
protected:
  MapPictureTest() : BattlePictureTest(GetParam().first, GetParam().second) {}
};

TEST_P(MapPictureTest, SpaceFillsTheScreenFromBothSidesBeforeTheCameraZoomsIn) {
  for (const PlayerTeam user : {PlayerTeam::Team1, PlayerTeam::Team2}) {
    stage.Start({.user = user, .map = "MapTraining"});
    // Pure green marks every pixel that nothing covers; a single one in the picture fails the
    // test.
    Camera::GetMain()->backgroundColor = {0, 1, 0, 1};
    const Picture picture = TakePicture();
    EXPECT_EQ(std::ranges::count(picture.pixels, 0xFF00FF00), 0);
    stage.End();
  }
  EXPECT_EQ(TakePicture().At(0, 0), 0xFF00FF00);  // without a map the colour does show
}

INSTANTIATE_TEST_SUITE_P(Shapes, MapPictureTest, testing::Values(std::pair(270, 630), std::pair(360, 480)));

}  // namespace
}  // namespace Game
