/*
 * Clicks and drags both end in Follow, which turns the pointer's place on the bar into a value;
 * Show then moves the anchors of fill and handle there. SetValue raises nothing itself, so only
 * the player's changes reach onValueChanged.
 */
#include "engine/ui/widgets/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

void Slider::SetValue(float newValue) {
  value = std::clamp(newValue, 0.0F, 1.0F);
  Show();
}

void Slider::Show() {
  if (fill) {
    fill->SetAnchorMax({value, fill->GetAnchorMax().y});
    fill->GetNode().SetActive(value > 0);
  }
  if (handle) {
    handle->SetAnchorMin({value, handle->GetAnchorMin().y});
    handle->SetAnchorMax({value, handle->GetAnchorMax().y});
  }
}

bool Slider::TakesDrag(Vector2 direction) const { return std::abs(direction.x) >= std::abs(direction.y); }

void Slider::Follow(const PointerEvent& event) {
  const Ref<RectTransform>& moved = handle ? handle : fill;
  const RectTransform* length = moved && interactable ? RectTransform::From(moved->GetParent()) : nullptr;
  const auto point = length != nullptr ? event.GetPointOn(*length) : std::nullopt;
  if (!point) return;
  const float before = value;
  // A bar from x = -100 with a width of 200 gives 0.75 at x = 50. SetValue clamps points beyond
  // the ends, so dragging on out there raises no further events.
  SetValue((point->x - length->GetRect().x) / length->GetSize().x);
  if (value != before) onValueChanged.Raise(value);
}

void Slider::Describe(Class<Slider>& c) {
  c.Name("GantryEngine.Slider").Extends<Control>();
  c.Property<&Slider::GetValue, &Slider::SetValue>("value").Authored();
  c.Field<&Slider::fill>("fill").Authored();
  c.Field<&Slider::handle>("handle").Authored();
}

}  // namespace GantryEngine
