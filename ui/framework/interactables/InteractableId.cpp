/*
 * Registers the stored id as a field and its fallback to the node's name as a property.
 */
#include "ui/framework/interactables/InteractableId.h"

#include "engine/registry/Class.h"

namespace Solvane {

void InteractableId::Describe(Class<InteractableId>& c) {
  c.Name("Solvane.UI.InteractableId").Extends<Component>().Field<&InteractableId::id>("Id");
  c.Property<&InteractableId::GetComponentId>("ComponentId");
}

}  // namespace Solvane
