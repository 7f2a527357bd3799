/*
 * Checks which image the pointer finds and how many triangles a frame draws, on a null device of
 * 1080 by 1920 pixels. The tests build cameras, canvases and images with the static helpers and
 * then change one property at a time. NameAt asks the canvases directly, so a change has to show
 * without a frame in between, while CountTriangles runs a frame first and then reads the device's
 * counters. Positions are offsets from the middle of the parent, with y pointing up.
 */
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

/// On a display whose pixels are canvas units.
class CanvasTest : public testing::Test {
protected:
  CanvasTest() {
    AddDrawing(host, std::make_unique<NullGraphicsDevice>(1080, 1920));
    AddShippedResources(host);
  }

  // Where canvases overlap, the one whose camera has the greater depth takes the pointer first.
  // The distance of 5 between camera and canvas matters once a test switches to perspective.
  static Ref<Canvas> AddCanvas(float depth) {
    const auto camera = SceneNode::Create("camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({0, 0, -5});
    camera->orthographic = true;
    camera->depth = depth;
    const auto canvas = SceneNode::Create("canvas")->AddComponent<Canvas>();
    canvas->SetCamera(camera);
    return canvas;
  }
  static Ref<Image> AddImage(const std::string& name, Transform& parent, Vector2 position, Vector2 size) {
    const auto image = SceneNode::Create(name, &parent)->AddComponent<Image>();
    image->GetRectTransform().SetOffset(position);
    image->GetRectTransform().SetOwnSize(size);
    return image;
  }
  /// So far from the middle of the display.
  static std::string NameAt(float x, float y) {
    // (540, 960) is the middle of the display, so offsets on the canvas can be passed as they are.
    // A miss gives an empty name.
    const auto graphic = GetCanvases().GetGraphicAt({540 + x, 960 + y});
    return graphic ? graphic->GetNode().GetName() : "";
  }
  int CountTriangles() {
    host.RunFrame(0.1F);
    return GetDrawing().GetDevice().GetCounts().triangles;
  }

  Host host;
};

TEST_F(CanvasTest, ThePointerFindsWhatIsOnTop) {
  const auto screen = AddCanvas(1);
  const auto back = AddImage("back", screen->GetTransform(), {0, 0}, {800, 800});
  const auto list = AddImage("list", back->GetTransform(), {0, 0}, {200, 200});
  list->GetNode().AddComponent<RectMask>();
  // The row spans y 50 to 150, but its parent's mask ends at 100. A point at y 90 therefore finds
  // the row, while one at y 110 falls through to what lies behind the list.
  const auto row = AddImage("row", list->GetTransform(), {0, 100}, {100, 100});
  // Spans x -200 to 200 and y 90 to 110. At (90, 95) it lies over the list but beyond the row,
  // which ends at x 50.
  const auto label = AddImage("label", row->GetTransform(), {0, 0}, {400, 20});
  label->takesPointer = false;
  EXPECT_EQ(NameAt(0, 0), "list");
  EXPECT_EQ(NameAt(20, 90), "row");
  EXPECT_EQ(NameAt(20, 110), "back") << "the mask cuts the row off";
  EXPECT_EQ(NameAt(90, 95), "list") << "labels let the pointer through";
  EXPECT_EQ(NameAt(450, 0), "");

  const auto message = AddImage("message", screen->GetTransform(), {0, 0}, {50, 50});
  EXPECT_EQ(NameAt(0, 0), "message");
  // The two flags are separate: without interactable the image still stops the pointer, and
  // clearing blocksPointer is what lets it reach the list below.
  const auto group = message->GetNode().AddComponent<CanvasGroup>();
  group->interactable = false;
  EXPECT_FALSE(CanvasGroup::Interactable(message->GetNode()));
  EXPECT_EQ(NameAt(0, 0), "message") << "still in the way";
  group->blocksPointer = false;
  EXPECT_EQ(NameAt(0, 0), "list");

  const auto popup = AddCanvas(3);
  const auto over = AddImage("popup", popup->GetTransform(), {0, 0}, {300, 300});
  // Added last, yet below the popup, because depth 2 is less than 3: the order of creation does
  // not decide. At x 180 it is hit since it reaches to 200 and the popup only to 150.
  AddImage("between", AddCanvas(2)->GetTransform(), {0, 0}, {400, 400});
  EXPECT_EQ(NameAt(0, 0), "popup");
  EXPECT_EQ(NameAt(180, 0), "between");
  // Half the diagonal of a square of 300 is about 212, so the corner now reaches past 180.
  over->GetTransform().SetLocalEulerAngles({0, 0, 45});
  EXPECT_EQ(NameAt(180, 0), "popup") << "turned, its corner is there";
  popup->SetEnabled(false);
  EXPECT_EQ(NameAt(0, 0), "between") << "a covered canvas takes nothing";
  EXPECT_TRUE(over->ActiveAndEnabled());
}

TEST_F(CanvasTest, ACameraMaySeeItInPerspective) {
  const auto canvas = AddCanvas(1);
  canvas->GetCamera()->orthographic = false;
  canvas->GetCamera()->fieldOfView = 90;  // 5 world units around the middle
  AddImage("far from the middle", canvas->GetTransform(), {0, 800}, {100, 100});
  // Display pixels per canvas unit. At 90 degrees and a distance of 5 the upper half of the view
  // is 5 world units high, which is 5 / SCALE canvas units on 960 pixels. The image spans y 750 to
  // 850, so 755 hits and 745 misses.
  const float scale = 960 / (5 / Canvas::SCALE);
  EXPECT_EQ(NameAt(0, 755 * scale), "far from the middle");
  EXPECT_EQ(NameAt(0, 745 * scale), "");
}

TEST_F(CanvasTest, DrawsOnlyWhatCanBeSeen) {
  const auto canvas = AddCanvas(1);
  const auto list = AddImage("list", canvas->GetTransform(), {0, 0}, {200, 200});
  list->GetNode().AddComponent<RectMask>();
  // The rows lie at y 100, 50, 0 and so on down to -350, each reaching 20 up and down. The mask
  // covers -100 to 100, so the first five touch it, the fifth with its upper half. With the list
  // that makes 6 quads of two triangles.
  for (int i = 0; i < 10; ++i) AddImage("row", list->GetTransform(), {0, 100 - float(i) * 50}, {100, 40});
  EXPECT_EQ(CountTriangles(), 2 * 6) << "the list and the rows that reach into it";
  // The group's alpha hides the list and its rows together, unlike the color set below, which
  // takes away only the list's own quad.
  list->GetNode().AddComponent<CanvasGroup>()->alpha = 0;
  EXPECT_EQ(CountTriangles(), 0);
  // The group that is there, not another one.
  const auto group = list->GetNode().AddComponent<CanvasGroup>();
  EXPECT_EQ(group->alpha, 0);
  group->alpha = 1;
  list->GetNode().GetComponent<RectMask>()->SetEnabled(false);
  EXPECT_EQ(CountTriangles(), 2 * 11);
  list->SetColor({1, 1, 1, 0});
  EXPECT_EQ(CountTriangles(), 2 * 10);
  EXPECT_EQ(NameAt(90, 0), "list") << "it still takes the pointer";
  list->SetColor({1, 1, 1, 0.5F});
  EXPECT_EQ(CountTriangles(), 2 * 11);
  canvas->SetEnabled(false);
  EXPECT_EQ(CountTriangles(), 0);
}

TEST_F(CanvasTest, ImagesTakeTheShapeThatTheirTypeSays) {
  const auto canvas = AddCanvas(1);
  const auto image = AddImage("image", canvas->GetTransform(), {0, 0}, {300, 200});
  image->SetSprite(GetResources().Load<Sprite>("UI/Shapes/PlateDusk"));
  EXPECT_EQ(CountTriangles(), 2);
  image->SetType(Image::Type::Sliced);
  EXPECT_EQ(CountTriangles(), 2 * 9);
  // Of the three rows of patches the middle one vanishes, which leaves two rows of three.
  image->GetRectTransform().SetOwnSize({300, 80});
  EXPECT_EQ(CountTriangles(), 2 * 6) << "no room between the upper and the lower edge";
  // The size changes while the node is inactive, so the new shape has to be picked up when it
  // becomes active again.
  image->GetNode().SetActive(false);
  image->GetRectTransform().SetOwnSize({300, 200});
  image->GetNode().SetActive(true);
  EXPECT_EQ(CountTriangles(), 2 * 9) << "what changes in the meantime counts, too";
  image->SetType(Image::Type::Filled);
  image->SetFillMethod(Image::FillMethod::Radial);
  // The shape is a fan around the middle that gains a triangle with each corner it passes: half a
  // turn passes two corners and needs 3, and 0.9 passes all four and needs 5. An amount of 2
  // counts as full, which is a plain quad again.
  for (const auto& [amount, triangles] : {std::pair{0.0F, 0}, {0.1F, 1}, {0.5F, 3}, {0.9F, 5}, {2.0F, 2}}) {
    image->SetFillAmount(amount);
    EXPECT_EQ(CountTriangles(), triangles) << amount;
  }
  image->SetNativeSize();
  EXPECT_EQ(image->GetRectTransform().GetSize(), (Vector2{72, 90}));
}

TEST_F(CanvasTest, WhatIsScaledToNothingOrBesideTheScreenTakesNoPointer) {
  Transform& image = AddImage("image", AddCanvas(0)->GetTransform(), {}, {9000, 100})->GetTransform();
  // A scale of 0 on either axis leaves no area to hit. The two names are joined so that one
  // comparison covers both points.
  for (const Vector3 scale : {Vector3{0, 0, 1}, Vector3{1, 0, 1}, Vector3{0, 1, 1}}) {
    image.SetLocalScale(scale);
    EXPECT_EQ(NameAt(0, 0) + NameAt(300, 300), "") << scale.ToString();
  }

  image.SetLocalScale(Vector3::one);
  // On a wide display the picture is limited to 3:4: 1080 * 3 / 4 = 810 pixels, with (1920 - 810)
  // / 2 = 555 left free on each side. The image is far wider than that, so only the edge of the
  // screen rectangle can make x 550 miss.
  static_cast<NullGraphicsDevice&>(GetDrawing().GetDevice()).SetSize(1920, 1080);
  host.RunFrame(0.1F);
  EXPECT_EQ(GetDrawing().GetScreenRect(), (Rect{555, 0, 810, 1080}));
  EXPECT_TRUE(GetCanvases().GetGraphicAt({560, 540}));
  EXPECT_FALSE(GetCanvases().GetGraphicAt({550, 540}));
}

}  // namespace
