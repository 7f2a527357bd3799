/*
 * An enabled group hangs in the parts of its node's RectTransform, where Canvas finds it when it
 * paints or searches; a disabled one is taken out and has no effect.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/registry/Class.h"
#include "engine/scene/SceneNode.h"

namespace GantryEngine {

void CanvasGroup::OnEnable() { GetRectTransform().parts.group = this; }
void CanvasGroup::OnDisable() { GetRectTransform().parts.group = nullptr; }

// Climbs to the root, so one group that is not interactable overrules all below it.
bool CanvasGroup::Interactable(const SceneNode& node) {
  for (Transform* place = &node.GetTransform(); place != nullptr; place = place->GetParent()) {
    const RectTransform* rect = RectTransform::From(place);
    if (rect != nullptr && rect->parts.group && !rect->parts.group->interactable) return false;
  }
  return true;
}

void CanvasGroup::Describe(Class<CanvasGroup>& c) {
  c.Name("GantryEngine.CanvasGroup").Extends<Component>();
  c.Field<&CanvasGroup::alpha>("alpha");
  c.Field<&CanvasGroup::interactable>("interactable");
  c.Field<&CanvasGroup::blocksPointer>("blocksPointer");
}

}  // namespace GantryEngine
