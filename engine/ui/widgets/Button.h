/*
 * A control that raises an event on a click; its pressed look comes from Control.
 */
#pragma once

#include "engine/scene/Event.h"
#include "engine/ui/widgets/Control.h"

namespace GantryEngine {

class Button final : public Control, public PointerClickHandler {
public:
  Event<> onClick;

  void OnPointerClick(PointerEvent& event) override;
  static void Describe(Class<Button>& c);
};

}  // namespace GantryEngine
