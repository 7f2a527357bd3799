#pragma once

#include "engine/ui/text/Text.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class PlanetHolderUI;

struct BattleFindingPopupParameters : UIPopupParameters {
  explicit BattleFindingPopupParameters(std::string map) : mapId(std::move(map)) {}

  std::string mapId;
};

/// Shows a battle's planet while an opponent is found. It closes with Cancel when the player gives up.
class BattleFindingPopup final : public UIPopupWith<BattleFindingPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "BattleFindingPopup";

  static void Describe(Class<BattleFindingPopup>& c);

  /// Shows the progress of the search, which is seen only against development servers.
  void SetState(std::string text) { stateText->SetText(std::move(text)); }
  void CancelFinding() { ClosePopup(UIPopupResult::Cancel); }

  Ref<Text> title;
  Ref<Button> cancelButton;

private:
  void OnPopupAwake() override { cancelButton->GetNode().SetActive(true); }
  void OnPopupInit(const BattleFindingPopupParameters& parameters) override;
  void OnEscapePressed() override;

  Ref<Text> stateText;
  Ref<PlanetHolderUI> planetHolder;
};

}  // namespace Game
