#pragma once

#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Lets a tester step through the loaded languages, see how each is named, and switch to it.
class LocalizationTestPopup final : public UIPopup {
public:
  static constexpr const char* PopupName = "LocalizationTestPopup";

  static void Describe(Class<LocalizationTestPopup>& c);

protected:
  void OnPopupAwake() override;
  void OnPopupInit(const UIPopupParameters* parameters) override;

private:
  /// Moves the selection by some places, round the ends of the list.
  void MoveSelection(int places);
  void UpdateSelectedLanguage();

  Ref<Button> prevLanguageButton, nextLanguageButton, changeLanguageButton;
  Ref<Text> languageText;
  int selectedLanguageIdx = 0;
};

}  // namespace Game
