/*
 * Keeps an index into the text manager's list of available languages, which two buttons move and a
 * third turns into the current language. The list is fetched anew at each use, so the index is
 * only right while the list keeps its order. Opening the popup puts the index on the current
 * language. Stepping changes the label alone.
 */
#include "devtools/LocalizationTestPopup.h"

#include "devtools/CyclicSelection.h"
#include "devtools/cheats/CheatControls.h"
#include "engine/registry/Class.h"
#include "foundation/localization/LocalizationManager.h"
#include "menus/settings/LanguageSelectorPopup.h"

namespace Game {

namespace {

const std::vector<Language>& GetLoadedLanguages() {
  return LocalizationManager::Instance()->GetTextManager().GetAvailableLanguages();
}

}  // namespace

void LocalizationTestPopup::Describe(Class<LocalizationTestPopup>& c) {
  using Self = LocalizationTestPopup;
  c.Name("Game.UI.LocalizationTestPopup").Extends<UIPopup>();
  c.Field<&Self::prevLanguageButton>("prevLanguageButton")
      .Field<&Self::nextLanguageButton>("nextLanguageButton");
  c.Field<&Self::changeLanguageButton>("changeLanguageButton").Field<&Self::languageText>("languageText");
}

void LocalizationTestPopup::OnPopupAwake() {
  prevLanguageButton->onClick.Add(this, [this] { MoveSelection(-1); });
  nextLanguageButton->onClick.Add(this, [this] { MoveSelection(1); });
  changeLanguageButton->onClick.Add(this, [this] {
    LocalizationManager::Instance()->SetCurrentLanguage(GetLoadedLanguages().at(selectedLanguageIdx));
  });
}

void LocalizationTestPopup::OnPopupInit(const UIPopupParameters*) {
  const Language current = LocalizationManager::Instance()->GetCurrentLanguage();
  selectedLanguageIdx = int(CheatMenu::IndexOrFirst(GetLoadedLanguages(), current));
  UpdateSelectedLanguage();
}

void LocalizationTestPopup::MoveSelection(int places) {
  // The count is the divisor, so the list must not be empty. With 5 languages, -1 from index 0
  // gives (0 - 1 + 5) % 5 = 4.
  selectedLanguageIdx = StepAround(selectedLanguageIdx, places, int(GetLoadedLanguages().size()));
  UpdateSelectedLanguage();
}

void LocalizationTestPopup::UpdateSelectedLanguage() {
  // The call of at() throws if the index lies outside the list.
  const Language language = GetLoadedLanguages().at(selectedLanguageIdx);
  languageText->SetText(LanguageSelectorPopup::GetLanguage(language)->GetName() + " - " +
                        LocalizationManager::GetLanguageName(language) + " [" + EnumText(language) + "]");
}

}  // namespace Game
