/*
 * Hands the registry the catalogs first and then the classes and enumerations of the game, player,
 * quest, shop and battle model. Classes such as BattleInfoData bring their registered name and
 * members in their own Describe, while a type that is added with a string takes its name from
 * here. The last step arranges the reset of the shared game data.
 */
#include "model/RegisterModel.h"

#include "engine/scene/Statics.h"
#include "model/battle/BattleConfigurationData.h"
#include "model/battle/BattleConnectionConnectorType.h"
#include "model/battle/BattleInfoData.h"
#include "model/battle/BattleMessageType.h"
#include "model/catalogs/RegisterCatalogs.h"
#include "model/game/GameData.h"
#include "model/game/GameLogic.h"
#include "model/player/PlayerData.h"

namespace Game {

void RegisterModel(GantryEngine::Registry& r) {
  GameCatalog::RegisterCatalogs(r);
  r.Add<GameLogic>();
  r.Add<GameState>("Game.GameState");

  r.Add<GamePlayer::PlayerData>();
  r.Add<GamePlayer::DeckData>();
  r.Add<GamePlayer::StockData>();
  r.Add<GamePlayer::CardData>();
  r.Add<GamePlayer::InventoryData>();
  r.Add<GamePlayer::CurrencyData>();
  r.Add<GamePlayer::CardPartsData>();
  r.Add<GamePlayer::ChestsData>();
  r.Add<GamePlayer::ChestData>();
  r.Add<GamePlayer::ChestState>("GamePlayer.Model.Inventory.Chest.ChestState");
  r.Add<GamePlayer::FreeChestData>();
  r.Add<GamePlayer::RewardData>();
  r.Add<GamePlayer::PlayerProgressData>();
  r.Add<GamePlayer::TutorialProgressData>();
  r.Add<GamePlayer::PlayerRewardsData>();
  r.Add<GamePlayer::RewardsReceivedTodayData>();
  r.Add<GamePlayer::PlayerStatsData>();
  r.Add<GamePlayer::MatchStatsData>();
  r.Add<GameQuest::QuestsData>();
  r.Add<GameQuest::QuestData>();
  r.Add<GameShop::DynamicShopData>();
  r.Add<GameShop::ShopCardsData>();
  r.Add<GameShop::ShopCardData>();

  r.Add<GameBattle::BattleConfigurationData>();
  r.Add<GameBattle::BattleInfoData>();
  r.Add<GameBattle::BattlePlayerData>();
  r.Add<GameBattle::PlayerTeam>("GameBattle.Model.PlayerTeam");
  r.Add<GameBattle::UnitType>("GameBattle.Model.UnitType");
  // An enumeration such as this one has a table of its members but no Describe to name it, so its
  // registered name is given here.
  r.Add<GameBattle::BattleMessageType>("GameBattle.Model.BattleMessageType");
  r.Add<GameBattle::BattleConnectionConnectorType>("GameBattle.Connection.BattleConnectionConnectorType");
  // Passes the function itself without calling it, so registration does not reset the game data.
  GantryEngine::ResetWhenHostEnds(GamePlayer::GameData::Reset);
}

}  // namespace Game
