/*
 * Tries the small shared widgets, the picture factories and the random point helpers in scenes
 * built by hand. Several tests create a node switched off, add the component, fill in its fields
 * and then switch the node on, because the component takes up its settings at that moment. After
 * that the tests let frames pass or call the pointer handlers directly. Errors that are expected
 * are taken out of the log before the fixture checks that it is empty.
 */
#include "tests/ui/common/CommonUITest.h"
#include "ui/common/pictures/ChestUIIcon.h"
#include "ui/common/pictures/PlanetHolderUI.h"
#include "ui/common/pictures/SpriteFactory.h"
#include "ui/common/widgets/ButtonHitarea.h"
#include "ui/common/widgets/ContainerTabUI.h"
#include "ui/common/widgets/HideableUIElement.h"
#include "ui/common/widgets/RandomUtils.h"
#include "ui/common/widgets/Shaker.h"

namespace Game {

using CommonWidgets = CommonUITest;

TEST_F(CommonWidgets, AnAnimableRestoresItsValuesButNoTrigger) {
  AnimatorController controller(
      "Ship",
      R"({"parameters": {"moving": {"kind": "Bool"}, "fire": {"kind": "Trigger"}}, "states": {"Idle": {}}})");
  const auto node = SceneNode::Create("Ship");
  const auto body = SceneNode::Create("Body", &node->GetTransform());
  const auto animator = body->AddComponent<Animator>();
  animator->SetController(&controller);
  const auto animable = node->AddComponent<Animable>();
  animable->SetAnimatorBool("moving", true);
  // A parameter that the controller lacks is passed over without an error, as the log check at the
  // end confirms.
  animable->SetAnimatorBool("unknown", true);
  animable->SetAnimatorTrigger("fire");
  // Switches off the animator's own node first and then the node above it, since the values must
  // come back in both cases. A trigger must not, or the ship would fire again whenever it is
  // shown.
  for (const auto& switched : {body, node}) {
    switched->SetActive(false);
    switched->SetActive(true);
    EXPECT_EQ(animator->GetParameters().Find("moving")->value, 1);
    EXPECT_EQ(animator->GetParameters().Find("fire")->value, 0);
  }
  // The animator points to the controller, which is a local variable, so the node has to go before
  // the function ends.
  DestroyNow(node);

  SceneNode::Create("Rock")->AddComponent<Animable>()->PlayRandomStart("Idle");
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: No Animator found for Animable in Rock"});
}

TEST_F(CommonWidgets, AHideableElementSlidesBetweenItsTwoPlaces) {
  const auto node = SceneNode::Create("Bar");
  node->SetActive(false);
  const auto element = node->AddComponent<HideableUIElement>();
  RectTransform& rect = element->GetRectTransform();
  rect.SetOffset({10, 20});
  element->hiddenPositionOffset = {0, -100};
  element->startHidden = true;
  node->SetActive(true);
  // The hidden place is the authored one plus the offset, 20 - 100 = -80. It is taken at once on
  // activation, without a slide.
  EXPECT_EQ(rect.GetOffset(), (Vector2{10, -80}));
  EXPECT_FALSE(element->Hiding());

  element->Show(true);
  // A tenth of a second falls within the slide, and the further 0.3 seconds bring it to its end.
  Pass(0.1);
  EXPECT_TRUE(element->Showing());
  Pass(0.3);
  EXPECT_FALSE(element->Showing());
  EXPECT_EQ(rect.GetOffset(), (Vector2{10, 20}));
}

TEST_F(CommonWidgets, AShakeStaysWithinItsForceAndEndsAtTheCenter) {
  const auto node = SceneNode::Create("Camera");
  Transform& place = node->GetTransform();
  place.SetLocalPosition({5, 0, 0});
  node->AddComponent<Shaker>()->Shake({0, 1, 0}, 0.5F);
  // These frames end before the half second of shaking does, since the offset must not be zero in
  // any of them. The sideways place stays at 5 because the force has no x part.
  for (int frame = 0; frame < 28; ++frame) {
    Step();
    EXPECT_EQ(place.GetLocalPosition().x, 5);
    EXPECT_NE(place.GetLocalPosition().y, 0);
    EXPECT_LE(std::abs(place.GetLocalPosition().y), 1);
  }
  Pass(0.1);
  EXPECT_EQ(place.GetLocalPosition(), (Vector3{5, 0, 0}));
}

TEST_F(CommonWidgets, RandomPointsLieInTheirShape) {
  const Vector3 center{1, 2, 3};
  // The last normal is neither along an axis nor of length one, so a helper that assumes either
  // would fail.
  for (const Vector3 normal : {Vector3::forward, Vector3::up, Vector3{1, 2, -2}})
    for (const Vector3 point : RandomUtils::RandomsInCircle(20, center, normal, 2, 2)) {
      EXPECT_NEAR(Vector3::Distance(point, center), 2, 1e-4);
      EXPECT_NEAR(Vector3::Dot(point - center, normal), 0, 1e-4);
    }
  // The turn by 90 degrees about x lays the rectangle flat. Its width of 2 gives x = 1 ± 1, its
  // height of 4 gives z = 3 ± 2, and y stays at 2.
  for (const Vector3 point : RandomUtils::RandomsInRect(20, Quaternion::Euler({90, 0, 0}), center, {2, 4})) {
    EXPECT_NEAR(point.x, 1, 1);
    EXPECT_NEAR(point.y, 2, 1e-4);
    EXPECT_NEAR(point.z, 3, 2);
  }
  // A zero normal defines no plane, so the center comes back together with an error.
  EXPECT_EQ(RandomUtils::RandomInCircle(center, Vector3::zero, 2), center);
  EXPECT_EQ(std::exchange(logged, {}), Lines{"Error: GetOrtho: input Vector is zero."});
}

TEST_F(CommonWidgets, AHitAreaClicksATabWhichComesToTheFront) {
  const auto row = SceneNode::Create("Row");
  row->SetActive(false);
  const auto tabNode = SceneNode::Create("Tab", &row->GetTransform());
  const auto area = SceneNode::Create("Area", &row->GetTransform());
  area->AddComponent<ButtonHitarea>()->target = tabNode->AddComponent<Button>();
  const auto tab = tabNode->AddComponent<ContainerTabUI>();
  tab->container = SceneNode::Create("Content");
  // The tab does not select itself on a click. Its owner decides that in this callback.
  tab->onClicked = [](ContainerTabUI& clicked) { clicked.SetSelected(true); };
  row->SetActive(true);
  EXPECT_FALSE(tab->container->Active());

  PointerEvent click;
  // The click goes to the area, which passes it on to its target, the tab's button.
  area->GetComponent<PointerClickHandler>()->OnPointerClick(click);
  EXPECT_EQ(area->GetName(), "ButtonHitarea(Tab)");
  EXPECT_TRUE(tab->container->Active());
  // The tab was the first child and is now the last, and later children are drawn in front.
  EXPECT_EQ(tabNode->GetTransform().GetSiblingIndex(), 1);

  // A press that the system takes away must not stay on the button.
  PointerEvent event;
  area->GetComponent<PointerDownHandler>()->OnPointerDown(event);
  event.cancelled = true;
  area->GetComponent<PointerUpHandler>()->OnPointerUp(event);
  // Coming back over the button would tint it again if the cancelled press were still remembered.
  tabNode->GetComponent<PointerEnterHandler>()->OnPointerEnter(event);
  Pass(0.1);
  EXPECT_EQ(RectTransform::Of(*tabNode).parts.look.tint, WHITE);
}

class SignFactory final : public SpriteFactory<SignFactory> {
public:
  static void Describe(Class<SignFactory>& c) { c.Name("SignFactory").Extends<SpriteFactory>(); }
};

TEST_F(CommonWidgets, ASpriteIsFoundByTheLastPartOfAPath) {
  const auto node = SceneNode::Create("Signs");
  node->SetActive(false);
  const auto factory = node->AddComponent<SignFactory>();
  // The empty entry comes first, so the search has to step over it to reach the heart.
  factory->sprites = {nullptr, GetResources().Load<Sprite>("UI/Icons/Heart")};
  node->SetActive(true);
  EXPECT_EQ(factory->GetSprite("Any/Folder/Heart"), factory->sprites[1]);
  EXPECT_FALSE(factory->GetSprite("Clock"));
}

TEST_F(CommonWidgets, EveryChestHasAnIconThatKeepsItsStateWhileHidden) {
  const auto slot = SceneNode::Create("Slot");
  EXPECT_FALSE(ChestUIIconFactory::Instance()->GetInstance("Unknown"));
  for (const auto& chest : GameCatalog::Catalogs::Instance().GetChests().GetEntries()) {
    const auto icon = ChestUIIconFactory::Instance()->GetInstance(chest->GetView()->GetIcon());
    ASSERT_TRUE(icon) << chest->GetId();
    icon->Init(slot->GetTransform(), chest);
    icon->SetIdle();
    icon->SetDisabled();
    // Switching the slot off and on would put the animator back to its start, so the icon has to
    // restore its last state.
    slot->SetActive(false);
    slot->SetActive(true);
    EXPECT_EQ(icon->animable->GetAnimator()->GetCurrentState(), "Disabled");
    icon->SetIdle();
    EXPECT_EQ(icon->animable->GetAnimator()->GetCurrentState(), "Opened");
  }
}

TEST_F(CommonWidgets, AHolderShowsOnePlanetForEachMap) {
  const auto holder = SceneNode::Create("Holder")->AddComponent<PlanetHolderUI>();
  // This is a reference to the live list of children, so it follows the planets as they come and
  // go.
  const auto& planets = holder->GetTransform().GetChildren();
  for (const auto& map : GameCatalog::ViewCatalogs::Instance().GetMaps().GetEntries()) {
    holder->ShowPlanet(map);
    const Ref<Transform> shown = planets.back();
    // Showing the same map again must keep the planet that is there. A frame then passes so that
    // the planet of the map before is gone when the children are counted.
    holder->ShowPlanet(map);
    Step();
    EXPECT_TRUE(shown);
    ASSERT_EQ(planets.size(), 1U) << map->GetId();
  }
  // A map view without any content removes the last planet and puts none in its place.
  holder->ShowPlanet(std::make_shared<GameCatalog::MapViewDefinition>());
  Step();
  EXPECT_TRUE(planets.empty());
}

}  // namespace Game
