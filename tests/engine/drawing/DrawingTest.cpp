/*
 * Draws small scenes and checks what comes out. Where colours matter, a PictureStage renders for
 * real and single pixels are compared, either in a camera's own capture or in the whole window.
 * Where only the bookkeeping matters, such as which material a renderer holds or how many draw
 * calls a frame takes, a NullGraphicsDevice stands in. The host with its drawing is made before
 * the squares, which add their camera and nodes to the scene.
 */
#include "engine/drawing/Drawing.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/drawing/Squares.h"

using namespace GantryEngine;

namespace {

TEST(Drawing, EachShaderKeepsItsPromise) {
  PictureStage stage;
  // Halving the red light alone shows which shaders are lit: Solid red drops to 0.5, while Light
  // keeps its 0.5.
  GetDrawing().SetAmbientLight({0.5F, 1, 1, 1});
  Squares squares;
  squares.camera->backgroundColor = {0, 0, 0.4F, 1};

  squares.Add("Solid", RED, {-4, 0, 4});
  squares.Add("Transparent", {0, 1, 0, 0.5F}, {-1, 0, 4});
  squares.Add("Light", {0.5F, 0, 0, 1}, {2, 0, 4});
  // From back to front, whatever came first.
  squares.Add("Transparent", {1, 1, 1, 0.5F}, {-4, 2, 1});
  // Added after the white square above it, yet drawn before. Black halves the background's blue
  // from 0.4 to 0.2, then white gives 0.5 + 0.1 = 0.6; in the order of adding, blue would end at
  // 0.35.
  squares.Add("Transparent", {0, 0, 0, 0.5F}, {-4, 1, 1});
  // What lies below a solid surface is hidden, and so is a surface seen from behind.
  squares.Add("Solid", GREEN, {-1, 1, 1});
  squares.Add("Transparent", WHITE, {-1, 0, 1});
  squares.Add("Solid", WHITE, {2, 0, 1})->GetTransform().SetEulerAngles({180, 0, 0});
  Picture pixel(1, 1);
  // The lowest byte of a pixel is red and the highest is alpha.
  pixel.At(0, 0) = 0xFF0000FFU;
  Texture red("Red", pixel);
  squares.Add("GreyGraphic", WHITE, {2, 0, -2})->GetSharedMaterial()->SetMainTexture(&red);
  // Two shadows that overlap, each moved by (0, -3).
  for (const float x : {-4.0F, -3.0F})
    squares.Add("Shadow", {0, 0, 0, 0.5F}, {x, 3, 1})
        ->GetMaterial()
        ->SetVector("_ShadowOffset", {0, 0, -3, 0});

  const Picture picture = squares.Take();
  ExpectColor(picture, 10, 90, {0.5F, 0, 0, 1}, "solid in half the red light");
  ExpectColor(picture, 40, 90, {0, 0.5F, 0.2F, 1}, "half transparent");
  ExpectColor(picture, 70, 90, {0.5F, 0, 0.4F, 1}, "light is added");
  ExpectColor(picture, 10, 60, {0.25F, 0.5F, 0.6F, 1}, "white over black");
  ExpectColor(picture, 40, 60, GREEN, "solid hides what is below");
  ExpectColor(picture, 70, 60, {0, 0, 0.4F, 1}, "seen from behind");
  ExpectColor(picture, 70, 30, {0.3F, 0.3F, 0.3F, 1}, "red in grey");
  ExpectColor(picture, 5, 30, {0, 0, 0.2F, 1}, "shadow");
  // The same colour as under one shadow: where they overlap, at columns 10 to 20, the ground is
  // darkened once, not to 0.1.
  ExpectColor(picture, 15, 30, {0, 0, 0.2F, 1}, "two shadows");
}

TEST(Drawing, CamerasShareTheWindowByDepthLayerAndViewport) {
  PictureStage stage;
  Squares squares;
  squares.square->SetVertices({{-9, 0, -9}, {-9, 0, 9}, {9, 0, 9}, {9, 0, -9}});  // fills every view
  squares.Add("Solid", RED, {})->GetNode().SetLayer(3);
  squares.Add("Solid", BLUE, {})->GetNode().SetLayer(4);
  // A mask with one bit for each layer, so this camera sees the red square and not the blue one in
  // the same place.
  squares.camera->drawnLayers = 1U << 3;
  const auto second = SceneNode::Create("Second", &squares.camera->GetTransform())->AddComponent<Camera>();
  second->GetTransform().SetParent(&squares.camera->GetTransform(), false);
  second->orthographic = true;
  second->drawnLayers = 1U << 4;
  second->viewport = {0.5F, 0, 0.5F, 1};
  second->depth = 1;

  const Picture both = stage.Take();
  ExpectColor(both, both.width / 4, 100, RED, "the first camera");
  ExpectColor(both, both.width * 3 / 4, 100, BLUE, "the second one covers its half");
  // Cameras draw in rising order of depth. Now the first one comes last and paints over the whole
  // window, the right half included.
  second->depth = -1;
  ExpectColor(stage.Take(), both.width * 3 / 4, 100, RED, "drawn first, it is covered");
}

TEST(Drawing, WhatNoCameraCoversIsBlack) {
  PictureStage stage;
  Squares squares;
  squares.camera->backgroundColor = RED;
  ExpectColor(stage.Take(), 10, 100, RED, "the background");
  // The picture may now be at most a quarter as wide as it is high: 240 columns in a window of 540
  // by 960, which leaves column 10 outside.
  GetDrawing().SetMaxAspect(0.25F);
  const Picture barred = stage.Take();
  ExpectColor(barred, 10, 100, {}, "beside the screen");
  ExpectColor(barred, barred.width / 2, 100, RED, "on the screen");
  // This camera no longer paints a background, so without a clearing of the window the red of the
  // frame before would show.
  squares.camera->clear = Camera::Clear::Depth;
  ExpectColor(stage.Take(), barred.width / 2, 100, {}, "the last frame is gone");
}

TEST(Drawing, APartlyRewrittenTextureHasFreshMipmaps) {
  PictureStage stage;
  const auto filled = [](int width, int height, std::uint32_t pixel) {
    Picture picture(width, height);
    std::ranges::fill(picture.pixels, pixel);
    return picture;
  };
  Texture texture("Page", filled(512, 512, 0xFF0000FFU));
  Squares squares;
  squares.Add("Solid", WHITE, {});  // 20 pixels wide
  squares.materials[0]->SetMainTexture(&texture);
  ExpectColor(squares.Take(), 50, 55, RED, "as it was made");
  // At 20 pixels for 512, the square is drawn from a much smaller mipmap, which would stay red if
  // only the full size were rewritten. Row 257 is odd, so the part doesn't start on a pixel border
  // of the next smaller level.
  texture.Write(0, 257, filled(512, 255, 0xFF00FF00U));
  const Picture picture = squares.Take();
  ExpectColor(picture, 50, 55, GREEN, "the rewritten half");
  ExpectColor(picture, 50, 45, RED, "the other half");
}

TEST(Drawing, RenderersShareMaterialsUntilTheyAskForTheirOwn) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  Squares squares;
  const auto a = squares.Add("Solid", RED, {});
  const auto b = squares.Add("Solid", BLUE, {});
  Material extra(*Shader::Find("Shadow"));
  const Ref<Material> shared = a->GetSharedMaterial();
  b->SetSharedMaterials({shared, &extra});

