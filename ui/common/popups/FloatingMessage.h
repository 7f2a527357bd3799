#pragma once

#include "foundation/localization/TextLocalization.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIMessage.h"

namespace Game {

class FloatingMessageParameters : public UIMessageParameters {
public:
  std::string messageId;
  NamedValues replaceObj;                // the values of {name} in the text
  std::vector<std::string> replaceKeys;  // which of them also fill @%1, @%2 …
};

/// A short text at a world position, which stays for a moment and then rises and fades. It keeps clear of the
/// screen's sides.
class FloatingMessage : public UIMessage {
public:
  static void Describe(Class<FloatingMessage>& c);

  /// Shows a text in the template of that name, in place of all other floating messages.
  static void ShowFloatingMessage(const std::string& name, std::string messageId, Vector3 position);
  /// Shows a text with named values.
  static void ShowFloatingMessage(const std::string& name, std::string messageId, NamedValues replaceObj,
                                  Vector3 position, bool closeOtherMessages);
  /// Shows a text as the parameters say.
  static void ShowFloatingMessage(const std::string& name, const FloatingMessageParameters& parameters,
                                  Vector3 position, bool closeOtherMessages);

  Ref<TextLocalization> label;
  float floatingHeight = 0.2F;  // in canvas units

protected:
  void OnMessageAwake() override;
  void OnMessageInit(const UIMessageParameters* parameters) override;
  Tween GetOutroTweenAnimation() override;
  void StopAllTweens() override;

private:
  Tween alphaTween;
};

}  // namespace Game
