#pragma once

#include "engine/ui/widgets/TextInput.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

/// Asks for a new player name. Any that is not empty is taken at once; the rest is the server's to check.
class ChangeNamePopup final : public UIPopup {
public:
  static constexpr const char* POPUP_NAME = "ChangeNamePopup";

  static void Describe(Class<ChangeNamePopup>& c);

  /// Opens the popup, which closes with Ok once the player has a name.
  static Ref<ChangeNamePopup> Show(OnPopupClosedDelegate popupClosedCallback = {});

  /// What the player has written, without white space at its ends.
  std::string GetNewPlayerName() const;

  void OnUpdate() override { KeepAboveKeyboard(); }

private:
  void OnPopupInit(const UIPopupParameters* parameters) override;
  void OnOpen() override;
  void OnContinueClicked();
  void KeepAboveKeyboard();

  Ref<RectTransform> centerer;  // stretched over the display, with the content in its middle
  Ref<TextInput> nameInput;
  Ref<SceneNode> errorIndicator;
  Ref<Button> continueBtn;
};

}  // namespace Game
