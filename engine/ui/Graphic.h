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
  /// The graphic's material; none for the default one.
  Ref<Material> GetMaterial() const { return material; }
  void SetMaterial(Ref<Material> value) { material = value; }

  /// Whether the graphic is a pointer target. Events go to the nearest handler at or above its node.
  bool takesPointer = true;
  /// Hit test for a point in the node's local space.
  virtual bool Contains(Vector2 point) const { return GetRectTransform().GetRect().Contains(point); }

  /// Invalidates the mesh, which is rebuilt before the next draw.
  void Rebuild();

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(Class<Graphic>& c);

protected:
  virtual void BuildMesh(CanvasMesh& built) = 0;
  /// The mesh's texture; none is plain white.
  virtual Ref<Texture> GetTexture() const = 0;

private:
  friend class Canvas;
  friend class Canvases;

  void Build();

  Color color = WHITE;
  Ref<Material> material;
  CanvasMesh mesh;
  Rect bounds;           // of the mesh
  bool outdated = true;  // while active, also queued in Canvases for a rebuild
};

}  // namespace GantryEngine
