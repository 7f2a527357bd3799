// The building blocks of UI/Common as players see and touch them. Looking at the sheet is the real test;
// these notice a block that is broken, silent or too small for a finger.
//
//   PICTURES=folder build/release/framework_tests --gtest_filter='Blocks.MakeASheet'

#include "engine/resources/TemplateReader.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/sound/SoundPlayers.h"
#include "tests/engine/drawing/PictureFile.h"
#include "tests/engine/drawing/PictureStage.h"
#include "tests/foundation/HeadlessTest.h"
#include "ui/framework/RegisterUIFramework.h"

using namespace GantryEngine;

namespace {

/// A window that really draws. It is a base of the fixture, since it must outlive the host.
struct SheetWindow {
  SheetWindow() {
    // SDL reads this variable when its video starts, so it must be set before the window is made.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    real = std::make_unique<SdlWindow>("Blocks", width, height);
  }
  // Everything but the graphics stays headless. The device draws into the window, so `real` must
  // exist before this is called.
  Backends MakeBackends() const {
    Backends backends = Backends::Headless(width, height);
    backends.graphics = std::make_unique<GlesGraphicsDevice>(*real);
    return backends;
  }

  // Members are initialised in the order of declaration, so the height must stand before the width
  // that is worked out from it: 1920 gives 1080, and 960 gives 540.
  const int height = WantsPictures() ? 1920 : 960;
  const int width = height * 9 / 16;
  std::unique_ptr<Window> real;
};

// Bases are built in the order listed, so the window already exists when MakeBackends() runs for
// the second base.
class Blocks : protected SheetWindow, public HeadlessTest {
protected:
  Blocks() : HeadlessTest({Solvane::RegisterUIFramework}, MakeBackends()) {
    Place("Managers/Sound");
    sheet = GetScenes().Place(ReadTemplate({"Blocks", SOURCE_FOLDER "/tests/ui/framework/Blocks.template"}));
  }

  SceneNode& Find(const std::string& path) const {
    return sheet->GetTransform().Find("Canvas/" + path)->GetNode();
  }
  /// Shows one page, with its animations at rest.
  void Show(const std::string& page) {
    for (const char* name : PAGES) Find(name).SetActive(name == page);
    for (int i = 0; i < 3; ++i) host.RunFrame(0.25F);
  }
  /// The pixel at an offset, in canvas units, from the middle of a node.
  Vector2 GetPixel(const SceneNode& node, Vector2 offset = {}) const {
    const RectTransform& rect = *RectTransform::From(&node.GetTransform());
    // Measured from the centre of the rect, not from the pivot, so an offset means the same on a
    // node whose pivot is off centre.
    const Vector2 point = rect.GetRect().GetCenter() + offset;
    const Vector3 pixel =
        sheet->GetTransform().Find("Camera")->GetNode().GetComponent<Camera>()->WorldToScreen(
            rect.PointToWorld({point.x, point.y, 0}));
    return {pixel.x, pixel.y};
  }
  void Touch(WindowEvent::Kind kind, const std::string& path) {
    // The event waits until the frame below handles it. Its position is taken now, so the node's
    // page must already be shown and laid out.
    window.events.push_back({.kind = kind, .touch = true, .position = GetPixel(Find(path))});
    host.RunFrame(0.25F);
  }
  void Tap(const std::string& path) {
    Touch(WindowEvent::Kind::PointerDown, path);
    Touch(WindowEvent::Kind::PointerUp, path);
  }
  Picture Take() const { return GetDrawing().GetDevice().Read(0, width, height); }

