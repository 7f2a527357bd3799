#pragma once

// The one window of the client, and what the system tells about the display.
// Two backends: sdl/ for phones and desktops, null/ for tests, which has no more than a size and the events
// it is given.

#include <vector>

#include "engine/scene/Service.h"
#include "engine/window/WindowEvent.h"

namespace GantryEngine {

class Window {
public:
  virtual ~Window() = default;

  // The drawing surface in pixels, which "display height" means everywhere.
  virtual int GetWidth() const = 0;
  virtual int GetHeight() const = 0;

  /// Takes the events since the last call.
  virtual std::vector<WindowEvent> TakeEvents() = 0;

  /// Shows what was drawn.
  virtual void Present() = 0;

  /// Opens the on-screen keyboard where there is one; Text events come only between these two.
  virtual void StartTextInput() = 0;
  virtual void StopTextInput() = 0;

  /// The display's pixels per inch; 0 when unknown.
  virtual float GetDpi() const = 0;
};

/// The client's window: GetWindow().GetDpi() is the display's density.
inline Window& GetWindow() { return GetService<Window>(); }

}  // namespace GantryEngine
