/*
 * Implements two switches that keep a bool and show one of two buttons for it. A click on the
 * visible button asks for the opposite value, and a real change raises the event, whereas
 * ForceValue stays silent. Both find missing buttons by child name on first need, so they can be
 * set before they wake.
 */
#include "ui/framework/widgets/UIDoubleButtons.h"

#include "foundation/utils/GantryUtils.h"

namespace Solvane {

namespace {

/// A switch's button: the authored one, or else that of the child with this name. Screens set their switches
/// before those have woken, so it is looked up wherever it is needed.
Button& FindSwitchButton(const Component& owner, Ref<Button>& button, const std::string& name) {
  // The result is stored in the caller's field, so the search by name runs only while that field
  // is empty.
  if (!button) button = GantryUtils::GetComponentByName<Button>(owner.GetNode(), name);
  if (!button) throw InvalidOperationException(owner.ToString() + " has no button \"" + name + "\"");
  return *button;
}

}  // namespace

// --- Toggle ---

void UIDoubleButtonToggle::Describe(Class<UIDoubleButtonToggle>& c) {
  c.Name("Solvane.UI.UIDoubleButtonToggle").Extends<Component>();
  c.Field<&UIDoubleButtonToggle::buttonOn>("buttonOn").Field<&UIDoubleButtonToggle::buttonOff>("buttonOff");
  c.Property<&UIDoubleButtonToggle::GetValue>("Value");
}

void UIDoubleButtonToggle::OnCreate() {
  // Must come first: it fills in the button fields that the next lines dereference.
  UpdateView();
  buttonOn->onClick.Add(this, &UIDoubleButtonToggle::OnButtonOnClicked);
  buttonOff->onClick.Add(this, &UIDoubleButtonToggle::OnButtonOffClicked);
}

void UIDoubleButtonToggle::UpdateView() {
  FindSwitchButton(*this, buttonOn, "on").GetNode().SetActive(value);
  FindSwitchButton(*this, buttonOff, "off").GetNode().SetActive(!value);
}

void UIDoubleButtonToggle::ForceValue(bool on) {
  // The exchange returns the old value, so the view is refreshed only on a change; OnCreate shows
  // the initial value.
  if (std::exchange(value, on) != on) UpdateView();
}

void UIDoubleButtonToggle::ChangeValue(bool on) {
  if (value == on) return;
  ForceValue(on);
  onValueChanged.Raise(on);
}

// --- Select ---

void UIDoubleButtonSelect::Describe(Class<UIDoubleButtonSelect>& c) {
  c.Name("Solvane.UI.UIDoubleButtonSelect").Extends<Component>();
  c.Field<&UIDoubleButtonSelect::buttonSelected>("buttonSelected")
      .Field<&UIDoubleButtonSelect::buttonOff>("buttonOff");
  c.Field<&UIDoubleButtonSelect::canBeDeselected>("canBeDeselected");
  c.Field<&UIDoubleButtonSelect::updateViewOnClick>("updateViewOnClick");
  c.Property<&UIDoubleButtonSelect::GetValue>("Value");
}

void UIDoubleButtonSelect::FindButtons() {
  FindSwitchButton(*this, buttonSelected, "selected");
  FindSwitchButton(*this, buttonOff, "off");
}

void UIDoubleButtonSelect::OnCreate() {
  UpdateView();
  buttonSelected->onClick.Add(this, &UIDoubleButtonSelect::OnButtonSelectedClicked);
  buttonOff->onClick.Add(this, &UIDoubleButtonSelect::OnButtonOffClicked);
}

void UIDoubleButtonSelect::UpdateView() {
  FindButtons();
  buttonSelected->GetNode().SetActive(value);
  buttonOff->GetNode().SetActive(!value);
}

void UIDoubleButtonSelect::ForceValue(bool selected) {
  // Refreshes even if the value is the same, since a click may have changed it without updating
  // the view.
  value = selected;
  UpdateView();
}

void UIDoubleButtonSelect::SetEnabled(bool enabled) {
  // Needed because a caller may enable or disable the choice before OnCreate has looked up its
  // buttons.
  FindButtons();
  buttonSelected->SetEnabled(enabled);
  buttonOff->SetEnabled(enabled);
}

void UIDoubleButtonSelect::OnButtonSelectedClicked() {
  // A choice that cannot be deselected ignores the click, and no event is raised.
  if (canBeDeselected) ChangeValue(false);
}

void UIDoubleButtonSelect::ChangeValue(bool selected) {
  // The new value is stored before the event, so a handler that calls GetValue already sees it.
  if (std::exchange(value, selected) == selected) return;
  // With updateViewOnClick off, the old button stays visible until UpdateView or ForceValue is
  // called, and further clicks on it change nothing.
  if (updateViewOnClick) UpdateView();
  onValueChanged.Raise(selected);
}

}  // namespace Solvane
