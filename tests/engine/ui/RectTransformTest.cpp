/*
 * Checks how a rectangle's place and size follow from its parent, anchors, pivot, offset and own
 * size. Most results are read right after a change, without running a frame, so the values have to
 * be up to date whenever they are asked for. The later tests cover changes of the parent, copies,
 * the replacement of a plain transform, and canvases, whose size and scale are set by the display.
 */
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/resources/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

// New rectangles are 100 by 100 with anchors and pivot in the middle, which several expectations
// rely on.
class RectTransformTest : public testing::Test {
protected:
  RectTransformTest() { AddShippedResources(host); }

  static RectTransform& Add(const std::string& name, Transform* parent = nullptr) {
    return *SceneNode::Create(name, parent)->AddComponent<RectTransform>();
  }
  // The shape is relative to the rectangle's pivot and the position to that of its parent, so a
  // change of pivot can alter either one.
  static void ExpectPlace(const RectTransform& rect, Vector2 position, Rect shape) {
    EXPECT_EQ(rect.GetLocalPosition(), (Vector3{position.x, position.y, 0})) << rect.GetNode().GetName();
    EXPECT_EQ(rect.GetRect(), shape) << rect.GetNode().GetName();
  }

  Host host;
  // Declared after host because its initializer uses it. It also runs before the constructor's
  // body, so the drawing is there when the resources are added.
  Drawing& drawing = AddDrawing(host, std::make_unique<NullGraphicsDevice>(1080, 2160));
};

TEST_F(RectTransformTest, FollowsEveryChangeAtOnce) {
  RectTransform& parent = Add("parent");
  parent.SetOwnSize({200, 100});
  RectTransform& edge = Add("edge", &parent);  // along the top, 10 away from both sides
  edge.SetAnchorMin({0, 1});
  edge.SetAnchorMax({1, 1});
  // Own size is added to the distance between the anchors: 200 - 20 = 180 wide. Vertically the
  // anchors coincide, so 30 is the whole height.
  edge.SetOwnSize({-20, 30});
  RectTransform& inner = Add("inner", &edge);  // in the lower right corner
  inner.SetAnchorMin({1, 0});
  inner.SetAnchorMax({1, 0});
  inner.SetOwnSize({10, 10});
  ExpectPlace(edge, {0, 50}, {-90, -15, 180, 30});
  ExpectPlace(inner, {90, -15}, {-5, -5, 10, 10});

  // Both levels below have to follow: the edge becomes 400 - 20 = 380 wide, and the inner one
  // moves to its new right end at 190.
  parent.SetOwnSize({400, 200});
  ExpectPlace(edge, {0, 100}, {-190, -15, 380, 30});
  ExpectPlace(inner, {190, -15}, {-5, -5, 10, 10});

  // The parent's rectangle now runs from 0 to 400 and from 0 to 200 around its pivot, so the same
  // spot in the middle of its upper edge becomes (200, 200).
  parent.SetPivot({0, 0});
  ExpectPlace(edge, {200, 200}, {-190, -15, 380, 30});
  edge.SetPivot({0.5F, 1});
  EXPECT_EQ(edge.GetOffset(), Vector2{}) << "kept, so that the rectangle moved down";
  ExpectPlace(edge, {200, 200}, {-190, -30, 380, 30});
  ExpectPlace(inner, {190, -30}, {-5, -5, 10, 10});

  // Setting a position is turned back into an offset from the anchors: (210, 180) - (200, 200).
  edge.SetLocalPosition({210, 180, 0});
  EXPECT_EQ(edge.GetOffset(), (Vector2{10, -20}));
  // Sets the resulting width, so the own size has to make up for the anchors: 100 - 400 = -300.
  edge.SetSize(Axis::Horizontal, 100);
  EXPECT_EQ(edge.GetOwnSize(), (Vector2{-300, 30}));
}

