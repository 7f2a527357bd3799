/*
 * Shows a message for a set time and then closes it. OnInit takes over the callback, OnOpen starts
 * the waiting routine, and OnClose reports the end to the callback.
 */
#include "ui/framework/UIMessage.h"

#include "engine/registry/Class.h"

namespace Solvane {

void UIMessageParameters::Describe(Class<UIMessageParameters>& c) {
  c.Name("Solvane.UI.UIMessageParameters").Extends<UIBaseParameters>();
  c.Field<&UIMessageParameters::messageClosedCallback>("messageClosedCallback");
}

void UIMessage::Describe(Class<UIMessage>& c) {
  c.Name("Solvane.UI.UIMessage")
      .Extends<AnimatedUIBase>()
      .Field<&UIMessage::openedDuration>("openedDuration");
}

void UIMessage::OnInit(const UIBaseParameters* parameters) {
  const auto* own = ParametersAs<UIMessageParameters>(parameters, "UIMessageParameters");
  if (own != nullptr) messageClosedCallback = own->messageClosedCallback;
  OnMessageInit(own);
}

void UIMessage::OnOpen() { StartRoutine(CloseAfterDuration()); }

Routine UIMessage::CloseAfterDuration() {
  co_yield Seconds{openedDuration};
  // The message may have begun to close during the wait; the routine then ends without asking
  // ValidateCloseMessage again.
  if (OpeningOrOpen()) CloseMessage();
}

void UIMessage::CloseMessage() {
  if (ValidateCloseMessage()) Close();
}

void UIMessage::OnClose() {
  // Taken out of the field before the call, so a repeated OnClose finds it empty.
  if (const auto callback = std::exchange(messageClosedCallback, nullptr)) callback(*this);
}

}  // namespace Solvane
