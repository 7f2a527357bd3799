/*
 * Lists the catalog's languages as buttons and switches the game to the one the player confirms. A
 * choice passes from the button to a yes-or-no message and from there to SwitchLanguage. The
 * selectedLanguage member is the single source for the marks: UpdateSelection sets every button
 * from it, after a refusal or failure as well as after a switch.
 */
#include "menus/settings/LanguageSelectorPopup.h"

#include "base/Strings.h"
#include "engine/resources/Instantiate.h"
#include "foundation/localization/LocalizationManager.h"
#include "foundation/utils/LetterCase.h"
#include "model/views/ViewCatalogs.h"
#include "ui/common/popups/MessagePopup.h"
#include "ui/framework/interactables/InteractableId.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

void LanguageSelectorPopupButton::Describe(Class<LanguageSelectorPopupButton>& c) {
  using Self = LanguageSelectorPopupButton;
  c.Name("Game.UI.LanguageSelectorPopupButton").Extends<Component>();
  c.Field<&Self::selectButton>("selectButton").Field<&Self::texts>("texts");
}

// Meant to run once for a button: a second call would lengthen the ids again and add another
// listener.
void LanguageSelectorPopupButton::Init(LanguageView language, OnSelectionChanged onSelectionChanged) {
  languageDefinition = std::move(language);
  // All buttons come from one blueprint, so the language's id is appended to tell their
  // interactable ids apart.
  for (const auto& button : {selectButton->buttonSelected, selectButton->buttonOff})
    if (const auto name = button->GetNode().GetComponent<InteractableId>())
      name->id += name->GetComponentId() + " [" + languageDefinition->GetId() + "]";
  selectButton->onValueChanged.Add(this, [this, onSelectionChanged](bool selected) {
    if (onSelectionChanged) onSelectionChanged(languageDefinition, selected);
  });
  for (const auto& text : texts) text->SetText(languageDefinition->GetName());
}

void LanguageSelectorPopup::Describe(Class<LanguageSelectorPopup>& c) {
  using Self = LanguageSelectorPopup;
  c.Name("Game.UI.LanguageSelectorPopup").Extends<UIPopup>().Field<&Self::buttonsGrid>("buttonsGrid");
  c.Field<&Self::languageButtonItemBlueprint>("languageButtonItemBlueprint");
}

// Looks the view up by the enum member's name in lower case. If the catalog has none, it logs that
// and builds a view from the id, so callers still get one to work with.
LanguageView LanguageSelectorPopup::GetLanguage(Language language) {
  const std::string id = ToLower(EnumText(language));
  if (auto view = GameCatalog::ViewCatalogs::Instance().GetLanguages().FindById(id)) return view;
  GetLog().Error("Missing LanguageViewDefinition with id [" + id + "]. Check ViewCatalog/Languages.");
  return std::make_shared<GameCatalog::LanguageViewDefinition>(id, id);
}

// The reverse lookup ignores case, so a member named English would match the id "english". The
// result is empty when no member matches.
Optional<Language> LanguageSelectorPopup::GetLanguage(
    const GameCatalog::LanguageViewDefinition& languageDefinition) {
  for (const auto& member : EnumTable(Language{}))
    if (EqualsIgnoreCase(member.name, languageDefinition.GetId())) return Just(member.value);
  return {};
}

void LanguageSelectorPopup::OnPopupInit(const UIPopupParameters* /*parameters*/) {
  // Clears whatever the grid already holds, so that it shows only the buttons made below.
  GantryUIUtils::RemoveAllChildren(buttonsGrid->GetTransform());
  for (const auto& language : GameCatalog::ViewCatalogs::Instance().GetLanguages().GetEntries()) {
    const auto button = Instantiate(languageButtonItemBlueprint, &buttonsGrid->GetTransform());
    button->Init(language,
                 Bound(this, [this](const LanguageView& chosen, bool) { OnLanguageSelected(chosen); }));
    languageButtons.push_back(button);
  }
  // Has to be set before UpdateSelection, which compares each button's language with it.
  selectedLanguage = GetLanguage(LocalizationManager::Instance()->GetCurrentLanguage());
  UpdateSelection();
}

void LanguageSelectorPopup::OnLanguageSelected(const LanguageView& language) {
  // Choosing the current language again asks nothing.
  if (language == selectedLanguage) return;
  const auto onAnswer = OnResult(this, [this, language](UIPopupResult answer) {
    if (answer == UIPopupResult::Yes) SwitchLanguage(language);
    // Runs for every answer. After a No the mark returns to the old language, because
    // selectedLanguage has not changed.
    UpdateSelection();
  });
  MessagePopup::Show("TID_language", "TID_language_settings_confirmation", {}, onAnswer,
                     MessageButton::YesNo | MessageButton::Close);
}

void LanguageSelectorPopup::SwitchLanguage(const LanguageView& language) {
  LocalizationManager& localization = *LocalizationManager::Instance();
  const Optional<Language> value = GetLanguage(*language);
  // The presence check comes first, so the default value is never looked up as if it were the
  // chosen language. A language without loaded texts is refused before anything changes, and the
  // present one stays in use.
  if (!value.IsPresent() ||
      !localization.GetTextManager().GetLocalizations().contains(value.ValueOrDefault()))
    return GetLog().Error("There are no texts for the language [" + language->GetId() + "]");
  selectedLanguage = language;
  localization.SetCurrentLanguage(value.ValueOrDefault());
}

void LanguageSelectorPopup::UpdateSelection() {
  for (const auto& button : languageButtons)
    button->SetSelected(button->GetLanguageDefinition() == selectedLanguage);
}

}  // namespace Game
