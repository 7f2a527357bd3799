/*
 * Gathers the controls below a set of nodes into three maps by name, and makes them interactable
 * or visible, singly or by kind. Collect reads the scene and the refresh methods store its result;
 * lookups see only what is stored, so a control added later is unknown until the next refresh. The
 * setters for a whole kind collect first, those for one name do not. Refreshing the buttons also
 * subscribes to their clicks, and the wirings record who is subscribed, so that repeated refreshes
 * do not report one click twice.
 */
#include "ui/framework/interactables/UIInteractablesContainer.h"

#include <algorithm>

#include "engine/scene/Log.h"
#include "foundation/utils/GantryUtils.h"
#include "ui/framework/interactables/InteractableId.h"

namespace Solvane {

namespace {

// The maps compare with std::less<>, so a string_view is looked up without building a string. An
// unknown name gives an empty Ref, which the setters for one control accept.
template <class Controls>
typename Controls::mapped_type FindControl(const Controls& controls, std::string_view name) {
  const auto found = controls.find(name);
  return found == controls.end() ? nullptr : found->second;
}

template <class T>
void SetControlInteractable(const Ref<T>& control, bool value) {
  if (control) control->interactable = value;
}

// An InteractableId decides how its control appears, since Show and Hide are virtual. Without one
// the whole node is switched, and with it whatever other controls sit on that node.
void SetControlVisible(const Ref<Component>& control, bool value) {
  if (!control) return;
  if (const auto id = control->GetNode().GetComponent<InteractableId>())
    value ? id->Show() : id->Hide();
  else
    control->GetNode().SetActive(value);
}

/// Takes a copy, because what is shown or hidden may refresh the registry, or destroy other controls.
template <class T>
void SetControlsVisible(std::map<std::string, Ref<T>, std::less<>> controls, bool value) {
  for (const auto& [name, control] : controls) {
    // The copy can hold a control that an earlier turn of this loop destroyed. That is logged, and
    // SetControlVisible then passes over it.
    if (!control)
      GetLog().Error("Missing " + std::string(TypeOf<T>().GetShortName()) + " reference: " + name);
    SetControlVisible(control, value);
  }
}

}  // namespace

// Nothing is collected here, so a refresh must come before the first lookup. An empty
// `buttonPressed` is allowed and leaves the clicks unwired.
UIInteractablesContainer::UIInteractablesContainer(std::vector<Ref<SceneNode>> nodes, bool enabled,
                                                   std::function<void(Button&)> buttonPressed)
    : containers(std::move(nodes)), containersEnabled(enabled), onButtonPress(std::move(buttonPressed)) {}

template <class T>
UIInteractablesContainer::Controls<T> UIInteractablesContainer::Collect() const {
  Controls<T> controls;
  // A disabled container yields empty maps, which turns lookups and setters into no-ops without
  // checks of their own.
  if (!containersEnabled) return controls;
  for (const auto& container : containers) {
    if (!container) continue;
    for (const Ref<T>& control : container->GetComponentsBelow<T>(true)) {
      const SceneNode& node = control->GetNode();
      if (node.MarkedForDestruction()) continue;  // a replaced row must not keep its successor's name
      const auto id = node.GetComponent<InteractableId>();
      const std::string& name = id ? id->id : node.GetName();
      // The first control to claim a name keeps it, in the order of the containers. A later one is
      // only logged: it cannot be looked up, and the setters for all controls pass it by too.
      if (!controls.emplace(name, control).second)
        GetLog().Warning("Duplicate " + std::string(TypeOf<T>().GetShortName()) + " name '" + name + "' [" +
                         GantryUtils::GetHierarchyPath(node.GetTransform(), &container->GetTransform()) +
                         "]");
    }
  }
  return controls;
}

void UIInteractablesContainer::Refresh() {
  RefreshButtons();
  RefreshClickListeners();
  RefreshDragListeners();
}

void UIInteractablesContainer::RefreshButtons() {
  buttonsList = Collect<Button>();
  if (!onButtonPress) return;
  // Wirings go only when their button is gone. A button that still exists but is no longer found
  // keeps its wiring, so finding it again does not subscribe a second time.
  std::erase_if(wirings, [](const Wiring& wiring) { return !wiring.button; });
  for (const auto& entry : buttonsList) {
    const Ref<Button> button = entry.second;
    // Compares the button itself and not its name, so a button that was renamed between two
    // refreshes is still recognized as wired.
    if (std::ranges::any_of(wirings,
                            [&](const Wiring& wiring) { return wiring.button.Get() == button.Get(); }))
      continue;
    // Captures a Ref and a copy of the callback instead of `this`, so a click does not reach into
    // the container. The Ref is tested at the time of the click, because the button may be gone by
    // then.
    const auto report = [button, pressed = onButtonPress] {
      if (button) pressed(*button);
    };
    wirings.push_back({button, button->onClick.Subscribe(report)});
  }
}

void UIInteractablesContainer::RefreshClickListeners() { clickListenersList = Collect<ClickEventListener>(); }
void UIInteractablesContainer::RefreshDragListeners() { dragListenersList = Collect<DragEventsListener>(); }

// --- One control ---

Ref<Button> UIInteractablesContainer::GetButton(std::string_view name) const {
  return FindControl(buttonsList, name);
}

Ref<ClickEventListener> UIInteractablesContainer::GetClickListener(std::string_view name) const {
  return FindControl(clickListenersList, name);
}

Ref<DragEventsListener> UIInteractablesContainer::GetDragListener(std::string_view name) const {
  return FindControl(dragListenersList, name);
}

void UIInteractablesContainer::SetButtonInteractable(std::string_view name, bool value) {
  SetControlInteractable(GetButton(name), value);
}

void UIInteractablesContainer::SetClickListenerInteractable(std::string_view name, bool value) {
  SetControlInteractable(GetClickListener(name), value);
}

void UIInteractablesContainer::SetDragListenerInteractable(std::string_view name, bool value) {
  SetControlInteractable(GetDragListener(name), value);
}

void UIInteractablesContainer::SetButtonVisible(std::string_view name, bool value) {
  SetControlVisible(GetButton(name), value);
}

void UIInteractablesContainer::SetClickListenerVisible(std::string_view name, bool value) {
  SetControlVisible(GetClickListener(name), value);
}

void UIInteractablesContainer::SetDragListenerVisible(std::string_view name, bool value) {
  SetControlVisible(GetDragListener(name), value);
}

// --- All controls ---

void UIInteractablesContainer::SetAllButtonsInteractable(bool value) {
  // The fresh list holds no empty entries, which is why the loop can use each control without a
  // test.
  RefreshButtons();
  for (const auto& entry : buttonsList) entry.second->interactable = value;
}

void UIInteractablesContainer::SetAllClickListenersInteractable(bool value) {
  RefreshClickListeners();
  for (const auto& entry : clickListenersList) entry.second->interactable = value;
}

void UIInteractablesContainer::SetAllDragListenersInteractable(bool value) {
  RefreshDragListeners();
  for (const auto& entry : dragListenersList) entry.second->interactable = value;
}

void UIInteractablesContainer::SetAllButtonsVisible(bool value) {
  // Stores the list without going through RefreshButtons, so no clicks are wired here.
  buttonsList = Collect<Button>();
  SetControlsVisible(buttonsList, value);
}

void UIInteractablesContainer::SetAllClickListenersVisible(bool value) {
  RefreshClickListeners();
  SetControlsVisible(clickListenersList, value);
}

void UIInteractablesContainer::SetAllDragListenersVisible(bool value) {
  RefreshDragListeners();
  SetControlsVisible(dragListenersList, value);
}

void UIInteractablesContainer::SetAllInteractable(bool value) {
  SetAllButtonsInteractable(value);
  SetAllClickListenersInteractable(value);
  SetAllDragListenersInteractable(value);
}

// Each kind is collected only when its turn comes, so controls that appear or vanish while the
// buttons are switched are taken into account for the listeners.
void UIInteractablesContainer::SetAllVisible(bool value) {
  SetAllButtonsVisible(value);
  SetAllClickListenersVisible(value);
  SetAllDragListenersVisible(value);
}

}  // namespace Solvane
