#pragma once

#include "engine/drawing/CanvasPicture.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

namespace GantryEngine {

template <class T>
class Class;

/// The base of all that is seen on a canvas. It is built when it has changed, as triangles in the space of
/// its node, which the enabled mesh effects on the node then alter in their order.
class Graphic : public Component {
public:
  Color GetColor() const { return color; }
  void SetColor(Color value);
  /// None for the usual look.
  Ref<Material> GetMaterial() const { return material; }
  void SetMaterial(Ref<Material> value) { material = value; }

  RectTransform& GetRectTransform() const { return static_cast<RectTransform&>(GetTransform()); }

  /// Whether it stops the pointer: presses reach the nearest node at or above it that handles them.
  bool takesPointer = true;
  /// Whether a point of the node's space hits it.
  virtual bool Contains(Vector2 point) const { return GetRectTransform().GetRect().Contains(point); }

  /// Has its triangles built anew before it is next drawn.
  void Rebuild();

  void OnCreate() override;
  void OnEnable() override;
  static void Describe(Class<Graphic>& c);

protected:
  virtual void BuildMesh(CanvasMesh& built) = 0;
  /// What the triangles show; none is plain white.
  virtual Ref<Texture> GetTexture() const { return nullptr; }

private:
  friend class Canvas;
  friend class Canvases;

  Color color = WHITE;
  Ref<Material> material;
  CanvasMesh mesh;
  bool waiting = false;  // to be built
};

}  // namespace GantryEngine
