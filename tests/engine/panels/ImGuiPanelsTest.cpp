#include "engine/device/null/NullDevice.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/panels/imgui/ImGuiPanels.h"
#include "engine/scene/Host.h"
#include "engine/window/sdl/SdlWindow.h"

using namespace GantryEngine;

namespace {

/// A page as the developer tools have them.
class Page : public Component, public PanelOwner {
public:
  void OnPanel(Panels& panels) override {
    const float width = 540, height = 960, row = 64;
    PanelStyle label = panels.skin.label, button = panels.skin.button, field = panels.skin.textField;
    label.fontSize = button.fontSize = field.fontSize = 19;
    label.bold = true;
    label.anchor = Alignment::MiddleCenter;
    PanelStyle white = panels.skin.box;
    white.background = {0.8F, 0.84F, 0.9F, 1};
    panels.Box({0, 0, width, height}, white);
    label.textColor = {0, 0, 0, 1};

    panels.BeginArea({6, 10, width - 12, height - 20});
    panels.BeginRow();
    if (panels.Button("<<", button, {row, row})) ++back;
    panels.Label("Player", label, {0, row});
    panels.Button("X", button, {row, row});
    panels.EndRow();
    panels.Box(panels.skin.box, {0, 1});
    panels.skin.verticalScrollbar.fixedWidth = panels.skin.verticalScrollbarThumb.fixedWidth = width / 15;
    scroll = panels.BeginScroll(scroll);
    for (const char* name : {"Gold", "Gems"}) {
      panels.BeginRow();
      for (const char* step : {"-1000", "-100"}) panels.Button(step, button, {row, row}), panels.Space(10);
      panels.Label(std::string(name) + ": " + std::to_string(gold), label, {0, row});
      for (const char* step : {"+100", "+1000"}) {
        panels.Space(10);
        if (panels.Button(step, button, {row, row}) && name[1] == 'o') gold += std::stoi(step);
      }
      panels.EndRow();
      panels.Space(20);
    }
    panels.BeginRow();
    PanelStyle left = label;
    left.anchor = Alignment::MiddleLeft;
    panels.Label("AI Enabled:", left, {0, row});
    panels.Space(10);
    panels.Button("TRUE", button, {row * 1.25F, row});
    panels.FlexibleSpace();
    panels.EndRow();
    panels.Space(20);
    panels.enabled = false;
    panels.Button("Add Chest", button, {0, row});
    panels.enabled = true;
    panels.Space(20);
    field.anchor = Alignment::MiddleCenter;
    name = panels.TextField(name, field, {0, row}, 7, "0123456789.");
    panels.Space(20);
    log = panels.TextArea(log, left);
    for (int i = 0; i < 9; ++i) panels.Button("Open\nin 30s", button, {row, row}), panels.Space(20);
    panels.EndScroll();
    panels.EndArea();

    label.anchor = Alignment::LowerRight;
    panels.Label({2, 2, width - 4, height - 4}, "v1.0.7", label);
  }

  int gold = 50, back = 0;
  std::string name = "1.500";
  std::string log =
      "Error: a line that is much too long for the narrow screen of a phone, so that it has to be broken "
      "somewhere\nException: short\n";
  Vector2 scroll;
};

TEST(ImGuiPanels, ShowAPageThatCanBeUsed) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SdlWindow window("Panels", 540, 960);
  Host host;
  Device& phone = host.Add<Device>(std::make_unique<NullDevice>());
  GraphicsDevice& device = AddDrawing(host, std::make_unique<GlesGraphicsDevice>(window)).GetDevice();
  Panels& panels = AddPanels(host, MakeImGuiPanels(device, window));
  const auto run = [&host] {
    for (int i = 0; i < 4; ++i) host.RunFrame(0.02F);
  };
  const auto page = SceneNode::Create("page")->AddComponent<Page>();
  run();
  const Picture picture = device.Read(0, 540, 960);
  EXPECT_EQ(picture.GetColor(270, 100).r, 0.8F);                               // the white box
  EXPECT_LT(picture.GetColor(12, 900).r, 0.4F);                                // the first button
  EXPECT_GT(picture.GetColor(12, 610).r, picture.GetColor(12, 850).r + 0.2F);  // one that is locked

  using enum WindowEvent::Kind;
  const auto click = [&](Vector2 place) {
    for (const auto kind : {PointerDown, PointerUp}) panels.Take({.kind = kind, .position = place});
    run();
  };
  click({30, 920});
  EXPECT_EQ(page->back, 1);
  click({400, 850});
  EXPECT_EQ(page->gold, 150);
  click({270, 600});  // locked
  EXPECT_TRUE(panels.Take({.kind = Scroll, .position = {30, 920}}));
  EXPECT_FALSE(panels.Take({.kind = Scroll, .position = {2, 2}}));

  const auto press = [&](Key key) {
    for (const auto kind : {KeyDown, KeyUp}) panels.Take({.kind = kind, .key = key});
    run();
  };
  click({270, 515});
  press(Key::End);
  panels.Take({.kind = Text, .text = "x7"});
  run();
  EXPECT_EQ(page->name, "1.5007");
  for (const auto kind : {KeyDown, KeyUp, KeyDown, KeyUp}) panels.Take({.kind = kind, .key = Key::Backspace});
  run();
  EXPECT_EQ(page->name, "1.50") << "two strokes within one frame";

  const auto typeWithControl = [&](std::string_view letters) {
    panels.Take({.kind = KeyDown, .key = Key::Control});
    for (const char letter : letters) press(Key{letter});
    panels.Take({.kind = KeyUp, .key = Key::Control});
  };
  phone.SetClipboard("12");
  typeWithControl("vac");
  EXPECT_EQ(page->name, "1.5012");
  EXPECT_EQ(phone.GetClipboard(), "1.5012");
  press(Key::End);
  panels.Take({.kind = KeyDown, .key = Key::Shift});
  for (int i = 0; i < 2; ++i) press(Key::Left);
  panels.Take({.kind = KeyUp, .key = Key::Shift});
  typeWithControl("x");
  press(Key::Home);
  press(Key::Delete);
  typeWithControl("v");
  EXPECT_EQ(page->name, "12.50");
  panels.Take({.kind = KeyDown, .key = Key::Backspace});
  for (int i = 0; i < 9; ++i) run();
  EXPECT_EQ(page->name, ".50") << "a key that stays down repeats";
  panels.Take({.kind = KeyUp, .key = Key::Backspace});
  click({270, 440});
  typeWithControl("ac");
  EXPECT_EQ(phone.GetClipboard(), page->log) << "without the line breaks that are only seen";

  panels.Take({.kind = PointerDown, .position = {515, 800}});
  run();
  panels.Take({.kind = PointerMove, .position = {515, 700}});
  run();
  EXPECT_GT(page->scroll.y, 100);
  panels.Take({.kind = PointerUp, .position = {515, 700}});
  run();
  page->scroll = {};
  run();
  EXPECT_EQ(page->scroll.y, 0);
  click({400, 850});
  EXPECT_EQ(page->gold, 250);

  // Gone while somebody writes, it leaves the keyboard to the game.
  click({270, 515});
  EXPECT_TRUE(panels.Take({.kind = Text, .text = "8"}));
  page->SetEnabled(false);
  run();
  EXPECT_FALSE(panels.Take({.kind = Text, .text = "9"}));
}

}  // namespace
