#pragma once

#include "engine/scene/Event.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Control.h"

namespace GantryEngine {

/// A value from 0 to 1 as a bar. One that only shows something, such as progress, has graphics that don't
/// take the pointer.
class Slider final : public Control, public PointerClickHandler, public DragHandler {
public:
  /// Raised when the player changes the value.
  Event<float> onValueChanged;

  float GetValue() const { return value; }
  /// Sets the value, clamped to 0…1, without raising the event.
  void SetValue(float newValue);

  void OnPointerClick(PointerEvent& event) override { Follow(event); }
  bool TakesDrag(Vector2 direction) const override;
  void OnDrag(PointerEvent& event) override { Follow(event); }

  void OnCreate() override { Show(); }
  static void Describe(Class<Slider>& c);

private:
  void Show();
  void Follow(const PointerEvent& event);

  float value = 0;
  // Both stand in the same rectangle, the length of the bar; either may be missing.
  Ref<RectTransform> fill;    // reaches from the left to the value
  Ref<RectTransform> handle;  // stands at the value
};

}  // namespace GantryEngine
