/*
 * Looks up the object that has the focus in the current event system and tests whether it is a
 * text input; without an event system the answer is no.
 */
#include "ui/common/widgets/InputUtils.h"

#include "engine/ui/input/EventSystem.h"
#include "engine/ui/widgets/TextInput.h"

namespace Game::InputUtils {

bool IsInputFieldFocused() {
  const auto events = GantryEngine::EventSystem::GetCurrent();
  return events && events->GetFocused().As<GantryEngine::TextInput>();
}

}  // namespace Game::InputUtils
