/*
 * Once per frame the renderers advance, then the cameras draw in order of depth, each in a render
 * pass of its own. A camera that belongs to canvases draws those, any other draws the scene's
 * renderers through the draw list. That one list serves all cameras and is handed to the canvas
 * pictures too, so each use has to be finished before the next one starts.
 */
#include "engine/drawing/Drawing.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Renderer.h"
#include "engine/scene/Host.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

Drawing& AddDrawing(Host& host, std::unique_ptr<GraphicsDevice> device) {
  Drawing& drawing = host.Add<Drawing>(std::make_unique<Drawing>(std::move(device)));
  // The step keeps a reference, so the service has to live as long as the host runs frames.
  host.AddToFrame(FrameStep::Cameras, [&drawing] { drawing.DrawFrame(GetTime().GetDeltaTime()); });
  return drawing;
}

// The list creates its quad mesh on the device here and deletes it in its destructor, so the
// device must stay declared first: it is then built first and destroyed last.
Drawing::Drawing(std::unique_ptr<GraphicsDevice> given)
    : device(std::move(given)), uploads(*device), list(*device, uploads) {}

Rect Drawing::GetScreenRect() const {
  const auto windowWidth = float(device->GetWidth());
  const auto height = float(device->GetHeight());
  // With the default 3:4, a window of 1920 × 1080 gives a width of 810 and a left edge at 555.
  const float width = std::min(windowWidth, std::round(height * maxAspect));
  return {std::floor((windowWidth - width) / 2), 0, width, height};
}

float Drawing::GetHeightFactor() const {
  const Rect screen = GetScreenRect();
  // A screen of 900 × 2000 gives 18000 / 14400 = 1.25. A width under one pixel gives 1 instead of
  // a division by zero.
  return screen.width < 1 ? 1 : std::max(1.0F, screen.height * 9 / (screen.width * 16));
}

void Drawing::AddCanvas(CanvasContent& canvas) {
  canvases.push_back({&canvas, std::make_unique<CanvasPicture>(*device, uploads, list)});
}

void Drawing::RemoveCanvas(CanvasContent& canvas) {
  std::erase_if(canvases, [&canvas](const Canvas& known) { return known.content == &canvas; });
}

void Drawing::DrawFrame(float seconds) {
  for (Renderer* renderer : renderers) GetLog().Guard(renderer, [&] { renderer->Advance(seconds); });
  if (!rendering) return;

  device->StartCounting();
  // Sorting a copy leaves the list of cameras as it is, and the stable sort keeps its order among
  // equal depths.
  std::vector<Camera*> sorted = cameras;
  std::ranges::stable_sort(sorted, {}, &Camera::depth);
  ClearWindow(sorted);
  for (Camera* camera : sorted) GetLog().Guard(camera, [&] { Draw(*camera, 0, camera->GetPixelRect()); });
}

void Drawing::ClearWindow(const std::vector<Camera*>& sorted) {
  const Rect whole{0, 0, float(device->GetWidth()), float(device->GetHeight())};
  // A first camera that covers less than the window would leave old pixels around its area, so
  // only an exact match saves the extra pass.
  if (!sorted.empty() && sorted[0]->clear == Camera::Clear::Color && sorted[0]->GetPixelRect() == whole)
    return;
  device->Begin({.area = whole, .clearColor = Color{0, 0, 0, 1}, .viewProjection = {}});
  device->End();
}

void Drawing::Draw(const Camera& camera, unsigned target, Rect area) {
  // This also keeps a height of zero out of the division below.
  if (area.width < 1 || area.height < 1) return;
  const View view = camera.GetView(area.width / area.height);
  device->Begin({.target = target,
                 .area = area,
                 .clearColor = camera.clear == Camera::Clear::Color ? std::optional(camera.backgroundColor)
                                                                    : std::nullopt,
                 .clearDepth = camera.clear != Camera::Clear::Nothing,
                 .viewProjection = view.viewProjection,
                 .ambientLight = ambientLight});
  bool drawsCanvas = false;
  for (Canvas& canvas : canvases) {
    if (canvas.content->GetCamera().Get() != &camera) continue;
    // Set before the visibility test, so a camera whose canvases are all hidden draws nothing
    // rather than the scene.
    drawsCanvas = true;
    if (canvas.content->Visible())
      GetLog().Guard(&camera, [&] { canvas.picture->Draw(*canvas.content, view); });
  }
  if (!drawsCanvas) DrawScene(view, camera.drawnLayers);
  device->End();
}

void Drawing::DrawScene(const View& view, std::uint32_t layers) {
  list.Start(view);
  for (Renderer* renderer : renderers) {
    // The shift comes before the &: a mask of 4 lets only layer 2 through.
    if ((layers >> renderer->GetNode().GetLayer() & 1) == 0 || BelowCanvas(*renderer)) continue;
    GetLog().Guard(renderer, [&] { renderer->Draw(list); });
  }
  list.Finish();
}

bool Drawing::BelowCanvas(const Renderer& renderer) const {
  if (canvases.empty()) return false;
  // The walk starts at the renderer's own transform, so one on the canvas root itself counts as
  // below it.
  for (const Transform* place = &renderer.GetTransform(); place != nullptr; place = place->GetParent())
    for (const Canvas& canvas : canvases)
      if (&canvas.content->GetRoot() == place) return true;
  return false;
}

}  // namespace GantryEngine
