/*
 * Turns a pointer click into onClick, which stays silent while the button is not interactable.
 */
#include "engine/ui/widgets/Button.h"

#include "engine/registry/Class.h"

namespace GantryEngine {

void Button::OnPointerClick(PointerEvent& /*event*/) {
  if (interactable) onClick.Raise();
}

void Button::Describe(Class<Button>& c) { c.Name("GantryEngine.Button").Extends<Control>(); }

}  // namespace GantryEngine
