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
  bool wheel = true;  // whether the mouse wheel moves it

  /// The scroll position from 0 to 1. It returns exactly what was set, as long as the content has not moved.
  float GetNormalizedPosition(Axis axis) const;
  void SetNormalizedPosition(Axis axis, float value);

  /// The content's velocity in canvas units per second, valid also right after a release.
  Vector2 GetVelocity() const { return velocity; }
  void StopMovement() { velocity = {}; }

  /// Refuses drags across its axis, so that scroll views can be nested.
  bool TakesDrag(Vector2 direction) const override;
  /// Stops the content. A press that does so is used up, and clicks nothing.
  void OnInitializePotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  /// Moves the content up to its ends, unless it is being dragged.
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
  /// The overscroll: how far the content has to move back to be within its limits.
  float GetExcess(Axis axis) const;
  void Shift(Axis axis, float distance);
  void Measure(Vector2 movement);
  void Glide(Axis axis, float seconds);

  Vector2 velocity;
  bool dragging = false;
  Vector2 grip;          // from the pointer to where the content would be without its ends
  Vector2 travelled;     // recent drag distance, older movement weighted less
  float travelTime = 0;  // the time that this distance took
  double measured = 0;   // the time of the last measurement

  struct Setting {
    float value, place, way;
  };
  std::optional<Setting> settings[2];  // what was set last, by axis
};

}  // namespace GantryEngine
