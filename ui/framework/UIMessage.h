#pragma once

#include <functional>

#include "ui/framework/AnimatedUIBase.h"

namespace Solvane {

class UIMessageParameters;

/// A notice above everything else that closes by itself.
class UIMessage : public AnimatedUIBase {
public:
  using OnMessageClosedDelegate = std::function<void(UIMessage&)>;

  static void Describe(Class<UIMessage>& c);

  /// Starts closing if ValidateCloseMessage agrees.
  void CloseMessage();

  float openedDuration = 1;  // seconds between the intro and the outro

protected:
  virtual void OnMessageAwake() {}
  /// Fills the message; the parameters may be null.
  virtual void OnMessageInit(const UIMessageParameters* /*parameters*/) {}
  /// False refuses to close; the message does not try again.
  virtual bool ValidateCloseMessage() { return true; }

  void OnAwake() override { OnMessageAwake(); }
  void OnInit(const UIBaseParameters* parameters) override;
  void OnOpen() override;
  /// Calls the closed callback; an override calls this.
  void OnClose() override;

private:
  Routine CloseAfterDuration();

  OnMessageClosedDelegate messageClosedCallback;
};

/// The base of what messages are opened with.
class UIMessageParameters : public UIBaseParameters {
public:
  static void Describe(Class<UIMessageParameters>& c);

  /// Called once, when the message has closed.
  UIMessage::OnMessageClosedDelegate messageClosedCallback;
};

}  // namespace Solvane
