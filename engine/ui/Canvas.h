#pragma once

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

class Graphic;
class RectTransform;

/// Shows the graphics and models below its node, through its own camera; later siblings cover earlier ones.
///
/// Every canvas fills the screen and is at least 1080 by 1920 units large. It gives its node this size
/// and the scale SCALE, whatever anybody else writes there, and lets an orthographic camera see exactly its
/// height. Disabled, it neither draws nor takes the pointer, while what stands below it goes on.
class Canvas final : public Component, public CanvasContent {
public:
  /// The reference height that screens are authored for, in canvas units.
  static constexpr float HEIGHT = 1920;
  /// World units per canvas unit.
  static constexpr float SCALE = 1 / 177.362F;

  /// The height of every canvas on this screen, in canvas units: max(1920, 1080 ÷ aspect).
  static float GetHeight();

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

  /// The drawing state that nodes inherit from their ancestors.
  struct Inherited {
    Color tint = WHITE;
    bool grey = false;
    std::optional<Matrix> shift;        // the shrinking of a pressed control, in world space
    std::optional<Rect> world, pixels;  // the clip rectangle, in world units and in pixels
  };

  /// Resizes the canvas and its camera to the current screen.
  void Fit();
  /// The topmost graphic that takes the pointer at a pixel, or none.
  Graphic* GetGraphicAt(Vector2 pixel) const;
  Graphic* FindGraphic(Transform& place, Vector2 pixel) const;
  void Paint(CanvasPicture& picture, Transform& place, Inherited inherited) const;
  void Paint(CanvasPicture& picture, const Graphic& graphic, const Inherited& inherited) const;
  void Narrow(Inherited& inherited, const RectTransform& mask) const;

  Ref<Camera> camera;
};

}  // namespace GantryEngine
