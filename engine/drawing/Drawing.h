#pragma once

// The drawing service: it knows everything in the scene that can be drawn and lets the cameras draw it on a
// device. Until it is given another one, that is the null device, which counts draw calls and shows nothing.

#include <memory>
#include <vector>

#include "engine/drawing/CanvasPicture.h"
#include "engine/drawing/GraphicsDevice.h"

namespace GantryEngine {

class Drawing {
public:
  static Drawing& Instance();

  void SetDevice(std::unique_ptr<GraphicsDevice> value);
  GraphicsDevice& GetDevice() { return *device; }

  /// The flat light on everything lit.
  Color GetAmbientLight() const { return ambientLight; }
  void SetAmbientLight(Color value) { ambientLight = value; }

  // A canvas is known from its creation to its end, also while it is switched off.
  void AddCanvas(CanvasContent& canvas);
  void RemoveCanvas(CanvasContent& canvas);

  /// Moves particles and trails on by a frame's scaled time.
  void Advance(float seconds);
  /// Lets every camera draw, the lowest depth first.
  void DrawFrame();

private:
  friend class Camera;
  friend class Renderer;

  std::unique_ptr<GraphicsDevice> device;
  Color ambientLight = WHITE;
  std::vector<Camera*> cameras;
  std::vector<Renderer*> renderers;
  std::vector<CanvasContent*> canvases;
};

}  // namespace GantryEngine
