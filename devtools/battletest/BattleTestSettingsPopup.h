#pragma once

#include "devtools/CyclicSelection.h"
#include "model/views/MapViewDefinition.h"
#include "ui/common/Namespaces.h"
#include "ui/framework/UIPopup.h"
#include "ui/framework/widgets/UIDoubleButtons.h"

namespace Game {

/// Changes the running test battle: its health bars, its main ships' rules, its units and its map.
class BattleTestSettingsPopup final : public UIPopup {
public:
  static constexpr const char* PopupName = "BattleTestSettingsPopup";

  static void Describe(Class<BattleTestSettingsPopup>& c);

  static void ShowPopup(OnPopupClosedDelegate popupClosedCallback = {});

private:
  void OnPopupAwake() override;
  void OnPopupInit(const UIPopupParameters* parameters) override;
  void StepMap(int step);
  void ShowSelectedMap();
  void LoadSelectedMap();

  Ref<UIDoubleButtonToggle> hpBarsToggle, hpValuesToggle, immuneMainShipsToggle, dummyMainShipsToggle;
  Ref<Button> clearUnitsButton, prevMapButton, nextMapButton, loadMapButton;

  CyclicSelection<GameCatalog::MapViewDefinition> maps;
};

}  // namespace Game
