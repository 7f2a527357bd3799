// The second screen of the gallery: what the player operates, in the middle of being operated.
//
//   PICTURES=folder build/release/engine_tests --gtest_filter='Gallery.Widgets'

#include "engine/ui/input/Input.h"
#include "engine/ui/text/Text.h"
#include "engine/window/null/NullWindow.h"
#include "tests/engine/drawing/PictureFile.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/ui/UIStage.h"

using namespace GantryEngine;

namespace {

TEST(Gallery, Widgets) {
  // Checks alone run at half size, 540 by 960; only pictures to look at need 1080 by 1920.
  // Everything below is therefore given in canvas units and scaled.
  const int height = WantsPictures() ? 1920 : 960;
  NullWindow window(height * 9 / 16, height);
  PictureStage stage(height * 9 / 16, height);
  AddShippedResources(stage.host);
  AddInput(stage.host, window);
  const auto gallery = PlaceTestTemplate("widgets/Widgets");
  Transform& canvas = *gallery->GetTransform().Find("Canvas");
  Transform* list = canvas.Find("Pilots/List/Content");
  // Serves as the pattern for the copies and is switched off once they are made, so that it
  // doesn't show up in the picture itself.
  const Ref<SceneNode> row = PlaceTestTemplate("widgets/PilotRow");
  for (const char* name : {"Nova", "Captain Redshift", "Κάσσιος", "星野", "Orion", "Лира", "Comet", "Vega",
                           "우주", "Altair", "Sirius", "Zoë"}) {
    const auto copy = Instantiate(row, list);
    copy->GetTransform().Find("Name")->GetNode().GetComponent<Text>()->SetText(name);
  }
  row->SetActive(false);
  stage.Run(0.1F);

  // Takes canvas units with y counted upwards: at half size, 400, 300 becomes pixel 200, 150.
  // Frames run after each event, so the widgets see the steps one after the other.
  const auto touch = [&](WindowEvent::Kind kind, float x, float y, float seconds) {
    const float pixels = float(height) / 1920;
    window.events.push_back({.kind = kind, .touch = true, .position = Vector2{x, y} * pixels});
    stage.Run(seconds);
  };
  // The list was pulled up, a name is written, and a button held.
  touch(WindowEvent::Kind::PointerDown, 400, 300, 0.02F);
  touch(WindowEvent::Kind::PointerMove, 400, 576, 0.1F);
  touch(WindowEvent::Kind::PointerUp, 400, 576, 0.02F);
  touch(WindowEvent::Kind::PointerDown, 400, 1170, 0.02F);
  touch(WindowEvent::Kind::PointerUp, 400, 1170, 0.02F);
  // No frames run for the text alone; it is handled in those of the next touch. That touch is
  // never released, which keeps the button pressed in the picture.
  window.events.push_back({.kind = WindowEvent::Kind::Text, .text = "Commander Åsa"});
  touch(WindowEvent::Kind::PointerDown, 540, 1660, 0.1F);
  const Picture picture = stage.Take();
  if (WantsPictures()) picture.SavePng(GetPictureFile("widgets"));

  // From the upper left corner, in canvas units.
  const auto at = [&picture](float x, float y) { return Average(picture, x / 1080, 1 - y / 1920, 0.002F); };
  // These heights count from above, those of the touches from below: the finger at 1660 is 260
  // from the top, on the same row of buttons as 255.
  const Color usual = at(116, 255);
  EXPECT_LT(at(430, 255).r, usual.r - 0.1F) << "a pressed button";
  EXPECT_GT(usual.r, usual.b + 0.4F);
  EXPECT_NEAR(at(744, 255).r, at(744, 255).b, 0.02F) << "a disabled one";
  EXPECT_GT(Average(picture, 300 / 1080.0F, 1 - 753 / 1920.0F, 0.01F).r, 0.2F) << "a name";
  // The bare panel at the same height is the measure: at 981 the ship must be cut off, and 29
  // units further down it must be seen.
  const Color panel = at(540, 981);
  EXPECT_NEAR(at(185, 981).r, panel.r, 0.03F) << "where the ship would be if the list did not end there";
  EXPECT_GT(at(185, 1010).r, panel.r + 0.2F) << "the rest of the ship";
}

}  // namespace
