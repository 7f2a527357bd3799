#pragma once

// The drawing service: it knows everything in the scene that can be drawn and lets the cameras draw it. main
// and tests start it with
//
//   AddDrawing(host, std::make_unique<NullGraphicsDevice>());

#include <memory>
#include <vector>

#include "engine/drawing/CanvasPicture.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Uploads.h"
#include "engine/scene/Service.h"

namespace GantryEngine {

class Host;

class Drawing {
public:
  explicit Drawing(std::unique_ptr<GraphicsDevice> device);

  /// While it is false, frames still move particles and trails on, but no camera draws.
  bool rendering = true;

  GraphicsDevice& GetDevice() { return *device; }
  Uploads& GetUploads() { return uploads; }

  /// The game's part of the window, in pixels: all of it, or a centred area when the window is wider than
  /// 3:4.
  Rect GetScreenRect() const;
  /// Sets the widest shape of that area, as width ÷ height.
  void SetMaxAspect(float value) { maxAspect = value; }
  /// How much taller the screen is than 9:16, at least 1. Canvases and perspective cameras show that much
  /// more height, so that they lose no width.
  float GetHeightFactor() const;

  /// The flat light on everything that is lit.
  void SetAmbientLight(Color value) { ambientLight = value; }

  // A canvas is known from its creation to its end, also while it is switched off.
  void AddCanvas(CanvasContent& canvas);
  void RemoveCanvas(CanvasContent& canvas);

  /// Moves particles and trails on, then lets every camera draw, the lowest depth first.
  void DrawFrame(float seconds);

private:
  friend class Camera;
  friend class Renderer;

  struct Canvas {
    CanvasContent* content;
    std::unique_ptr<CanvasPicture> picture;
  };

  /// Clears the window, unless the first camera will.
  void ClearWindow(const std::vector<Camera*>& sorted);
  void Draw(const Camera& camera, unsigned target, Rect area);
  void DrawScene(const View& view, std::uint32_t layers);
  bool BelowCanvas(const Renderer& renderer) const;

  std::unique_ptr<GraphicsDevice> device;
  Uploads uploads;
  DrawList list;
  Color ambientLight = WHITE;
  float maxAspect = 3.0F / 4;
  std::vector<Camera*> cameras;
  std::vector<Renderer*> renderers;
  std::vector<Canvas> canvases;
};

inline Drawing& GetDrawing() { return GetService<Drawing>(); }

/// Adds the drawing service to a host and its frames.
Drawing& AddDrawing(Host& host, std::unique_ptr<GraphicsDevice> device);

}  // namespace GantryEngine