TEST_F(RectTransformTest, KeepsItsAnchorsUnderAnotherParent) {
  RectTransform& small = Add("small");
  RectTransform& large = Add("large");
  large.SetOwnSize({300, 300});
  RectTransform& child = Add("child", &small);
  child.SetAnchorMin({0, 0});
  child.SetAnchorMax({1, 1});
  child.SetOwnSize({});
  // With false the offset is kept, so the child fills its new parent. The call without it further
  // down keeps the position in the world instead, while the size follows the anchors either way.
  child.SetParent(&large, false);
  ExpectPlace(child, {0, 0}, {-150, -150, 300, 300});
  child.SetPosition({30, 0, 0});
  child.SetParent(&small);
  EXPECT_EQ(child.GetPosition(), (Vector3{30, 0, 0}));
  ExpectPlace(child, {30, 0}, {-50, -50, 100, 100});

  // The copy has to keep the offset of 30 as well as the anchors.
  const auto copy = Instantiate(Ref<SceneNode>(&small.GetNode()));
  ExpectPlace(RectTransform::Of(copy->GetTransform().GetChildren()[0]->GetNode()), {30, 0},
              {-50, -50, 100, 100});
}

TEST_F(RectTransformTest, TakesThePlaceOfAPlainOne) {
  const auto node = SceneNode::Create("node");
  Transform& child = SceneNode::Create("child", &node->GetTransform())->GetTransform();
  // Read before the exchange on purpose: the child has known a position under the old transform
  // and must still follow the new one.
  EXPECT_EQ(child.GetPosition(), Vector3::zero);
  RectTransform& rect = RectTransform::Of(*node);
  rect.SetLocalPosition({5, 0, 0});
  EXPECT_EQ(child.GetPosition(), (Vector3{5, 0, 0}));
  EXPECT_EQ(node->AddComponent<Transform>().Get(), &rect) << "a plain one adds nothing";

  // Components that need a rectangle bring it along at once, so that what refers to it stays good.
  const auto apart = SceneNode::CreateApart("apart");
  apart->AddComponent<CanvasGroup>();
  EXPECT_NE(RectTransform::From(&apart->GetTransform()), nullptr);
}

TEST_F(RectTransformTest, OfCanvasesBelongsToTheDisplay) {
  const auto camera = SceneNode::Create("camera")->AddComponent<Camera>();
  camera->orthographic = true;
  camera->GetTransform().SetPosition({0, 0, -10});
  RectTransform& rect = Add("canvas");
  // Neither this scale nor the sizes and anchors set later may last, as the canvas decides them
  // itself.
  rect.SetLocalScale({2, 2, 2});
  const auto canvas = rect.GetNode().AddComponent<Canvas>();
  canvas->SetCamera(camera);
  const auto expectFits = [&](Vector2 size) {
    EXPECT_EQ(rect.GetSize(), size);
    EXPECT_EQ(rect.GetLocalScale(), Vector3::one * Canvas::SCALE);
  };
  // At 1080 by 2160 pixels one canvas unit is one pixel. Below, the square display is limited to
  // 3:4, and the canvas becomes 1440 by 1920.
  expectFits({1080, 2160});
  rect.SetLocalScale(Vector3::one);
  rect.SetOwnSize({5, 5});
  rect.SetAnchorMax({1, 1});
  expectFits({1080, 2160});

  // The corner of the canvas is that of the display.
  const auto corner = rect.GetPointAt({1080, 2160}, *camera);
  ASSERT_TRUE(corner);
  EXPECT_NEAR(corner->x, 540, 0.01F);
  EXPECT_NEAR(corner->y, 1080, 0.01F);
  // The view now runs parallel to the plane of the canvas and never meets it, so there is no point
  // to return.
  camera->GetTransform().SetEulerAngles({0, 90, 0});
  EXPECT_FALSE(rect.GetPointAt({540, 1080}, *camera)) << "the camera looks along the canvas";

  // So does that of a copy that has never been active.
  rect.GetNode().SetActive(false);
  const auto copy = Instantiate(Ref<SceneNode>(&rect.GetNode()));
  copy->GetTransform().SetLocalScale(Vector3::one);
  EXPECT_EQ(copy->GetTransform().GetLocalScale(), Vector3::one * Canvas::SCALE);
  EXPECT_EQ(RectTransform::Of(*copy).GetSize(), rect.GetSize());

  static_cast<NullGraphicsDevice&>(drawing.GetDevice()).SetSize(1000, 1000);
  host.RunFrame(0.1F);
  expectFits({1440, 1920});
}

}  // namespace
