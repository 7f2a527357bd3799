#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerEvent.h"

namespace GantryEngine {

/// The base of buttons, sliders and text inputs. A control and its descendants look darker and smaller while
/// it is pressed.
class Control : public RectComponent,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler {
public:
  /// When false, the control ignores the pointer.
  bool interactable = true;
  /// Whether the control turns grey, with all below it, while it is not interactable.
  bool greysOut = false;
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
  float press = 0;  // the strength of the pressed look, 0 to 1
};

}  // namespace GantryEngine
