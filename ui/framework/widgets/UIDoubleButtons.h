#pragma once

// Switches made of two buttons, of which one shows at a time. Only the player's clicks raise their event.

#include "engine/ui/widgets/Button.h"
#include "foundation/Engine.h"

namespace Solvane {

/// An on/off switch. Buttons that the template leaves out are its children "on" and "off".
class UIDoubleButtonToggle : public Component {
public:
  static void Describe(Class<UIDoubleButtonToggle>& c);

  Event<bool> onValueChanged;

  /// Whether the switch is on.
  bool GetValue() const { return value; }
  /// Sets the switch without raising the event.
  void ForceValue(bool on);
  /// Shows the button that belongs to the value.
  void UpdateView();

  void OnCreate() override;

  Ref<Button> buttonOn, buttonOff;

private:
  void OnButtonOnClicked() { ChangeValue(false); }
  void OnButtonOffClicked() { ChangeValue(true); }
  void ChangeValue(bool on);

  bool value = false;
};

/// A tab or choice. Buttons that the template leaves out are its children "selected" and "off".
class UIDoubleButtonSelect : public Component {
public:
  static void Describe(Class<UIDoubleButtonSelect>& c);

  Event<bool> onValueChanged;

  /// Whether the choice is selected.
  bool GetValue() const { return value; }
  /// Sets and shows the value without raising the event.
  void ForceValue(bool selected);
  /// Shows the button that belongs to the value.
  void UpdateView();
  /// Enables or disables both buttons; the component's own switch is Component::SetEnabled.
  void SetEnabled(bool enabled);

  void OnCreate() override;

  Ref<Button> buttonSelected, buttonOff;
  bool canBeDeselected = true;
  bool updateViewOnClick = true;

private:
  void FindButtons();
  void OnButtonSelectedClicked();
  void OnButtonOffClicked() { ChangeValue(true); }
  void ChangeValue(bool selected);

  bool value = false;
};

}  // namespace Solvane
