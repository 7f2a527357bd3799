/*
 * Gathers the controls containers that a step acts on, from one named element or from everything
 * active.
 */
#include "scripting/steps/StepUtils.h"

namespace Game {

std::vector<UIInteractablesContainer*> GetInteractablesInScope(const SubTask& step) {
  std::vector<UIInteractablesContainer*> containers;
  const auto add = [&containers](const auto& element) {
    // Elements without a container are left out, so callers can use each pointer unchecked.
    if (element && element->GetInteractables()) containers.push_back(element->GetInteractables());
  };
  if (const auto screen = step.TryGetParameterValue<Ref<UIScreen>>("screen"))
    add(screen);
  else
    add(step.TryGetParameterValue<Ref<UIPopup>>("popup"));
  // An empty result here widens the search.
  if (!containers.empty()) return containers;

  for (const ActiveScreen& active : UIManager::Instance()->GetActiveScreens()) add(active.screen);
  for (const Ref<UIPopup>& popup : UIManager::Instance()->GetActivePopups()) add(popup);
  return containers;
}

}  // namespace Game
