// All that the toolkit shows, as players would see it. Looking at the picture is the real test; this one
// notices when a part of it is missing.
//
//   PICTURES=folder build/release/engine_tests --gtest_filter='Gallery.UserInterface'

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/engine/drawing/PictureFile.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/ui/UIStage.h"

using namespace GantryEngine;

namespace {

// Fills the cells of a template from the tests, draws one frame and averages small spots of it. A
// part that is missing or misplaced shows as a wrong colour at its spot.
TEST(Gallery, UserInterface) {
  // Both sizes have the same shape, 9 to 16, and the spots are given as fractions, so the same
  // checks hold for either.
  PictureStage stage(WantsPictures() ? 1080 : 540, WantsPictures() ? 1920 : 960);
  AddShippedResources(stage.host);
  const auto gallery = PlaceTestTemplate("Gallery");
  Transform* const cells = gallery->GetTransform().Find("Canvas/Clipped/View/Cells");
  for (int i = 0; i < 12; ++i) {
    const auto image = SceneNode::Create("Cell", cells)->AddComponent<Image>();
    // The three icons take turns, so twelve cells show each of them four times.
    image->SetSprite(
        GetResources().Load<Sprite>(std::array{"UI/Icons/Gold", "UI/Icons/Gem", "UI/Icons/Trophy"}[i % 3]));
  }
  const Picture picture = stage.Take();
  if (WantsPictures()) picture.SavePng(GetPictureFile("ui"));

  // From the upper left corner, in canvas units.
  const auto at = [&picture](float x, float y, float size = 0.0015F) {
    // The picture's fractions count from the bottom, hence the flip: (168, 364) becomes about
    // (0.156, 0.810).
    return Average(picture, x / 1080, 1 - y / 1920, size);
  };
  // A bare spot of the panel, which later checks use as the colour of "nothing drawn here".
  const Color panel = at(300, 1080);
  const auto expectNear = [&](Color seen, Color wanted, const char* what) {
    EXPECT_NEAR(seen.r, wanted.r, 0.03F) << what;
    EXPECT_NEAR(seen.g, wanted.g, 0.03F) << what;
    EXPECT_NEAR(seen.b, wanted.b, 0.03F) << what;
  };
  expectNear(panel, {0x33 / 255.0F, 0x2C / 255.0F, 0x6B / 255.0F, 1}, "a sliced panel");
  EXPECT_GT(at(168, 364).r, at(168, 364).b + 0.4F) << "a golden coin";
  EXPECT_NEAR(at(344, 364).r, at(344, 364).b, 0.02F) << "a grey one";
  expectNear(at(508, 380), panel, "the part of the gem that is not filled");
  EXPECT_GT(at(535, 395).r, 0.7F) << "the part that is";
  // A wider spot than elsewhere, as a small one could fall between two strokes.
  for (const float line : {600.0F, 653.0F, 706.0F, 760.0F, 813.0F, 866.0F})
    EXPECT_GT(at(120, line, 0.01F).r, panel.r + 0.1F) << "letters at " << line;
  // The edge of the list has to lie between 561 and 576: panel above it, coin below.
  expectNear(at(630, 561), panel, "a coin cut off at the edge of its list");
  EXPECT_GT(at(630, 576).r, 0.8F) << "its lower part";
  EXPECT_GT(at(390, 1560).r, 0.8F) << "the ship's bow over the panel";
}

TEST(Gallery, SmallSpritesShowNothingOfTheirNeighboursOnTheAtlas) {
  PictureStage stage;
  AddShippedResources(stage.host);
  const auto camera = SceneNode::Create("camera")->AddComponent<Camera>();
  camera->GetTransform().SetPosition({0, 0, -5});
  camera->orthographic = true;
  const auto canvas = SceneNode::Create("canvas")->AddComponent<Canvas>();
  canvas->SetCamera(camera);
  Picture white(93, 93);
  std::ranges::fill(white.pixels, 0xFFFFFFFFU);
  // No image shows the two white sprites. They are made just before and after the clear one to be
  // its neighbours.
  const Sprite left("white", white);
  Sprite clear("clear", Picture(93, 93));
  const Sprite right("white", white);
  for (int i = 0; i < 80; ++i) {
    const auto image = SceneNode::Create("image", &canvas->GetTransform())->AddComponent<Image>();
    image->SetSprite(&clear);
    // Sizes run from 10 to 89, so the sprite of 93 pixels is shrunk by a different amount each
    // time.
    image->GetRectTransform().SetOwnSize({10 + float(i), 10 + float(i)});
    // Eight in a row, ten rows. The step exceeds the largest size, so none overlap, and its
    // fraction shifts them against the pixel grid.
    image->GetRectTransform().SetOffset({float(i % 8) * 110.3F - 400, float(i / 8) * 110.3F - 500});
  }
  const Picture picture = stage.Take();
  // Clear images must leave one even colour, so a single pixel that differs from the corner is a
  // failure.
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) ASSERT_EQ(picture.At(x, y), picture.At(0, 0)) << x << ", " << y;
}

}  // namespace
