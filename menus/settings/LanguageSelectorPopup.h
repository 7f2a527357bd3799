#pragma once

#include "engine/ui/text/Text.h"
#include "foundation/localization/Language.h"
#include "model/views/LanguageViewDefinition.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Game {

using LanguageView = std::shared_ptr<GameCatalog::LanguageViewDefinition>;

/// One language to choose.
class LanguageSelectorPopupButton final : public Component {
public:
  using OnSelectionChanged = std::function<void(const LanguageView&, bool selected)>;

  static void Describe(Class<LanguageSelectorPopupButton>& c);

  /// Shows a language's name, and gives both of its buttons an id for scripts, such as "off [en]".
  void Init(LanguageView language, OnSelectionChanged onSelectionChanged);
  const LanguageView& GetLanguageDefinition() const { return languageDefinition; }

  /// Whether the language is marked as chosen.
  bool Selected() const { return selectButton->GetValue(); }
  /// Sets the mark without calling back.
  void SetSelected(bool value) { selectButton->ForceValue(value); }

private:
  Ref<UIDoubleButtonSelect> selectButton;
  std::vector<Ref<Text>> texts;

  LanguageView languageDefinition;
};

/// Lists the languages of the view catalog, and switches to one after asking.
class LanguageSelectorPopup final : public UIPopup {
public:
  static constexpr const char* POPUP_NAME = "LanguageSelectorPopup";

  static void Describe(Class<LanguageSelectorPopup>& c);

  /// A language's view. One that the catalog lacks is logged, and named by its id.
  static LanguageView GetLanguage(Language language);
  /// The language that a view's id names, in any letter case.
  static Optional<Language> GetLanguage(const GameCatalog::LanguageViewDefinition& languageDefinition);

private:
  void OnPopupInit(const UIPopupParameters* parameters) override;
  void OnLanguageSelected(const LanguageView& language);
  void SwitchLanguage(const LanguageView& language);
  void UpdateSelection();

  Ref<GridLayout> buttonsGrid;
  Ref<LanguageSelectorPopupButton> languageButtonItemBlueprint;

  LanguageView selectedLanguage;
  std::vector<Ref<LanguageSelectorPopupButton>> languageButtons;
};

}  // namespace Game