  // Asking for its own material gives b a copy in the first place; a goes on using the shared one,
  // which therefore stays red.
  const Ref<Material> own = b->GetMaterial();
  own->SetColor(GREEN);
  EXPECT_EQ(shared->GetColor(), RED);
  EXPECT_EQ(b->GetMaterial(), own);
  b->SetSharedMaterials({shared});
  EXPECT_EQ(b->GetMaterial(), own) << "a place that keeps its material keeps the copy";
  b->SetSharedMaterials({&extra});
  EXPECT_FALSE(own) << "and another material ends it";

  EXPECT_EQ(Shader::Find("Sold"), nullptr);
  EXPECT_TRUE(extra.HasProperty("_ShadowOffset"));
  shared->SetVector("_ShadowOffset", {1, 2, 3, 4});
  // The shader Solid has no such property, so setting it does nothing and reading it gives zeros.
  EXPECT_EQ(shared->GetVector("_ShadowOffset"), Vector4{});
}

TEST(Drawing, WhatLooksAlikeIsDrawnAtOnce) {
  Host host;
  AddDrawing(host, std::make_unique<NullGraphicsDevice>());
  Squares squares;
  for (int i = 0; i < 50; ++i) {
    squares.Add("Solid", {0, float(i) / 50, 0, 1}, {float(i % 7), 0, 0});
    squares.Add("Light", RED, {0, float(i % 5), 0});
  }
  squares.Add("Solid", RED, {100, 0, 0});  // out of sight
  host.RunFrame(0.1F);
  const auto& counts = GetDrawing().GetDevice().GetCounts();
  // One call for the fifty Solid squares, although their greens differ, and one for the fifty
  // Light squares. With two triangles a square that makes 200; the square at x = 100 adds none.
  EXPECT_EQ(counts.drawCalls, 2);
  EXPECT_EQ(counts.triangles, 200);
  host.RunFrame(0.1F);
  EXPECT_EQ(counts.uploadedBytes, 101 * sizeof(Instance)) << "meshes stay on the device";
}

}  // namespace