  static constexpr std::array PAGES{"Buttons", "Bars", "Plates", "Space"};
  Ref<SceneNode> sheet;
};

TEST_F(Blocks, MakeASheet) {
  std::vector<Picture> pages;
  // Pairs the latest picture with the node's present place, so a page has to be checked before the
  // next one is shown.
  const auto colourOf = [&](const std::string& path, Vector2 offset) {
    const Vector2 pixel = GetPixel(Find(path), offset);
    return Color32::From(pages.back().GetColor(int(pixel.x), int(pixel.y)));
  };
  // Splits a colour such as 0xFFC531 into 255, 197 and 49, and lets a channel differ by 3.
  const auto expectColour = [&](const std::string& path, Vector2 offset, int rgb) {
    const Color32 seen = colourOf(path, offset);
    EXPECT_NEAR(seen.r, rgb >> 16, 3) << path;
    EXPECT_NEAR(seen.g, rgb >> 8 & 0xFF, 3) << path;
    EXPECT_NEAR(seen.b, rgb & 0xFF, 3) << path;
  };

  Show("Buttons");
  Tap("Buttons/Tabs/Chosen");
  Tap("Buttons/On");
  // Left held so that the picture shows the pressed look. The release comes after the checks,
  // before the page changes.
  Touch(WindowEvent::Kind::PointerDown, "Buttons/Pressed");
  pages.push_back(Take());
  expectColour("Buttons/Go", {-130, 0}, 0xFFC531);
  expectColour("Buttons/Go", {0, -56}, 0xE07B1A);  // the lip
  expectColour("Buttons/Pressed", {-130, 0}, 0xD6A529);
  expectColour("Buttons/Tabs/Chosen", {-125, 0}, 0xFFF4DE);
  expectColour("Buttons/On", {-40, -28}, 0x3BE3A8);
  // Equal red and blue stand for grey, without fixing its tone.
  EXPECT_EQ(colourOf("Buttons/Off", {-130, 0}).r, colourOf("Buttons/Off", {-130, 0}).b);
  Touch(WindowEvent::Kind::PointerUp, "Buttons/Pressed");

  Show("Bars");
  Tap("Bars/Sheet/Column/Tabs/Chosen");
  Tap("Bars/Sheet/Column/Music/Toggle");
  host.RunFrame(0.25F);
  pages.push_back(Take());
  // The cells lie 80 units apart, so 40 and 200 are two cells from each other, on either side of
  // the bar's level.
  expectColour("Bars/Energy", {40, 0}, 0xCDF548);   // the sixth cell
  expectColour("Bars/Energy", {200, 0}, 0x14112B);  // the eighth

  Show("Plates");
  pages.push_back(Take());
  expectColour("Plates/Popup/Header", {-450, -40}, 0x5A4FA3);

  Show("Space");
  pages.push_back(Take());
  expectColour("Space/Victory", {-500, 0}, 0xFF8A2B);
  EXPECT_EQ(logged, Lines());

  if (!WantsPictures()) return;
  Picture all(width * int(pages.size()), height);
  // Puts the pages side by side. With pages 1080 wide, x = 2500 takes column 340 of page 2,
  // Plates.
  for (int y = 0; y < all.height; ++y)
    for (int x = 0; x < all.width; ++x) all.At(x, y) = pages[x / width].At(x % width, y);
  all.SavePng(GetPictureFile("blocks"));
}

TEST_F(Blocks, ButtonsClickAndFitAFinger) {
  int count = 0;
  for (const char* page : PAGES) {
    Show(page);
    for (const auto& button : Find(page).GetComponentsBelow<Button>(false)) {
      const SceneNode& node = button->GetNode();
      SCOPED_TRACE(button->GetTransform().GetParent()->GetNode().GetName() + "/" + node.GetName());
      EXPECT_TRUE(node.GetComponent<Solvane::PlaySoundOnClickEvent>());
      // The corners of a square 130 units wide round the button's middle must reach it, however
      // small its picture is.
      for (const Vector2 corner : {Vector2{-65, -65}, {-65, 65}, {65, -65}, {65, 65}}) {
        const auto hit = GetCanvases().GetGraphicAt(GetPixel(node, corner));
        // The hit may be a graphic inside the button. No hit, or a graphic that belongs to
        // something else, fails.
        EXPECT_TRUE(hit && hit->GetTransform().IsChildOf(node.GetTransform()));
      }
      ++count;
    }
  }
  // Without this the test would pass if the loop found no buttons.
  EXPECT_GT(count, 25);
}

}  // namespace
