#pragma once

#include <memory>
#include <string>

#include "engine/device/Device.h"
#include "engine/drawing/GraphicsDevice.h"
#include "engine/network/Http.h"
#include "engine/network/Udp.h"
#include "engine/panels/Panels.h"
#include "engine/sound/SoundDevice.h"
#include "engine/window/Window.h"

namespace GantryEngine {

/// What the engine's services stand on. Take one of the two sets, replace what should differ, and hand it to
/// AddEngine.
struct Backends {
  /// The real window, loudspeaker and so on. Throws a Solvane::Exception when there is no display.
  static Backends OfSystem(const std::string& windowTitle);
  /// The null backends: nothing is seen or heard, and the display has this many pixels.
  static Backends Headless(int width = 1080, int height = 1920);

  std::unique_ptr<Window> window;
  std::unique_ptr<Device> device;
  std::unique_ptr<Http> http;
  std::unique_ptr<Udp> udp;
  std::unique_ptr<GraphicsDevice> graphics;
  std::unique_ptr<SoundDevice> sound;  // null when the system has no output
  std::unique_ptr<Panels> panels;
};

}  // namespace GantryEngine
