/*
 * Connects the settings popup's controls with the stored settings, the account link and the popups
 * that it leads to. OnPopupAwake adds the handlers, and OnPopupInit loads the present values and
 * creates the AccountLink that the social toggle's handler uses. The sound, vibration and camera
 * shake toggles write their setting as they change, so nothing is left to save on closing. A
 * change of language comes back through OnLanguageChanged and rewrites the texts.
 */
#include "menus/settings/SettingsPopup.h"

#include "engine/device/Device.h"
#include "menus/main/MenuUtils.h"
#include "menus/settings/LanguageSelectorPopup.h"
#include "model/game/GameData.h"
#include "server/account/Settings.h"
#include "server/services/MusicManager.h"
#include "ui/framework/UIManager.h"

namespace Game {

using GameMusic::MusicManager;
using GameSettings::Settings;

void SettingsPopup::Describe(Class<SettingsPopup>& c) {
  using Self = SettingsPopup;
  c.Name("Game.UI.SettingsPopup").Extends<UIPopup>().Field<&Self::playerIdText>("playerIdText");
  c.Field<&Self::copyPlayerIdTextButton>("copyPlayerIdTextButton").Field<&Self::socialToggle>("socialToggle");
  c.Field<&Self::musicToggle>("musicToggle").Field<&Self::sfxToggle>("sfxToggle");
  c.Field<&Self::vibrationToggle>("vibrationToggle").Field<&Self::cameraShakeToggle>("cameraShakeToggle");
  c.Field<&Self::languageButton>("languageButton").Field<&Self::languageText>("languageText");
  c.Field<&Self::changeNameButton>("changeNameButton").Field<&Self::cheatsButton>("cheatsButton");
  c.Field<&Self::pagesContainer>("pagesContainer");
  c.Field<&Self::supportButton>("supportButton").Field<&Self::supportURL>("supportURL");
  c.Field<&Self::privacyPolicyButton>("privacyPolicyButton")
      .Field<&Self::privacyPolicyURL>("privacyPolicyURL");
  c.Field<&Self::tosButton>("tosButton").Field<&Self::tosURL>("tosURL");
}

void SettingsPopup::ShowPopup(OnPopupClosedDelegate popupClosedCallback) {
  UIManager::Instance()->ShowPopup(POPUP_NAME, std::move(popupClosedCallback));
}

void SettingsPopup::OnPopupAwake() {
  // Sound is stored as a volume but switched as on or off: on writes 1, off writes 0. The volume
  // is set before ApplySoundSettings, which is there to put the stored value into effect.
  musicToggle->onValueChanged.Add(this, [](bool on) {
    Settings::Instance()->SetMusicVolume(on ? 1 : 0);
    MusicManager::ApplySoundSettings();
  });
  sfxToggle->onValueChanged.Add(this, [](bool on) {
    Settings::Instance()->SetSFXVolume(on ? 1 : 0);
    MusicManager::ApplySoundSettings();
  });
  vibrationToggle->onValueChanged.Add(this, [](bool on) { Settings::Instance()->SetVibration(on); });
  cameraShakeToggle->onValueChanged.Add(this, [](bool on) { Settings::Instance()->SetCameraShake(on); });
  // Looks up accountLink when the toggle changes, not now, since OnPopupInit creates it; no change
  // may be reported before that.
  socialToggle->onValueChanged.Add(this, [this](bool on) { accountLink->OnToggleChanged(on); });

  copyPlayerIdTextButton->onClick.Add(this, [] { CopyPlayerId(); });
  languageButton->onClick.Add(this,
                              [] { UIManager::Instance()->ShowPopup(LanguageSelectorPopup::POPUP_NAME); });
  changeNameButton->onClick.Add(this, &SettingsPopup::OnChangeNameClicked);
  // The address is copied into the handler. A button without one is hidden, though it gets a
  // handler all the same.
  const auto offerPage = [this](Button& button, const std::string& url) {
    button.GetNode().SetActive(!url.empty());
    button.onClick.Add(this, [url] { GetDevice().OpenWebPage(url); });
  };
  offerPage(*supportButton, supportURL);
  offerPage(*privacyPolicyButton, privacyPolicyURL);
  offerPage(*tosButton, tosURL);
  // The joined text is empty only if all three addresses are: with just tosURL set, the row stays
  // and shows one button.
  pagesContainer->SetActive(!(supportURL + privacyPolicyURL + tosURL).empty());
  // By name, since the developer tools stand above the menus.
  cheatsButton->onClick.Add(this, [] { UIManager::Instance()->ShowPopup("CheatsPopup"); });
}

void SettingsPopup::OnPopupInit(const UIPopupParameters* /*parameters*/) {
  UpdateTexts();
  LocalizationManager::Instance()->AddLanguageChangedListener(this, &SettingsPopup::OnLanguageChanged);

  const Settings& settings = *Settings::Instance();
  // A volume is reduced to on or off here: anything above zero shows as on.
  musicToggle->ForceValue(settings.GetMusicVolume() > 0);
  sfxToggle->ForceValue(settings.GetSFXVolume() > 0);
  vibrationToggle->ForceValue(settings.Vibration());
  cameraShakeToggle->ForceValue(settings.CameraShake());
  accountLink = std::make_shared<AccountLink>(socialToggle);
  cheatsButton->GetNode().SetActive(GamePlayer::GameData::IsRoleAdminOrTester());
}

void SettingsPopup::OnClose() {
  UIPopup::OnClose();
  // There is no link if OnPopupInit has not run.
  if (accountLink) accountLink->HideWaitingServer();
}

void SettingsPopup::UpdateTexts() {
  playerIdText->SetText(GetPlayerIdText());
  const Language language = LocalizationManager::Instance()->GetCurrentLanguage();
  // GetLanguage returns a view even for a language that the catalog lacks, so the name is read
  // without a check.
  languageText->SetText(LanguageSelectorPopup::GetLanguage(language)->GetName());
}

void SettingsPopup::OnChangeNameClicked() {
  // Keeps to one name popup at a time: a further tap opens another only once the last has closed.
  if (!changeNamePopup || changeNamePopup->GetState() == UIState::Closed)
    changeNamePopup = ChangeNamePopup::Show();
}

}  // namespace Game
