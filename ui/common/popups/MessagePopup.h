#pragma once

// The general popup: up to two titles, a message, up to three buttons and a close button.
//
//   MessagePopup::Show("TID_exit", "TID_sure", {}, OnResult(this, [this](UIPopupResult result) { … }),
//                      MessageButton::YesNo | MessageButton::Close);

#include "engine/sound/AudioClip.h"
#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Flags for the buttons of a message popup. OK and YesNo also give their buttons texts and results.
enum class MessageButton {
  None = 0,
  Large = 1,
  SmallYellow = 2,
  SmallGreen = 4,
  OK = 8,
  YesNo = 16,
  Close = 32
};
constexpr MessageButton operator|(MessageButton a, MessageButton b) { return MessageButton(int(a) | int(b)); }
constexpr bool HasAny(MessageButton flags, MessageButton wanted) { return (int(flags) & int(wanted)) != 0; }

struct MessagePopupButtonDefinition {
  std::string textId;               // empty keeps the template's label
  int cost = 0;                     // shown when above 0
  std::function<void()> onClicked;  // replaces the closing of the popup
};

class MessagePopupParameters : public UIPopupParameters {
public:
  static constexpr MessageButton DEFAULT_BUTTONS = MessageButton::OK | MessageButton::Close;

  std::string title1Id, title2Id, messageId;
  std::vector<std::string> replaceKeys;  // the values of @%1, @%2 … in all three texts
  MessageButton buttons = DEFAULT_BUTTONS;
  MessagePopupButtonDefinition largeButton, smallYellowButton, smallGreenButton;
};

/// One button of the message popup, with an optional price.
class MessagePopupButton final : public Component {
public:
  static void Describe(Class<MessagePopupButton>& c);

  /// Shows a definition's text and cost, and stores what a click does.
  void Init(const MessagePopupButtonDefinition& definition, std::function<void()> click);

  void OnCreate() override;

private:
  Ref<Button> button;
  Ref<Text> text;
  Ref<SceneNode> costIconContainer;
  Ref<Text> costValue;
  std::function<void()> onClicked;
};

class MessagePopup final : public UIPopupWith<MessagePopupParameters> {
public:
  static constexpr MessageButton DEFAULT_BUTTONS = MessagePopupParameters::DEFAULT_BUTTONS;

  static void Describe(Class<MessagePopup>& c);

  static Ref<UIPopup> Show(std::string messageId, std::vector<std::string> replaceKeys,
                           OnPopupClosedDelegate popupClosedCallback,
                           MessageButton buttons = DEFAULT_BUTTONS);
  static Ref<UIPopup> Show(std::string titleId, std::string messageId, std::vector<std::string> replaceKeys,
                           OnPopupClosedDelegate popupClosedCallback,
                           MessageButton buttons = DEFAULT_BUTTONS);
  static Ref<UIPopup> Show(std::string title1Id, std::string title2Id, std::string messageId,
                           std::vector<std::string> replaceKeys, OnPopupClosedDelegate popupClosedCallback,
                           MessageButton buttons = DEFAULT_BUTTONS);
  /// Shows a message as the parameters say; a button without a text keeps the template's.
  static Ref<UIPopup> Show(MessagePopupParameters parameters, OnPopupClosedDelegate popupClosedCallback = {});

protected:
  void OnPopupInit(const MessagePopupParameters& parameters) override;
  /// Escape acts as the close button, where there is one.
  void OnEscapePressed() override;

private:
  void InitButton(MessagePopupButton& button, const MessagePopupButtonDefinition& definition, bool visible,
                  UIPopupResult clickResult);

  Ref<SceneNode> titlesContainer;
  Ref<SceneNode> untitledHeading;  // fills the header of a message without a title
  Ref<Text> title1Text, title2Text, messageText;
  Ref<MessagePopupButton> largeButton, smallYellowButton, smallGreenButton;
  Ref<AudioClip> showSound;
};

}  // namespace Game
