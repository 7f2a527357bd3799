/*
 * Holds the part of an item list that needs no item type: it places new views below the container,
 * names their buttons and destroys views. The typed templates in the header keep the list of views
 * and call in here for each insertion. Children already below the container are removed once, at
 * creation or before the first view is placed, whichever comes first.
 */
#include "ui/framework/widgets/ItemsContainerUI.h"

#include "engine/scene/Log.h"
#include "engine/ui/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "ui/framework/interactables/InteractableId.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Solvane {

void ItemsContainerBase::Describe(Class<ItemsContainerBase>& c) {
  c.Name("Solvane.UI.ItemsContainerUI")
      .Extends<Component>()
      .Field<&ItemsContainerBase::container>("container");
  c.Field<&ItemsContainerBase::removeItemsOnDisable>("removeItemsOnDisable");
  c.Field<&ItemsContainerBase::setButtonsId>("setButtonsId");
}

// The container's node must carry a HorizontalLayout. With 600 of room, content of 800 gives 0.75,
// while content of 400 gives 600 / 600 = 1.
float ItemsContainerBase::GetFittingScale() const {
  const auto layout = container->GetNode().GetComponent<HorizontalLayout>();
  const float room = layout->GetRectTransform().GetSize().x;
  return room / std::max(room, layout->GetContentSize(Axis::Horizontal));
}

void ItemsContainerBase::ClearAuthoredChildren() {
  // The flag is set before the checks, so a second call can neither delete views added since nor
  // log the error again.
  if (std::exchange(cleared, true)) return;
  if (!container)
    GetLog().Error("Missing container");
  else if (!container->IsChildOf(GetTransform()))
    GetLog().Error("Container must be a direct child");
  else
    GantryUIUtils::RemoveAllChildren(*container);
}

void ItemsContainerBase::PlaceView(Component& view, const Ref<Component>& before) {
  ClearAuthoredChildren();  // views may be added before the container wakes
  view.GetTransform().SetLocalScale(Vector3::one);
  view.GetTransform().SetParent(container.Get(), false);
  if (before) view.GetTransform().SetSiblingIndex(before->GetTransform().GetSiblingIndex());
}

void ItemsContainerBase::SetButtonIds(const Component& view, int index) const {
  for (const auto& button : view.GetNode().GetComponentsBelow<Button>(true)) {
    auto id = button->GetNode().GetComponent<InteractableId>();
    if (!id) id = button->GetNode().AddComponent<InteractableId>();
    // The index is that of the insertion; views that shift later keep their old ids.
    id->id = GetNode().GetName() + "." + id->GetComponentId() + std::to_string(index);
  }
}

void ItemsContainerBase::DestroyView(Component& view) {
  Destroy(&view.GetNode());
  view.GetNode().SetActive(false);
}

}  // namespace Solvane
