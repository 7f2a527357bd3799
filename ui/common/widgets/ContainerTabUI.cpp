/*
 * Switches a tab between its selected and deselected look, together with the content it owns. A
 * click is only reported through onClicked; the selection changes when SetSelected is called.
 */
#include "ui/common/widgets/ContainerTabUI.h"

#include "engine/registry/Class.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

void ContainerTabUI::Describe(Class<ContainerTabUI>& c) {
  c.Name("Game.UI.ContainerTabUI").Extends<Component>().Field<&ContainerTabUI::container>("Container");
  c.Field<&ContainerTabUI::topSiblingIndexOffset>("topSiblingIndexOffset");
  c.Property<&ContainerTabUI::Selected>("Selected");
}

void ContainerTabUI::OnCreate() {
  deselectedContainer = GantryUtils::GetSceneNodeByName(GetNode(), "deselected");
  selectedContainer = GantryUtils::GetSceneNodeByName(GetNode(), "selected");
  GetNode().GetComponent<Button>()->onClick.Add(this, [this] {
    // Calls a copy, since the handler may replace itself.
    if (const auto handler = onClicked) handler(*this);
  });
  // Needed once here, because SetSelected skips unchanged values and would never hide the content
  // of a tab that starts deselected.
  UpdateState();
}

void ContainerTabUI::SetSelected(bool value) {
  if (std::exchange(selected, value) != value) UpdateState();
}

void ContainerTabUI::UpdateState() {
  if (container) container->SetActive(selected);
  if (selectedContainer) selectedContainer->SetActive(selected);
  if (deselectedContainer) deselectedContainer->SetActive(!selected);
  const Transform* parent = GetTransform().GetParent();
  // Later siblings are drawn on top: with 5 children an offset of 0 gives index 4, the last, and 1
  // gives index 3.
  if (selected && parent != nullptr)
    GetTransform().SetSiblingIndex(int(parent->GetChildren().size()) - topSiblingIndexOffset - 1);
}

}  // namespace Game
