/*
 * Registers the panel class and its camera field with the class registry.
 */
#include "ui/framework/UIPanel.h"

#include "engine/registry/Class.h"

namespace Solvane {

void UIPanel::Describe(Class<UIPanel>& c) {
  c.Name("Solvane.UI.UIPanel").Extends<Component>().Field<&UIPanel::customCamera>("customCamera");
}

}  // namespace Solvane
