#pragma once

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

template <class T>
class Class;

/// Shows the graphics and models below its node, through its own camera; later siblings cover earlier ones.
///
/// Every canvas is HEIGHT units high and as wide as the display's shape makes it. It gives its node this size
/// and the scale SCALE, whatever anybody else writes there, and lets an orthographic camera see exactly its
/// height. Disabled, it neither draws nor takes the pointer, while what stands below it goes on.
class Canvas final : public Component, public CanvasContent {
public:
  /// The display that the game is authored for, in canvas units.
  static constexpr float HEIGHT = 1920;
  /// World units a canvas unit.
  static constexpr float SCALE = 1 / 177.362F;

  Ref<Camera> GetCamera() const override { return camera; }
  void SetCamera(Ref<Camera> value);

  void OnCreate() override;
  void OnDestroy() override;
  static void Describe(Class<Canvas>& c);

  const Transform& GetRoot() const override { return GetTransform(); }
  bool Visible() const override { return ActiveAndEnabled(); }
  void Paint(CanvasPicture& picture) override;

private:
  friend class Canvases;

  /// To the display as it is now.
  void Fit();

  Ref<Camera> camera;
};

}  // namespace GantryEngine
