#pragma once

#include <optional>

#include "ui/framework/UIBase.h"
#include "ui/framework/interactables/UIInteractablesContainer.h"

namespace Solvane {

/// What becomes of the screens that were shown before a new one.
enum class UIScreenShowMode { ClosePrevious, HidePrevious, DisablePrevious };
constexpr auto EnumTable(UIScreenShowMode) {
  using enum UIScreenShowMode;
  return EnumMembers<UIScreenShowMode>({{"ClosePrevious", ClosePrevious},
                                        {"HidePrevious", HidePrevious},
                                        {"DisablePrevious", DisablePrevious}});
}

/// An element that fills the display, and opens and closes without animation.
class UIScreen : public UIBase {
public:
  static void Describe(Class<UIScreen>& c);

  /// The screen's controls by name: null before it opens, and empty until the end of that frame.
  UIInteractablesContainer* GetInteractables() { return interactables ? &*interactables : nullptr; }
  /// Hands the escape key to the screen.
  void EscapePressed() { OnEscapePressed(); }

protected:
  /// An override calls this first.
  void OnInit(const UIBaseParameters* parameters) override;
  /// False leaves the screen's registry of controls empty.
  virtual bool CacheInteractables() const { return true; }
  /// Called for every registered button of the screen that is clicked.
  virtual void OnButtonPress(Button& /*button*/) {}
  virtual void OnEscapePressed() {}

private:
  Routine RefreshInteractablesLater();

  std::optional<UIInteractablesContainer> interactables;
};

}  // namespace Solvane
