#include "model/RegisterModel.h"

#include "engine/scene/Statics.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleConnectionConnectorType.h"
#include "model/battle/BattleInfoData.h"
#include "model/battle/BattleMessageType.h"
#include "model/catalogs/RegisterCatalogs.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/CardData.h"
#include "model/player/ChestData.h"

namespace Game {

void RegisterModel(GantryEngine::Registry& r) {
  GameCatalog::RegisterCatalogs(r);
  r.Add<GameLogic>();
  r.Add<GameState>("Game.GameState");
  r.Add<GamePlayer::CardData>();
  r.Add<GamePlayer::ChestData>();
  r.Add<GamePlayer::ChestState>("GamePlayer.Model.Inventory.Chest.ChestState");
  r.Add<GameBattle::BattleConfigurationData>();
  r.Add<GameBattle::BattleInfoData>();
  r.Add<GameBattle::BattlePlayerData>();
  r.Add<GameBattle::BattleMessageType>("GameBattle.Model.BattleMessageType");
  r.Add<GameBattle::BattleConnectionConnectorType>("GameBattle.Connection.BattleConnectionConnectorType");
  GantryEngine::ResetWhenHostEnds(GamePlayer::GameData::Reset);
}

}  // namespace Game
