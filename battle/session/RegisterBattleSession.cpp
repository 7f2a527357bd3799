/*
 * Adds the battle session's types to the engine's registry and connects two settings to them: the
 * port given to the offline server code and the debug settings of the single-player connector.
 */
#include "battle/session/RegisterBattleSession.h"

#include "battle/session/BattleLogic.h"
#include "battle/session/connection/BattleConnectionClient.h"
#include "battle/session/connection/BattleConnectionClientConnectorSingleplayer.h"
#include "battle/session/testserver/BattleTestServerBehavior.h"
#include "engine/scene/Statics.h"
#include "server/offline/FakeActionsFactory.h"

namespace Game {

void RegisterBattleSession(GantryEngine::Registry& registry) {
  using namespace GameBattle;
  registry.Add<BattleConnectionClient>();
  registry.Add<BattleLogic>();
  registry.Add<BattleState>("GameBattle.Model.BattleState");
  registry.Add<BattleTestServerBehavior>();
  // The lambda looks the port up when it is called, so registering needs no test server instance
  // yet.
  GameServer::SetFakeBattleServerPort([] { return BattleTestServerBehavior::Instance()->udpPort; });
  ResetWhenHostEnds([] { BattleConnectionClientConnectorSingleplayer::debugSettings = {}; });
}

}  // namespace Game
