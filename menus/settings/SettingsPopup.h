#pragma once

#include "engine/ui/text/Text.h"
#include "foundation/localization/LocalizationManager.h"
#include "menus/settings/AccountLink.h"
#include "menus/settings/ChangeNamePopup.h"

namespace Game {

/// Sound, vibration, camera shake, the games sign-in, language, name, and the way to our web pages.
class SettingsPopup final : public UIPopup {
public:
  static constexpr const char* POPUP_NAME = "SettingsPopup";

  static void Describe(Class<SettingsPopup>& c);

  static void ShowPopup(OnPopupClosedDelegate popupClosedCallback = {});

private:
  void OnPopupAwake() override;
  void OnPopupInit(const UIPopupParameters* parameters) override;
  void OnClose() override;

  void OnChangeNameClicked();
  void OnLanguageChanged(const LanguageChangedEventArgs& /*args*/) { UpdateTexts(); }
  void UpdateTexts();

  Ref<Text> playerIdText, languageText;
  Ref<UIDoubleButtonToggle> musicToggle, sfxToggle, vibrationToggle, cameraShakeToggle, socialToggle;
  Ref<Button> copyPlayerIdTextButton, languageButton, changeNameButton, cheatsButton;
  Ref<SceneNode> pagesContainer;  // the row of the next three
  Ref<Button> supportButton, privacyPolicyButton, tosButton;
  std::string supportURL, privacyPolicyURL, tosURL;

  std::shared_ptr<AccountLink> accountLink;
  Ref<ChangeNamePopup> changeNamePopup;
};

}  // namespace Game
