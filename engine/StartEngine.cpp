/*
 * Assembles the engine in steps: its classes go into a registry, the backends and the services on
 * top of them into a host, and then a folder's resources with a loader for each kind of file. The
 * last step reads the screen's size from the drawing service, so the host must have its services
 * by then.
 */
#include "engine/StartEngine.h"

#include "engine/animation/Animation.h"
#include "engine/animation/AnimationResources.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/DrawingResources.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneTypes.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundResources.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/UIResources.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/widgets/Widgets.h"

namespace GantryEngine {

void RegisterEngine(Registry& registry) {
  RegisterScene(registry);
  RegisterAnimation(registry);
  RegisterDrawing(registry);
  RegisterSound(registry);
  RegisterUI(registry);
  RegisterWidgets(registry);
}

void AddEngine(Host& host, Backends backends) {
  // The host takes the window over, so the input below is given the reference that comes back.
  Window& window = host.Add(std::move(backends.window));
  host.Add(std::move(backends.device));
  AddHttp(host, std::move(backends.http));
  host.Add(std::move(backends.udp));
  AddDrawing(host, std::move(backends.graphics));
  AddInput(host, window);  // before the canvases, which fit to the size that the window then has
  AddUI(host);
  AddAnimation(host);
  AddSound(host, std::move(backends.sound));
  AddPanels(host, std::move(backends.panels));
}

// The height is cut to a whole number: a screen of 2400 with a height factor of 1.25 gives 1920.
// Drawing and UI kinds get the same number.
Resources& AddResources(Host& host, const std::filesystem::path& folder) {
  // A tall screen shows more canvas units, not larger ones.
  const int displayHeight = int(GetDrawing().GetScreenRect().height / GetDrawing().GetHeightFactor());
  Resources& resources = host.Add(std::make_unique<Resources>(folder));
  AddAnimationKinds(resources);
  AddDrawingKinds(resources, displayHeight);
  AddSoundKinds(resources);
  AddUIKinds(resources, displayHeight);
  return resources;
}

}  // namespace GantryEngine
