#pragma once

// The fixture for tests of screens and popups: a headless game with the UI root, and a finger.
//
//   class PopupsTest : public UITest {
//   protected:
//     PopupsTest() : UITest({Game::RegisterModel, Game::RegisterCommonUI}) {}
//   };
//   const auto popup = MessagePopup::Show("TID_exit", "TID_sure", {}, {}, MessageButton::YesNo);
//   Pass(0.5);
//   Tap(*popup, "Frame/Buttons/Yes");

#include <fstream>

#include "tests/foundation/HeadlessTest.h"
#include "ui/framework/RegisterUIFramework.h"
#include "ui/framework/UIManager.h"

class UITest : public HeadlessTest {
protected:
  using Files = std::map<std::string, std::string>;

  /// With the game's resources. `floors` are the Register functions above the UI framework that the test
  /// needs.
  explicit UITest(std::initializer_list<GantryEngine::RegisterFunction> floors = {})
      : HeadlessTest(floors), ui(PlaceUIRoot()) {}
  /// With the test's own resources instead, by the names of their files.
  UITest(std::initializer_list<GantryEngine::RegisterFunction> floors, const Files& files)
      : HeadlessTest(WithoutResources(), floors, GantryEngine::Backends::Headless(1080, 1920)) {
    const auto own = folder / "resources";
    create_directories(own / "Managers");
    copy_file(GantryEngine::Resources::FindFolder() / "Managers/UIRoot.template",
              own / "Managers/UIRoot.template");
    for (const auto& [name, text] : files) {
      create_directories((own / name).parent_path());
      std::ofstream(own / name) << text;
    }
    GantryEngine::AddResources(host, own);
    ui = PlaceUIRoot();
  }

  void Step() { host.RunFrame(1 / 60.0F); }

  /// The node at a path below a component's node; throws when there is none.
  static GantryEngine::SceneNode& NodeAt(const GantryEngine::Component& top, const std::string& path) {
    const GantryEngine::Transform* found = top.GetTransform().Find(path);
    if (found == nullptr) throw Solvane::KeyNotFoundException(path);
    return found->GetNode();
  }
  /// The pixel at which the middle of a node is seen.
  static GantryEngine::Vector2 PixelOf(GantryEngine::SceneNode& node) {
    const auto& rect = GantryEngine::RectTransform::Of(node);
    const auto middle = rect.GetRect().GetCenter();
    const auto camera = node.GetComponentInParents<GantryEngine::Canvas>()->GetCamera();
    const auto pixel = camera->WorldToScreen(rect.PointToWorld({middle.x, middle.y, 0}));
    return {pixel.x, pixel.y};
  }

  // The finger; each step takes a frame. It meets what the player's would: blockers and covered buttons
  // count.
  void Press(GantryEngine::Vector2 pixel) { Touch(GantryEngine::WindowEvent::Kind::PointerDown, pixel); }
  void Move(GantryEngine::Vector2 pixel) { Touch(GantryEngine::WindowEvent::Kind::PointerMove, pixel); }
  void Release() { Touch(GantryEngine::WindowEvent::Kind::PointerUp, finger); }
  void Tap(GantryEngine::Vector2 pixel) {
    Press(pixel);
    Release();
  }
  void Tap(const GantryEngine::Component& top, const std::string& path) { Tap(PixelOf(NodeAt(top, path))); }

  /// Presses the escape key for a frame.
  void PressEscape() {
    using Kind = GantryEngine::WindowEvent::Kind;
    for (const Kind kind : {Kind::KeyDown, Kind::KeyUp})
      window.events.push_back({.kind = kind, .key = GantryEngine::Key::Escape});
    Step();
  }

  /// The canvases from the bottom, each with its depth and nodes: "10: Main | 11: Quit Blocker Sure". A
  /// canvas that is not drawn stands in brackets.
  std::string DescribeCanvases() const {
    std::string all;
    for (const Solvane::UICanvas* canvas : ui->GetCanvasManager().GetCanvases()) {
      std::string text = std::to_string(int(canvas->GetCanvas().GetCamera()->depth)) + ":";
      for (const GantryEngine::Transform* child : canvas->GetTransform().GetChildren()) {
        const GantryEngine::SceneNode& node = child->GetNode();
        if (canvas->Holds(child) || (node.GetName() == "Blocker" && node.Active()))
          text += " " + node.GetName();
      }
      all += (all.empty() ? "" : " | ") + (canvas->GetCanvas().Enabled() ? text : "(" + text + ")");
    }
    return all;
  }

  GantryEngine::Ref<Solvane::UIManager> ui;

private:
  static GantryEngine::Ref<Solvane::UIManager> PlaceUIRoot() {
    GantryEngine::RegisterOnce({Solvane::RegisterUIFramework});
    Place("Managers/UIRoot");
    return Solvane::UIManager::Instance();
  }
  void Touch(GantryEngine::WindowEvent::Kind kind, GantryEngine::Vector2 pixel) {
    finger = pixel;
    window.events.push_back({.kind = kind, .touch = true, .position = pixel});
    Step();
  }

  GantryEngine::Vector2 finger;
};
