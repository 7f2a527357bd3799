#pragma once

#include <functional>
#include <optional>

#include "ui/framework/AnimatedUIBase.h"
#include "ui/framework/interactables/UIInteractablesContainer.h"

namespace Solvane {

/// How a popup was closed. Ok and Yes are the same answer.
enum class UIPopupResult { None = 0, Ok = 1, Yes = 1, No = 2, Cancel = 3, Close = 4 };
constexpr auto EnumTable(UIPopupResult) {
  using enum UIPopupResult;
  return EnumMembers<UIPopupResult>(
      {{"None", None}, {"Ok", Ok}, {"Yes", Yes}, {"No", No}, {"Cancel", Cancel}, {"Close", Close}});
}

class UIPopupParameters;

/// A dialog above the screens, which reports how it was closed.
class UIPopup : public AnimatedUIBase {
public:
  using OnPopupClosedDelegate = std::function<void(UIPopup&, UIPopupResult)>;
  /// What ShowPopup<T> accepts for this class of popup.
  using Parameters = UIPopupParameters;

  static void Describe(Class<UIPopup>& c);

  /// Starts closing with a result, if the popup is opening or open and ValidateClosePopup agrees.
  void ClosePopup(UIPopupResult closeResult);
  void OnOkButtonClicked() { ClosePopup(UIPopupResult::Ok); }
  void OnNoButtonClicked() { ClosePopup(UIPopupResult::No); }
  void OnCloseButtonClicked() { ClosePopup(UIPopupResult::Close); }
  /// Hands the escape key to the popup.
  void EscapePressed();
  /// Hands a tap on the blocker to the popup.
  void BlockerClicked();

  /// The popup's controls by name; null until OnPopupInit has run.
  UIInteractablesContainer* GetInteractables() { return interactables ? &*interactables : nullptr; }

  Ref<Button> okButton, noButton, closeButton;  // each is optional
  bool useBlocker = true;
  bool blockerDims = true;  // false for a popup that fades a dark ground of its own in and out
  bool closeOnBlockerClicked = false;
  bool closeOnEscapePressed = false;

protected:
  virtual void OnPopupAwake() {}
  /// Fills the popup; the parameters may be null.
  virtual void OnPopupInit(const UIPopupParameters* /*parameters*/) {}
  virtual void OnEscapePressed() {}
  virtual void OnBlockerClicked() {}
  /// False refuses to close with this result.
  virtual bool ValidateClosePopup(UIPopupResult /*closeResult*/) { return true; }
  /// Called for every registered button of the popup that is clicked.
  virtual void OnButtonPress(Button& /*button*/) {}

  void OnAwake() override;
  void OnInit(const UIBaseParameters* parameters) override;
  /// Calls the closed callback; an override calls this.
  void OnClose() override;

  UIPopupResult result = UIPopupResult::None;

private:
  OnPopupClosedDelegate popupClosedCallback;
  std::optional<UIInteractablesContainer> interactables;
};

/// The base of what popups are opened with.
class UIPopupParameters : public UIBaseParameters {
public:
  static void Describe(Class<UIPopupParameters>& c);

  /// Called once, when the popup has closed.
  UIPopup::OnPopupClosedDelegate popupClosedCallback;
};

/// A popup that needs parameters of the class P. ShowPopup<T> takes no others; opened by name without them,
/// it logs an error and closes.
template <std::derived_from<UIPopupParameters> P>
class UIPopupWith : public UIPopup {
public:
  using Parameters = P;

protected:
  /// Fills the popup.
  virtual void OnPopupInit(const P& parameters) = 0;

private:
  void OnPopupInit(const UIPopupParameters* parameters) final {
    const auto* typed = dynamic_cast<const P*>(parameters);
    if (typed == nullptr) throw ArgumentException("A popup was opened without its parameters");
    OnPopupInit(*typed);
  }
};

/// A closed callback that takes only the result, and does nothing once its owner is gone.
template <class T, class F>
UIPopup::OnPopupClosedDelegate OnResult(T* owner, F handler) {
  return Bound(owner, [handler = std::move(handler)](UIPopup&, UIPopupResult result) { handler(result); });
}

}  // namespace Solvane
