#pragma once

#include <optional>

#include "base/Enumeration.h"
#include "engine/scene/Transform.h"

namespace GantryEngine {

class Camera;
class CanvasGroup;
class ContentSize;
class Graphic;
class LayoutSize;
class LayoutGroup;
class RectMask;
class SceneNode;

enum class Axis { Horizontal, Vertical };
constexpr auto EnumTable(Axis) {
  return Solvane::EnumMembers<Axis>({{"Horizontal", Axis::Horizontal}, {"Vertical", Axis::Vertical}});
}
/// A vector's component along an axis.
constexpr float& Along(Axis axis, Vector2& vector) { return axis == Axis::Horizontal ? vector.x : vector.y; }
constexpr float Along(Axis axis, const Vector2& vector) {
  return axis == Axis::Horizontal ? vector.x : vector.y;
}

/// The place of a UI node: a rectangle that hangs on its parent's one. The result of every change can be read
/// at once, here and below.
///
/// The anchors are two points of the parent's rectangle, as parts of its size. The size is what lies between
/// them plus `ownSize`, and the pivot, a point of this rectangle, stands `offset` away from the same point
/// between the anchors. In the space of the node the pivot is the origin.
class RectTransform final : public Transform {
public:
  /// The RectTransform of a node, added if it has none.
  static RectTransform& Of(SceneNode& node);
  /// Downcasts a transform; null when it is a plain one.
  static RectTransform* From(Transform* place);

  Vector2 GetAnchorMin() const { return anchorMin; }
  Vector2 GetAnchorMax() const { return anchorMax; }
  Vector2 GetPivot() const { return pivot; }
  Vector2 GetOffset() const { return offset; }
  Vector2 GetOwnSize() const { return ownSize; }
  void SetAnchorMin(Vector2 value);
  void SetAnchorMax(Vector2 value);
  /// Sets the pivot and keeps the offset, so the rectangle moves.
  void SetPivot(Vector2 value);
  void SetOffset(Vector2 value);
  void SetOwnSize(Vector2 value);

  /// The rectangle in the node's local space.
  Rect GetRect() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
  Vector2 GetSize() const { return size; }
  /// Sets the size along one axis and keeps the anchors.
  void SetSize(Axis axis, float value);

  /// Projects a window pixel through a camera onto the node's plane, in local space. None when the ray misses
  /// the plane or the rectangle is scaled to nothing.
  std::optional<Vector2> GetPointAt(Vector2 pixel, const Camera& camera) const;

  void SetLocalPosition(Vector3 value) override;
  void SetLocalScale(Vector3 value) override;

  void OnEnable() override { InvalidateLayout(); }
  void OnDisable() override { InvalidateLayout(); }
  static void Describe(Class<RectTransform>& c);

  /// A cache of the node's UI components, which register here while they are active.
  struct Parts {
    Ref<Graphic> graphic;
    Ref<CanvasGroup> group;
    Ref<RectMask> mask;
    Ref<LayoutGroup> layout;
    Ref<LayoutSize> layoutSize;
    Ref<ContentSize> contentSize;
    /// A control's visual feedback on the graphics at and below its node. It affects neither layout nor hit
    /// tests.
    struct Look {
      Color tint = WHITE;
      bool grey = false;
      float scale = 1;
    } look;
  };
  Parts parts;

  /// Schedules a new pass of the layout that this rectangle is part of.
  void InvalidateLayout();

protected:
  void OnParentChanged() override;
  void OnChildrenChanged() override { InvalidateLayout(); }

private:
  friend class Canvas;
  friend class Canvases;

  /// Sets and locks the size and scale of a canvas's node.
  void FitToDisplay(Vector2 canvasSize, float scale);
  /// Where the pivot stands with an offset of zero, in the parent's space.
  Vector2 GetReference() const;
  /// Recomputes the size and the local position.
  void Update();
  /// Passes a change of size or pivot on to the graphic, the layout and the children.
  void Reshaped();

  Vector2 anchorMin{0.5F, 0.5F}, anchorMax{0.5F, 0.5F}, pivot{0.5F, 0.5F};
  Vector2 offset, ownSize{100, 100};
  Vector2 size{100, 100};
  bool placed = false;          // false until it has taken over the place of the plain transform
  bool canvas = false;          // see FitToDisplay
  bool layoutOutdated = false;  // queued in Canvases for a layout pass
};

/// The base of components that need a rectangle: their node has one from the moment it has them.
class RectComponent : public Component {
public:
  RectTransform& GetRectTransform() const { return static_cast<RectTransform&>(GetTransform()); }
  void OnAdded() override { RectTransform::Of(GetNode()); }
};

}  // namespace GantryEngine
