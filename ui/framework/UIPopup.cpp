/*
 * Carries a popup from its buttons to its closed callback. Button clicks, the escape key and taps
 * on the blocker all end in ClosePopup, and OnClose hands the stored result to whoever opened the
 * popup.
 */
#include "ui/framework/UIPopup.h"

#include "engine/registry/Class.h"

namespace Solvane {

void UIPopupParameters::Describe(Class<UIPopupParameters>& c) {
  c.Name("Solvane.UI.UIPopupParameters").Extends<UIBaseParameters>();
  c.Field<&UIPopupParameters::popupClosedCallback>("popupClosedCallback");
}

void UIPopup::Describe(Class<UIPopup>& c) {
  c.Name("Solvane.UI.UIPopup").Extends<AnimatedUIBase>();
  c.Field<&UIPopup::okButton>("okButton").Field<&UIPopup::noButton>("noButton");
  c.Field<&UIPopup::closeButton>("closeButton")
      .Field<&UIPopup::useBlocker>("useBlocker")
      .Field<&UIPopup::blockerDims>("blockerDims");
  c.Field<&UIPopup::closeOnBlockerClicked>("closeOnBlockerClicked");
  c.Field<&UIPopup::closeOnEscapePressed>("closeOnEscapePressed");
}

void UIPopup::OnAwake() {
  if (okButton) okButton->onClick.Add(this, &UIPopup::OnOkButtonClicked);
  if (noButton) noButton->onClick.Add(this, &UIPopup::OnNoButtonClicked);
  if (closeButton) closeButton->onClick.Add(this, &UIPopup::OnCloseButtonClicked);
  OnPopupAwake();
}

void UIPopup::OnInit(const UIBaseParameters* parameters) {
  const auto* own = ParametersAs<UIPopupParameters>(parameters, "UIPopupParameters");
  // Stored before OnPopupInit, which may close the popup or, in UIPopupWith, throw, so that the
  // callback is already in place.
  if (own != nullptr) popupClosedCallback = own->popupClosedCallback;
  OnPopupInit(own);
  // Built after OnPopupInit, so the panels are collected as that method leaves them.
  interactables.emplace(GetPanelNodes(), true,
                        Bound(this, [this](Button& button) { OnButtonPress(button); }));
  interactables->Refresh();
}

void UIPopup::ClosePopup(UIPopupResult closeResult) {
  // The state is checked again because the validation may have closed the popup.
  if (!OpeningOrOpen() || !ValidateClosePopup(closeResult) || !OpeningOrOpen()) return;
  // Set before Close because OnClose reads it; a refused attempt leaves the former value.
  result = closeResult;
  Close();
}

void UIPopup::EscapePressed() {
  // The hook runs first and may close the popup with its own result, such as No; ClosePopup then
  // returns early and Cancel does not replace it.
  OnEscapePressed();
  if (closeOnEscapePressed) ClosePopup(UIPopupResult::Cancel);
}

void UIPopup::BlockerClicked() {
  OnBlockerClicked();
  if (closeOnBlockerClicked) ClosePopup(UIPopupResult::Cancel);
}

void UIPopup::OnClose() {
  if (const auto callback = std::exchange(popupClosedCallback, nullptr)) callback(*this, result);
}

}  // namespace Solvane
