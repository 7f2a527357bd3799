// All that the toolkit shows, as players would see it. Looking at the picture is the real test; this one
// notices when a part of it is missing.
//
//   PICTURE=ui.png build/release/engine_tests --gtest_filter='Gallery.UserInterface'

#include "engine/ui/Image.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/engine/ui/UIStage.h"

using namespace GantryEngine;

namespace {

TEST(Gallery, UserInterface) {
  const char* const file = std::getenv("PICTURE");
  PictureStage stage(file != nullptr ? 1080 : 540, file != nullptr ? 1920 : 960);
  AddShippedResources(stage.host);
  const auto gallery = PlaceTestTemplate("Gallery");
  Transform* cells = gallery->GetTransform().Find("Canvas/Clipped/View/Cells");
  ASSERT_NE(cells, nullptr);
  for (int i = 0; i < 12; ++i) {
    const auto image = SceneNode::Create("Cell", cells)->AddComponent<Image>();
    image->SetSprite(GetResources().Load<Sprite>(i % 3 == 0   ? "UI/Icons/Gold"
                                                 : i % 3 == 1 ? "UI/Icons/Gem"
                                                              : "UI/Icons/Star"));
  }
  const Picture picture = stage.Take();
  if (file != nullptr) picture.SavePng(file);
}

}  // namespace
