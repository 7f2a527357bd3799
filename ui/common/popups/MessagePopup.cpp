/*
 * Builds a general message popup whose texts, buttons and results come from one parameter object.
 * The shorter Show overloads pack their arguments into that object, adding the standard button
 * texts for OK and YesNo, and the last one hands it to the UI manager. On opening, OnPopupInit
 * fills the labels, hides what is unused and gives each of the three buttons either its own action
 * or a closing result.
 */
#include "ui/common/popups/MessagePopup.h"

#include "foundation/localization/GameLocalizationManager.h"
#include "foundation/sound/SoundManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

void MessagePopupButton::Describe(Class<MessagePopupButton>& c) {
  using Self = MessagePopupButton;
  c.Name("Game.UI.MessagePopupButton").Extends<Component>();
  c.Field<&Self::button>("button").Field<&Self::text>("text");
  c.Field<&Self::costIconContainer>("costIconContainer").Field<&Self::costValue>("costValue");
}

void MessagePopupButton::OnCreate() {
  // Registered once; the action is looked up at click time, so Init can run later or again without
  // adding a second handler.
  button->onClick.Add(this, [this] {
    if (onClicked) onClicked();
  });
}

void MessagePopupButton::Init(const MessagePopupButtonDefinition& definition, std::function<void()> click) {
  onClicked = std::move(click);
  if (!definition.textId.empty())
    text->SetText(GameLocalizationManager::Instance()->GetText(definition.textId));
  // A cost of 0 or less hides both the icon and the number; the number is still written, but
  // unseen.
  costIconContainer->SetActive(definition.cost > 0);
  costValue->GetNode().SetActive(definition.cost > 0);
  costValue->SetText(std::to_string(definition.cost));
}

void MessagePopup::Describe(Class<MessagePopup>& c) {
  using Self = MessagePopup;
  c.Name("Game.UI.MessagePopup").Extends<UIPopup>().Field<&Self::titlesContainer>("titlesContainer");
  c.Field<&Self::title1Text>("title1Text").Field<&Self::title2Text>("title2Text");
  c.Field<&Self::messageText>("messageText").Field<&Self::largeButton>("largeButton");
  c.Field<&Self::smallYellowButton>("smallYellowButton").Field<&Self::smallGreenButton>("smallGreenButton");
  c.Field<&Self::untitledHeading>("untitledHeading").Field<&Self::showSound>("showSound");
}

Ref<UIPopup> MessagePopup::Show(std::string messageId, std::vector<std::string> replaceKeys,
                                OnPopupClosedDelegate popupClosedCallback, MessageButton buttons) {
  return Show("", "", std::move(messageId), std::move(replaceKeys), std::move(popupClosedCallback), buttons);
}

Ref<UIPopup> MessagePopup::Show(std::string titleId, std::string messageId,
                                std::vector<std::string> replaceKeys,
                                OnPopupClosedDelegate popupClosedCallback, MessageButton buttons) {
  return Show(std::move(titleId), "", std::move(messageId), std::move(replaceKeys),
              std::move(popupClosedCallback), buttons);
}

Ref<UIPopup> MessagePopup::Show(std::string title1Id, std::string title2Id, std::string messageId,
                                std::vector<std::string> replaceKeys,
                                OnPopupClosedDelegate popupClosedCallback, MessageButton buttons) {
  MessagePopupParameters parameters;
  parameters.title1Id = std::move(title1Id);
  parameters.title2Id = std::move(title2Id);
  parameters.messageId = std::move(messageId);
  parameters.replaceKeys = std::move(replaceKeys);
  parameters.buttons = buttons;
  // Only the texts are set here; OnPopupInit chooses the results from the same flags. A caller
  // that passes its own MessagePopupParameters bypasses this step, so with OK or YesNo it keeps
  // the template's labels unless it sets textId itself.
  if (HasAny(buttons, MessageButton::OK)) parameters.largeButton.textId = "TID_ok";
  if (HasAny(buttons, MessageButton::YesNo)) {
    parameters.smallYellowButton.textId = "TID_no";
    parameters.smallGreenButton.textId = "TID_yes";
  }
  return Show(std::move(parameters), std::move(popupClosedCallback));
}

Ref<UIPopup> MessagePopup::Show(MessagePopupParameters parameters,
                                OnPopupClosedDelegate popupClosedCallback) {
  return UIManager::Instance()->ShowPopup<MessagePopup>("MessagePopup", parameters,
                                                        std::move(popupClosedCallback));
}

void MessagePopup::OnPopupInit(const MessagePopupParameters& parameters) {
  // An empty id clears the label instead of being looked up, so no text of the template shows
  // through.
  const auto fill = [&](Text& label, const std::string& id) {
    label.SetText(id.empty() ? "" : GameLocalizationManager::Instance()->GetText(id, parameters.replaceKeys));
  };
  fill(*title1Text, parameters.title1Id);
  fill(*title2Text, parameters.title2Id);
  fill(*messageText, parameters.messageId);
  title1Text->GetNode().SetActive(!parameters.title1Id.empty());
  title2Text->GetNode().SetActive(!parameters.title2Id.empty());
  titlesContainer->SetActive(!parameters.title1Id.empty() || !parameters.title2Id.empty());
  untitledHeading->SetActive(parameters.title1Id.empty());

  const auto has = [&](MessageButton flag) { return HasAny(parameters.buttons, flag); };
  // OK and YesNo show their buttons and pick the results, while the plain flags show a button that
  // answers Close. With YesNo | Close the flags are 16 + 32 = 48: 48 & 8 and 48 & 1 are 0, so the
  // large button hides; 48 & 16 shows the small ones with No and Yes, and 48 & 32 shows the close
  // button.
  const bool ok = has(MessageButton::OK), yesNo = has(MessageButton::YesNo);
  using enum UIPopupResult;
  InitButton(*largeButton, parameters.largeButton, ok || has(MessageButton::Large), ok ? Ok : Close);
  InitButton(*smallYellowButton, parameters.smallYellowButton, yesNo || has(MessageButton::SmallYellow),
             yesNo ? No : Close);
  InitButton(*smallGreenButton, parameters.smallGreenButton, yesNo || has(MessageButton::SmallGreen),
             yesNo ? Yes : Close);
  closeButton->GetNode().SetActive(has(MessageButton::Close));

  if (showSound) SoundManager::Instance()->PlayUISound(showSound);
}

void MessagePopup::OnEscapePressed() {
  // Judged by the button's node, whose state OnPopupInit sets from the Close flag. Without that
  // flag the key does nothing here.
  if (closeButton->GetNode().Active()) ClosePopup(UIPopupResult::Close);
}

void MessagePopup::InitButton(MessagePopupButton& button, const MessagePopupButtonDefinition& definition,
                              bool visible, UIPopupResult clickResult) {
  button.GetNode().SetActive(visible);
  // A definition's own action replaces the closing, so clickResult goes unused and the action
  // itself has to close the popup if it should go away. Hidden buttons are set up in the same way.
  if (definition.onClicked)
    button.Init(definition, definition.onClicked);
  else
    button.Init(definition, Bound(this, [this, clickResult] { ClosePopup(clickResult); }));
}

}  // namespace Game
