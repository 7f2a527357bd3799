/*
 * The pointer handlers only record whether the pointer is over the control and held. OnUpdate
 * turns these flags into a press strength and writes the tint, grey and scale from it. OnDisable
 * clears flags and look, so a control disabled in mid-press doesn't come back pressed.
 */
#include "engine/ui/widgets/Control.h"

#include <algorithm>

#include "engine/registry/Class.h"
#include "engine/scene/Time.h"

namespace GantryEngine {

void Control::OnPointerEnter(PointerEvent& /*event*/) { over = true; }
void Control::OnPointerExit(PointerEvent& event) {
  over = false;
  if (event.cancelled) held = false;  // no up may follow
}
void Control::OnPointerDown(PointerEvent& /*event*/) { held = true; }
void Control::OnPointerUp(PointerEvent& /*event*/) { held = false; }

void Control::OnUpdate() {
  // A press shows at once, and long enough to be seen however short it was.
  constexpr float fadeSeconds = 0.12F;
  constexpr Color disabledTint{0.75F, 0.75F, 0.75F, 1};
  // Falls evenly after the release: with frames of 0.06 s it goes 1, 0.5, 0. Unscaled time keeps
  // the fade independent of the game's time scale.
  press = held && over && interactable
              ? 1
              : std::max(0.0F, press - GetTime().GetUnscaledDeltaTime() / fadeSeconds);
  const bool grey = greysOut && !interactable;
  GetRectTransform().parts.look = {.tint = grey ? disabledTint : Color::Lerp(WHITE, pressedTint, press),
                                   .grey = grey,
                                   .scale = 1 + (pressedScale - 1) * press};
}

void Control::OnDisable() {
  over = held = false;
  press = 0;
  GetRectTransform().parts.look = {};
}

void Control::Describe(Class<Control>& c) {
  c.Name("GantryEngine.Control").Extends<Component>();
  c.Field<&Control::interactable>("interactable").Field<&Control::greysOut>("greysOut");
  c.Field<&Control::pressedTint>("pressedTint").Field<&Control::pressedScale>("pressedScale");
}

}  // namespace GantryEngine
