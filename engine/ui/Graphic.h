#pragma once

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace GantryEngine {

/// The base of all that is seen on a canvas. It is built when it has changed, as triangles in the space of
/// its node, which the mesh effects on the node then alter. A node shows one graphic.
class Graphic : public RectComponent {
public:
  Color GetColor() const { return color; }
  void SetColor(Color value);
  /// None for the usual look.
  Ref<Material> GetMaterial() const { return material; }
  void SetMaterial(Ref<Material> value) { material = value; }

  /// Whether it stops the pointer: presses reach the nearest node at or above it that handles them.
  bool takesPointer = true;
  /// Whether a point of the node's space hits it.
  virtual bool Contains(Vector2 point) const { return GetRectTransform().GetRect().Contains(point); }

  /// Has its triangles built anew before it is next drawn.
  void Rebuild();

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<Graphic>& c);

protected:
  virtual void BuildMesh(CanvasMesh& built) = 0;
  /// What the triangles show; none is plain white.
  virtual Ref<Texture> GetTexture() const = 0;

private:
  friend class Canvas;
  friend class Canvases;

  void Build();

  Color color = WHITE;
  Ref<Material> material;
  CanvasMesh mesh;
  Rect bounds;           // of the mesh
  bool outdated = true;  // and, while active, known to the canvases, which will have it built
};

}  // namespace GantryEngine
