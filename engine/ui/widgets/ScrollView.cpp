#include "engine/ui/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"
#include "engine/ui/RectMask.h"

namespace GantryEngine {

namespace {

constexpr Axis AXES[] = {Axis::Horizontal, Axis::Vertical};

/// Past its end the content follows the finger less and less, and never farther than the view is long.
constexpr float FIRMNESS = 0.55F;
float Resist(float pulled, float length) {
  return pulled * FIRMNESS * length / (length + FIRMNESS * std::abs(pulled));
}
/// How far it was pulled to stand so far out.
float Unresist(float excess, float length) {
  excess = std::clamp(excess, -0.9F * length, 0.9F * length);
  return excess * length / (FIRMNESS * (length - std::abs(excess)));
}

}  // namespace

// --- Where the content is ---

ScrollView::Extent ScrollView::GetExtent(Axis axis) const {
  const Rect shape = content->GetRect();
  Vector3 low{shape.x, shape.y, 0};
  Vector3 high{shape.GetXMax(), shape.GetYMax(), 0};
  // Not by way of the world, so that nothing above changes the result, not even by a rounding.
  for (const Transform* place = content.Get(); place != nullptr && place != &GetTransform();
       place = place->GetParent()) {
    const Matrix up =
        Matrix::Place(place->GetLocalPosition(), place->GetLocalRotation(), place->GetLocalScale());
    low = up.MultiplyPoint(low);
    high = up.MultiplyPoint(high);
  }
  const Rect view = GetRectTransform().GetRect();
  return axis == Axis::Horizontal ? Extent{low.x, high.x, view.x, view.width}
                                  : Extent{low.y, high.y, view.y, view.height};
}

float ScrollView::GetExcess(Axis axis) const {
  const Extent extent = GetExtent(axis);
  const float toLow = extent.start - extent.low;
  const float toHigh = extent.start + extent.length - extent.high;
  if (extent.GetWay() <= 0) return axis == Axis::Horizontal ? toLow : toHigh;
  return std::min(toLow, 0.0F) + std::max(toHigh, 0.0F);
}

void ScrollView::Shift(Axis axis, float distance) {
  Vector2 position = content->GetOffset();
  Along(axis, position) += distance;
  content->SetOffset(position);
}

float ScrollView::GetNormalizedPosition(Axis axis) const {
  const Extent extent = GetExtent(axis);
  const auto& set = settings[int(axis)];
  if (set && set->place == extent.low && set->way == extent.GetWay()) return set->value;
  if (extent.GetWay() <= 0) return axis == Axis::Horizontal ? 0 : 1;
  return (extent.start - extent.low) / extent.GetWay();
}

void ScrollView::SetNormalizedPosition(Axis axis, float value) {
  const Extent extent = GetExtent(axis);
  Along(axis, velocity) = 0;
  if (extent.GetWay() > 0) Shift(axis, extent.start - value * extent.GetWay() - extent.low);
  const Extent reached = GetExtent(axis);
  settings[int(axis)] = {value, reached.low, reached.GetWay()};
}

// --- In the player's hand ---

bool ScrollView::TakesDrag(Vector2 direction) const {
  return std::abs(direction.x) > std::abs(direction.y) ? horizontal : vertical;
}

void ScrollView::OnInitializePotentialDrag(PointerEvent& event) {
  constexpr float creeping = 60;  // canvas units a second; what is slower looks at rest
  if (velocity.GetMagnitude() > creeping) event.used = true;
  StopMovement();
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  // From where the pointer was a frame ago, so that the quickest flick moves it, too.
  PointerEvent before = event;
  before.position = event.position - event.movement;
  const auto point = before.GetPointOn(GetRectTransform());
  if (!point) return;
  dragging = true;
  grip = content->GetOffset() - *point;
  for (const Axis axis : AXES) {
    const float excess = GetExcess(axis);
    Along(axis, grip) += excess - Unresist(excess, GetExtent(axis).length);
  }
  StopMovement();
  travelled = {};
  travelTime = 0;
  measured = GetTime().GetUnscaledTime() - GetTime().GetUnscaledDeltaTime();
}

void ScrollView::OnDrag(PointerEvent& event) {
  const auto point = event.GetPointOn(GetRectTransform());
  if (!dragging || !point) return;
  const Vector2 before = content->GetOffset();
  for (const Axis axis : AXES) {
    if (!Moves(axis)) continue;
    Shift(axis, Along(axis, *point + grip) - Along(axis, before));
    const float excess = GetExcess(axis);
    Shift(axis, excess - Resist(excess, GetExtent(axis).length));
  }
  Measure(content->GetOffset() - before);
}

void ScrollView::OnEndDrag(PointerEvent& /*event*/) { dragging = false; }

void ScrollView::Measure(Vector2 movement) {
  constexpr float memory = 0.05F;  // seconds
  const auto seconds = float(GetTime().GetUnscaledTime() - measured);
  measured = GetTime().GetUnscaledTime();
  const float kept = std::exp(-seconds / memory);
  travelled = travelled * kept + movement;
  travelTime = travelTime * kept + seconds;
  if (travelTime > 0) velocity = travelled / travelTime;
}

void ScrollView::OnScroll(PointerEvent& event) {
  constexpr float distance = 100;  // for a notch of the mouse wheel
  if (!wheel || dragging) return;
  StopMovement();
  const Axis axis = vertical ? Axis::Vertical : Axis::Horizontal;
  const float before = GetExcess(axis);
  Shift(axis, event.scroll.y * (vertical ? -distance : distance));
  // No farther past an end than it was: what springs back follows the wheel, too, and doesn't jump.
  const float after = GetExcess(axis);
  Shift(axis, after - std::clamp(after, std::min(before, 0.0F), std::max(before, 0.0F)));
}

// --- By itself ---

void ScrollView::OnCreate() {
  if (!GetNode().GetComponent<RectMask>()) GetNode().AddComponent<RectMask>();
}

void ScrollView::OnDisable() {
  dragging = false;
  StopMovement();
}

void ScrollView::OnLateUpdate() {
  constexpr double pause = 0.05;  // seconds without a movement, after which the finger rests
  if (dragging && GetTime().GetUnscaledTime() - measured > pause) StopMovement();
  if (dragging || !content) return;
  for (const Axis axis : AXES)
    if (Moves(axis)) Glide(axis, GetTime().GetUnscaledDeltaTime());
}

void ScrollView::Glide(Axis axis, float seconds) {
  constexpr float rest = 0.05F;    // canvas units that nobody sees
  constexpr float slowest = 5;     // canvas units a second
  constexpr float stiffness = 14;  // a second, of the spring that pulls it back
  constexpr float kept = 0.135F;   // of the speed after a second

  float& speed = Along(axis, velocity);
  const float excess = GetExcess(axis);
  if (std::abs(excess) <= rest) {
    speed *= std::pow(kept, seconds);
    if (std::abs(speed) < slowest) speed = 0;
    if (speed != 0) Shift(axis, speed * seconds);
    return;
  }
  // A spring that comes to rest without swinging, worked out for any length of a frame.
  const float push = speed - stiffness * excess;
  const float fading = std::exp(-stiffness * seconds);
  const float left = (excess - push * seconds) * fading;
  speed = (speed - stiffness * push * seconds) * fading;
  const bool there = std::abs(left) <= rest && std::abs(speed) < slowest;
  Shift(axis, there ? excess : excess - left);
  if (there) speed = 0;
}

void ScrollView::Describe(Class<ScrollView>& c) {
  c.Name("GantryEngine.ScrollView").Extends<Component>();
  c.Field<&ScrollView::content>("content");
  c.Field<&ScrollView::horizontal>("horizontal").Field<&ScrollView::vertical>("vertical");
  c.Field<&ScrollView::wheel>("wheel");
}

}  // namespace GantryEngine
