#pragma once

#include <cstdint>
#include <string>

#include "engine/window/Window.h"
#include "engine/window/sdl/Composition.h"

struct SDL_TouchFingerEvent;

namespace GantryEngine {

struct Picture;

/// A window with an OpenGL ES 3.0 context, which is the current one of the main thread.
///
/// The system's window stays until the process ends, and the next SdlWindow takes it over: closing it unloads
/// parts of the graphics driver, whose memory the leak checker then reports as lost.
class SdlWindow final : public Window {
public:
  /// Without a size it fills a phone's display, and has the shape of a phone on a desktop. Throws a
  /// Solvane::Exception when the system has no display or no graphics to offer.
  explicit SdlWindow(const std::string& title, int width = 0, int height = 0);
  ~SdlWindow() override;

  /// Moves the window to the left or the right of the display's middle, so that two of them fit side by side.
  void MoveAside(bool toTheRight);
  /// Sets the picture that task bars show for the window.
  void SetIcon(const Picture& picture);

  int GetWidth() const override;
  int GetHeight() const override;
  std::vector<WindowEvent> TakeEvents() override;
  /// Translates one SDL event. TakeEvents does so with each that waits.
  void Take(const SDL_Event& event, std::vector<WindowEvent>& events);
  void Present() override;
  void StartTextInput() override;
  void StopTextInput() override;
  float GetDpi() const override;

private:
  /// A point in pixels from the lower left. The mouse counts in the window's own units, from the upper left.
  Vector2 GetMousePosition(int x, int y) const;
  WindowEvent TakeTouch(const SDL_TouchFingerEvent& touch);
  /// The number of a finger: the lowest one that is free when it comes down.
  int GetFinger(std::int64_t id);

  std::vector<std::int64_t> fingers;
  bool paused = false;
  Composition composition;
};

}  // namespace GantryEngine
