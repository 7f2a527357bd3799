// A battle as players see it. Looking at the picture is the real test; this one notices when a part of it is
// missing.
//
//   PICTURES=folder build/release/engine_tests --gtest_filter='Gallery.Battle'

#include "engine/drawing/Camera.h"
#include "engine/math/Random.h"
#include "tests/engine/drawing/Battlefield.h"
#include "tests/engine/drawing/PictureFile.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/resources/ShippedResources.h"

using namespace GantryEngine;

namespace {

TEST(Gallery, Battle) {
  PictureStage stage(WantsPictures() ? 1080 : 540, WantsPictures() ? 1920 : 960);
  AddShippedResources(stage.host);
  Random::Seed(7);
  Battlefield field;
  Battlefield::AddShip("Models/Mothership", false, {0, 0.5F, -6.2F});
  Battlefield::AddShip("Models/Mothership", true, {0, 0.5F, 6.2F});
  field.AddFighters(8);

  const Ref<Camera> camera = Camera::GetMain();
  camera->SetEnabled(false);  // only the last frame is looked at
  for (int frame = 0; frame < 60; ++frame) {
    if (frame == 45) Battlefield::Add("Fx/Explosion", {1.2F, 0.6F, 2.5F});
    field.MoveFighters(1 / 60.0F);
    stage.Run(1 / 60.0F);
  }
  camera->SetEnabled(true);
  const Picture picture = stage.Take();
  if (WantsPictures()) picture.SavePng(GetPictureFile("battle"));

  const Color blueWing = Average(picture, 0.425F, 0.207F);
  EXPECT_GT(blueWing.b, blueWing.r + 0.4F);
  const Color redWing = Average(picture, 0.445F, 0.857F, 0.006F);
  EXPECT_GT(redWing.r, redWing.b + 0.4F);
  const Color fire = Average(picture, 0.61F, 0.7F);
  EXPECT_GT(fire.r, 0.8F);
  EXPECT_GT(fire.r, fire.b + 0.2F);
  const Color jet = Average(picture, 0.473F, 0.13F, 0.005F);
  EXPECT_GT(jet.g, 0.6F);
  EXPECT_GT(Average(picture, 0.7F, 0.15F).b, Average(picture, 0.66F, 0.15F).b * 1.5F)
      << "a shadow beside the ship";
}

}  // namespace
