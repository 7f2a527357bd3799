/*
 * Builds two ready-made sets of backends, one that stands on the system and one that neither
 * shows, plays nor sends anything. Each is returned by value, so the caller owns its parts and can
 * replace some before passing the set on. In the system's set the graphics and panels are built
 * from the window, which therefore comes before them.
 */
#include "engine/Backends.h"

#include "engine/device/null/NullDevice.h"
#include "engine/device/sdl/SdlDevice.h"
#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/drawing/null/NullGraphicsDevice.h"
#include "engine/network/curl/CurlHttp.h"
#include "engine/network/enet/EnetUdp.h"
#include "engine/network/null/NullHttp.h"
#include "engine/network/null/NullUdp.h"
#include "engine/panels/imgui/ImGuiPanels.h"
#include "engine/panels/null/NullPanels.h"
#include "engine/sound/null/NullSoundDevice.h"
#include "engine/sound/openal/OpenALDevice.h"
#include "engine/window/null/NullWindow.h"
#include "engine/window/sdl/SdlWindow.h"

namespace GantryEngine {

Backends Backends::OfSystem(const std::string& windowTitle) {
  Backends backends;
  backends.window = std::make_unique<SdlWindow>(windowTitle);
  backends.device = std::make_unique<SdlDevice>();
  backends.http = std::make_unique<CurlHttp>();
  backends.udp = std::make_unique<EnetUdp>();
  // The window must exist by now, as it is dereferenced here and again for the panels. It lives on
  // the heap, so its address stays the same when the struct is moved.
  backends.graphics = std::make_unique<GlesGraphicsDevice>(*backends.window);
  backends.sound = OpenSoundDevice();
  backends.panels = MakeImGuiPanels(*backends.graphics, *backends.window);
  return backends;
}

Backends Backends::Headless(int width, int height) {
  Backends backends;
  backends.window = std::make_unique<NullWindow>(width, height);
  backends.device = std::make_unique<NullDevice>();
  backends.http = std::make_unique<NullHttp>();
  backends.udp = std::make_unique<NullUdp>();
  // Gets the same size as the window, so that the two agree about the display.
  backends.graphics = std::make_unique<NullGraphicsDevice>(width, height);
  backends.sound = std::make_unique<NullSoundDevice>();
  backends.panels = std::make_unique<NullPanels>();
  return backends;
}

}  // namespace GantryEngine
