#pragma once

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"

namespace GantryEngine {

class Graphic;
class RectTransform;

/// Shows the graphics and models below its node, through its own camera; later siblings cover earlier ones.
///
/// Every canvas is HEIGHT units high and as wide as the display's shape makes it. It gives its node this size
/// and the scale SCALE, whatever anybody else writes there, and lets an orthographic camera see exactly its
/// height. Disabled, it neither draws nor takes the pointer, while what stands below it goes on.
class Canvas final : public Component, public CanvasContent {
public:
  /// Of the display that the game is authored for, in canvas units.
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

  /// What nodes have from those above them.
  struct Inherited {
    Color tint = WHITE;
    bool grey = false;
    std::optional<Matrix> shift;        // of what a control shows smaller, in the world
    std::optional<Rect> world, pixels;  // nothing shows outside, in both measures
  };

  /// To the display as it is now.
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
