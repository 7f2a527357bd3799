#pragma once

// A host that really draws, without a display server, for pictures of any scene:
//
//   PictureStage stage;
//   …build the scene…
//   stage.Run(2);
//   stage.Take().SavePng("scene.png");

#include <memory>

#include "engine/drawing/Drawing.h"
#include "engine/scene/Host.h"
#include "engine/window/Window.h"

class PictureStage {
public:
  /// The window's size stays that of the first stage in a program.
  explicit PictureStage(int width = 540, int height = 960);

  /// Frames of a sixtieth of a second.
  void Run(float seconds);
  /// What the window shows after one more frame.
  GantryEngine::Picture Take();

  std::unique_ptr<GantryEngine::Window> window;
  GantryEngine::Host host;
};
