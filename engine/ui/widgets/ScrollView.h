#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerEvent.h"

namespace GantryEngine {

/// Shows a part of a larger content, which the player drags. Let go of, the content glides on and comes to
/// rest; pulled over its end, it comes back. What stands outside the node's rectangle is clipped, models
/// included.
///
/// Code may move the content, too. Positions are parts of the way that it can go: 0 is the left or lower end,
/// 1 the right or upper one. Content that fits stands at its left and upper end.
class ScrollView final : public RectComponent, public DragHandler, public ScrollHandler {
public:
  Ref<RectTransform> content;
  bool horizontal = false;
  bool vertical = true;

  /// Reads back exactly what was set, as long as nothing moves the content.
  float GetNormalizedPosition(Axis axis) const;
  void SetNormalizedPosition(Axis axis, float value);

  /// Of the content, in canvas units a second; also right after the player let it go.
  Vector2 GetVelocity() const { return velocity; }
  void StopMovement() { velocity = {}; }

  /// A drag across its axis is for another one, such as pages with lists inside.
  bool TakesDrag(Vector2 direction) const override;
  void OnInitializePotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  static void Describe(Class<ScrollView>& c);

private:
  bool Moves(Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
  /// Where the content lies along an axis, in the space of this node.
  struct Extent {
    float low, high;      // of the content
    float start, length;  // of the view

    float GetWay() const { return high - low - length; }
  };
  Extent GetExtent(Axis axis) const;
  /// How far the content has to go back to where it may rest.
  float GetExcess(Axis axis) const;
  void Shift(Axis axis, float distance);
  void Measure(Vector2 movement);
  void Glide(Axis axis, float seconds);

  Vector2 velocity;
  bool dragging = false;
  Vector2 grip;          // from the pointer to where the content would be without its ends
  Vector2 travelled;     // while the player drags, what is long ago counting less
  float travelTime = 0;  // in which it did
  double measured = 0;   // when

  struct Setting {
    float value, place, way;
  };
  std::optional<Setting> settings[2];  // what was set last, by axis
};

}  // namespace GantryEngine
