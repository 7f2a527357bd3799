/*
 * Serves as a window without a display: events that Resize or a caller puts in the public list
 * wait there in order until TakeEvents.
 */
#pragma once

#include <utility>

#include "engine/window/Window.h"

namespace GantryEngine {

/// Has a size and hands on the events that it is given.
class NullWindow final : public Window {
public:
  explicit NullWindow(int width = 1080, int height = 1920) : width(width), height(height) {}

  int GetWidth() const override { return width; }
  int GetHeight() const override { return height; }
  // Sets the size before it queues the event, which carries none: its reader asks the window.
  void Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    events.push_back({.kind = WindowEvent::Kind::Resize});
  }

  // Leaves an empty list behind, so each event is handed out once.
  std::vector<WindowEvent> TakeEvents() override { return std::exchange(events, {}); }
  void Present() override {}
  void StartTextInput() override { textInput = true; }
  void StopTextInput() override { textInput = false; }

  float GetDpi() const override { return 0; }

  std::vector<WindowEvent> events;
  bool textInput = false;

private:
  int width, height;
};

}  // namespace GantryEngine
