#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerEvent.h"

namespace GantryEngine {

/// The base of what the player operates. It and all that stands below it look darker and smaller while it is
/// pressed, and grey when it cannot be used.
class Control : public RectComponent,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler {
public:
  /// Without it the control shows that it cannot be used, and ignores the pointer. One that a canvas group
  /// silences looks as always: screens do so while they open.
  bool interactable = true;
  Color pressedTint{0.82F, 0.82F, 0.82F, 1};
  float pressedScale = 0.94F;

  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;

  void OnUpdate() override;
  void OnDisable() override;
  static void Describe(Class<Control>& c);

private:
  bool over = false;
  bool held = false;
  float press = 0;  // how much of a press is seen, up to 1
};

}  // namespace GantryEngine
