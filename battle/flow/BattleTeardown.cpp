#include "battle/flow/BattleTeardown.h"

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/view/BattleSimulationView.h"
#include "engine/scene/Scenes.h"
#include "model/views/ViewCatalogs.h"

namespace GameBattle {

void UnloadMapAndDisconnect() {
  // Every map is tried, since the battle information may be missing or that of an earlier battle.
  for (const auto& map : GameCatalog::ViewCatalogs::Instance().GetMaps().GetEntries())
    if (const auto scene = GetScenes().Get(map->GetScene())) GetScenes().Unload(scene);
  BattleConnectionClient::Instance()->Disconnect();
}

void AbandonBattle() {
  BattleLogic& flow = *BattleLogic::Instance();
  if (flow.GetState() == BattleState::None) return;
  flow.SwitchToState(BattleState::None);
  UnloadMapAndDisconnect();
  Game::BattleSimulationView::Instance()->EndBattle();
}

}  // namespace GameBattle
