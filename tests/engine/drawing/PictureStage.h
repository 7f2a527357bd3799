#pragma once

// A host that really draws, without a display server, for pictures of any scene:
//
//   PictureStage stage;
//   …build the scene…
//   stage.Run(2);
//   stage.Take().SavePng("scene.png");

#include <cstdlib>
#include <memory>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/scene/Host.h"
#include "engine/window/sdl/SdlWindow.h"

namespace GantryEngine {

class PictureStage {
public:
  /// Without a display the window keeps the size of the first stage in a program.
  explicit PictureStage(int width = 540, int height = 960) : window(OpenWindow(width, height)) {
    AddDrawing(host, std::make_unique<GlesGraphicsDevice>(*window));
  }

  /// Frames of a sixtieth of a second.
  void Run(float seconds) {
    for (int i = int(seconds * 60); i > 0; --i) host.RunFrame(1 / 60.0F);
  }
  /// What the window shows after one more frame.
  Picture Take() {
    host.RunFrame(1 / 60.0F);
    return GetDrawing().GetDevice().Read(0, window->GetWidth(), window->GetHeight());
  }

private:
  static std::unique_ptr<Window> OpenWindow(int width, int height) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    return std::make_unique<SdlWindow>("Pictures", width, height);
  }

  std::unique_ptr<Window> window;

public:
  Host host;
};

/// The mean of a square; places and sizes are parts of the picture's width and height.
inline Color Average(const Picture& picture, float x, float y, float size = 0.01F) {
  Color sum{0, 0, 0, 0};
  int count = 0;
  for (int row = int((y - size) * float(picture.height)); row <= int((y + size) * float(picture.height));
       ++row) {
    for (int column = int((x - size) * float(picture.width));
         column <= int((x + size) * float(picture.width)); ++column) {
      const Color pixel = picture.GetColor(column, row);
      sum = {sum.r + pixel.r, sum.g + pixel.g, sum.b + pixel.b, sum.a + pixel.a};
      ++count;
    }
  }
  const float share = 1 / float(count);
  return sum * Color{share, share, share, share};
}

}  // namespace GantryEngine
