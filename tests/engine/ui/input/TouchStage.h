#pragma once

// A screen of 1080 by 1920 pixels, one for each canvas unit, that a recorded finger touches:
//
//   TouchStage stage;
//   stage.Add("Button", {100, 100, 200, 80});
//   stage.Play("press 150 150, move 400 150, release");
//
// Every step is a frame. "press", "move" and "release" belong to the first finger, "press2" and so on to the
// second; "wait" is a frame in which nothing happens, and "rest" a long one, of 0.61 s unless it says "rest
// 0.3".

#include <sstream>

#include "engine/StartEngine.h"
#include "engine/drawing/Drawing.h"
#include "engine/scene/Host.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/Input.h"
#include "engine/window/null/NullWindow.h"
#include "tests/engine/RegisterOnce.h"

namespace GantryEngine {

class TouchStage {
public:
  explicit TouchStage(Backends backends = Backends::Headless())
      : window(dynamic_cast<NullWindow&>(*backends.window)) {
    RegisterOnce({RegisterEngine});
    AddEngine(host, std::move(backends));
    AddResources(host);
    events = SceneNode::Create("Events")->AddComponent<EventSystem>();
    canvas = AddCanvas("Canvas", 0);
  }

  Ref<Canvas> AddCanvas(const std::string& name, float depth) {
    const auto camera = SceneNode::Create(name + " camera")->AddComponent<Camera>();
    camera->GetTransform().SetPosition({0, 0, -10});
    camera->orthographic = true;
    camera->depth = depth;
    const auto added = SceneNode::Create(name)->AddComponent<Canvas>();
    added->SetCamera(camera);
    return added;
  }

  /// An image at a place of the display.
  RectTransform& Add(const std::string& name, Rect place, Transform* parent = nullptr) {
    if (parent == nullptr) parent = &canvas->GetTransform();
    RectTransform& rect = RectTransform::Of(*SceneNode::Create(name, parent));
    rect.SetOwnSize({place.width, place.height});
    rect.SetPosition(GetWorldPoint(place.GetCenter()));
    rect.GetNode().AddComponent<Image>();
    return rect;
  }
  Vector3 GetWorldPoint(Vector2 pixel) const {
    return Vector3{pixel.x - 540, pixel.y - 960, 0} * Canvas::SCALE;
  }

  void Play(const std::string& recording) {
    std::istringstream steps(recording);
    for (std::string step; std::getline(steps, step, ',');) {
      std::istringstream words(step);
      std::string what;
      words >> what;
      const bool rests = what == "rest";
      float seconds = 1 / 60.0F;
      if (rests && !(words >> seconds)) seconds = 0.61F;
      const int finger = what.back() == '2' ? 1 : 0;
      if (finger == 1) what.pop_back();
      if (Vector2 place; words >> place.x >> place.y) fingers[finger] = place;
      const auto kind = what == "press"     ? WindowEvent::Kind::PointerDown
                        : what == "release" ? WindowEvent::Kind::PointerUp
                                            : WindowEvent::Kind::PointerMove;
      if (what != "wait" && !rests)
        window.events.push_back(
            {.kind = kind, .pointer = finger, .touch = true, .position = fingers[finger]});
      host.RunFrame(seconds);
    }
  }
  void Press(Key key) {
    window.events.push_back({.kind = WindowEvent::Kind::KeyDown, .key = key});
    window.events.push_back({.kind = WindowEvent::Kind::KeyUp, .key = key});
    host.RunFrame(1 / 60.0F);
  }
  void Write(const std::string& text) {
    window.events.push_back({.kind = WindowEvent::Kind::Text, .text = text});
    host.RunFrame(1 / 60.0F);
  }

  NullWindow& window;
  Host host;
  Ref<EventSystem> events;
  Ref<Canvas> canvas;

private:
  Vector2 fingers[2];
};

}  // namespace GantryEngine
