/*
 * Hands the event system, its trigger and the controls to the registry that the caller owns, one
 * Add for each type; a new widget needs its include and its line here.
 */
#include "engine/ui/widgets/Widgets.h"

#include "engine/registry/Registry.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/EventTrigger.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TextInput.h"

namespace GantryEngine {

void RegisterWidgets(Registry& registry) {
  registry.Add<EventSystem>();
  registry.Add<EventTrigger>();
  registry.Add<Control>();
  registry.Add<Button>();
  registry.Add<Slider>();
  registry.Add<TextInput>();
  registry.Add<ScrollView>();
}

}  // namespace GantryEngine
