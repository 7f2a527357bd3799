/*
 * Sets up a host that draws with GLES into an offscreen SDL window and reads the pixels back. The
 * driver variable must be set before the window is made, since SDL looks at it when video starts.
 */
#include "tests/engine/drawing/PictureStage.h"

#include <cstdlib>

#include "engine/drawing/gles/GlesGraphicsDevice.h"
#include "engine/window/sdl/SdlWindow.h"

using namespace GantryEngine;

PictureStage::PictureStage(int width, int height) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  window = std::make_unique<SdlWindow>("Pictures", width, height);
  AddDrawing(host, std::make_unique<GlesGraphicsDevice>(*window));
}

void PictureStage::Run(float seconds) {
  for (int i = int(seconds * 60); i > 0; --i) host.RunFrame(1 / 60.0F);
}

Picture PictureStage::Take() {
  host.RunFrame(1 / 60.0F);
  return GetDrawing().GetDevice().Read(0, window->GetWidth(), window->GetHeight());
}
