/*
 * Lets the tester change the test battle while it runs. The handlers are attached when the popup
 * awakes, and each initialisation then sets the toggles and the map list to the current values.
 * Toggles write straight to the debug settings or the battle rules, whereas the arrows only move a
 * selection. That selection takes effect through the load button, which saves the map id and
 * restarts the scene.
 */
#include "devtools/battletest/BattleTestSettingsPopup.h"

#include "battle/rules/entities/WorldEntityManager.h"
#include "battle/session/Battle.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleEditor.h"
#include "devtools/battletest/BattleTestLogic.h"
#include "foundation/localization/LocalizationHelper.h"
#include "model/views/ViewCatalogs.h"
#include "ui/framework/UIManager.h"

namespace Game {

namespace {

void DestroyAllButMainShips() {
  const auto& battle = Battle::Instance().GetBattleSimulation();
  if (battle == nullptr) return;  // it has ended behind the popup
  for (const PlayerTeam team : {PlayerTeam::Team1, PlayerTeam::Team2}) {
    // The list is a copy, since destroying an entity may change the manager's own list during the
    // loop.
    const std::vector<WorldEntity*> entities = battle->GetEntitiesManager()->GetPlayerTeamEntities(team);
    for (WorldEntity* entity : entities)
      if (!entity->IsMainShip()) entity->DestroySelfEntity();
  }
}

}  // namespace

void BattleTestSettingsPopup::Describe(Class<BattleTestSettingsPopup>& c) {
  using P = BattleTestSettingsPopup;
  c.Name("Game.UI.BattleTestSettingsPopup").Extends<UIPopup>();
  c.Field<&P::hpBarsToggle>("hpBarsToggle").Field<&P::hpValuesToggle>("hpValuesToggle");
  c.Field<&P::immuneMainShipsToggle>("immuneMainShipsToggle");
  c.Field<&P::dummyMainShipsToggle>("dummyMainShipsToggle");
  c.Field<&P::clearUnitsButton>("clearUnitsButton").Field<&P::loadMapButton>("loadMapButton");
  c.Field<&P::prevMapButton>("prevMapButton").Field<&P::nextMapButton>("nextMapButton");
}

void BattleTestSettingsPopup::ShowPopup(OnPopupClosedDelegate popupClosedCallback) {
  UIManager::Instance()->ShowPopup(PopupName, std::move(popupClosedCallback));
}

void BattleTestSettingsPopup::OnPopupAwake() {
  hpBarsToggle->onValueChanged.Add(this,
                                   [](bool on) { BattleEditor::GetDebugSettings().SetHPBarsVisible(on); });
  hpValuesToggle->onValueChanged.Add(this,
                                     [](bool on) { BattleEditor::GetDebugSettings().SetHPValueVisible(on); });
  // The running battle reads these rules, so a change takes effect at once.
  immuneMainShipsToggle->onValueChanged.Add(
      this, [](bool on) { BattleLogic::GetRulesOrDefault()->immuneMainShips = on; });
  dummyMainShipsToggle->onValueChanged.Add(
      this, [](bool on) { BattleLogic::GetRulesOrDefault()->dummyMainShips = on; });
  clearUnitsButton->onClick.Add(this, [] { DestroyAllButMainShips(); });
  prevMapButton->onClick.Add(this, [this] { StepMap(-1); });
  nextMapButton->onClick.Add(this, [this] { StepMap(1); });
  loadMapButton->onClick.Add(this, [this] { LoadSelectedMap(); });
}

void BattleTestSettingsPopup::OnPopupInit(const UIPopupParameters*) {
  // Should setting a toggle raise its change event, the handler merely writes back the value that
  // was just read.
  hpBarsToggle->ForceValue(BattleEditor::GetDebugSettings().HPBarsVisible());
  hpValuesToggle->ForceValue(BattleEditor::GetDebugSettings().HPValueVisible());
  // The rules are fetched anew here and in each toggle handler and are never kept, because every
  // entry into the battle state starts a battle with a newly prepared configuration.
  const auto rules = BattleLogic::GetRulesOrDefault();
  immuneMainShipsToggle->ForceValue(rules->immuneMainShips);
  dummyMainShipsToggle->ForceValue(rules->dummyMainShips);
  // The list opens at the map that the next battle would use, found with the same fallback as in
  // the battle state.
  maps.Reset(GameCatalog::ViewCatalogs::Instance().GetMaps().GetEntries(),
             BattleTestStateBattle::GetSavedSelectedMapId());
  ShowSelectedMap();
}

void BattleTestSettingsPopup::StepMap(int step) {
  maps.Step(step);
  ShowSelectedMap();
}

void BattleTestSettingsPopup::ShowSelectedMap() {
  // The popup's labels are spread over several panel nodes, so each one is refreshed.
  for (const auto& panel : GetPanelNodes())
    LocalizationHelper::RefreshLabels(*panel, {{"stadiumName", maps.Get().GetId()}});
}

void BattleTestSettingsPopup::LoadSelectedMap() {
  const std::string& mapId = maps.Get().GetId();
  const auto& battle = BattleLogic::Instance()->GetBattleInfo();
  // Loading the map that is already being played does nothing, so this button cannot restart a
  // battle on the same map. Without a battle the check is passed over and the selected map is
  // loaded.
  if (battle != nullptr && battle->GetMapId() == mapId) return;
  // Must come before the reload: the battle state takes its map from the preferences, and would
  // otherwise start on the old one.
  BattleTestStateBattle::SaveSelectedMapId(mapId);
  BattleTestLogic::IfAvailable([](BattleTestLogic& scene) { scene.Reload(); });
}

}  // namespace Game
