#pragma once

#include "server/operations/AccountOperations.h"
#include "server/operations/BattleOperations.h"
#include "server/operations/CardOperations.h"
#include "server/operations/CheatOperation.h"
#include "server/operations/ChestOperations.h"
#include "server/operations/LoginOperations.h"
#include "server/operations/QuestOperations.h"
#include "server/operations/ShopOperations.h"

namespace GameServer {

/// Receives the text of a downloaded catalog document, and the catalogs that were read from it.
using CatalogCacheCallback =
    std::function<void(const std::string& json, const std::shared_ptr<GameCatalog::Catalogs>& catalogs)>;

/// Builds a new action for each operation: over HTTP, or answered by the offline server.
class ActionsFactory {
public:
  virtual ~ActionsFactory() = default;

  /// The callback, which may be null, runs before the action completes.
  virtual std::shared_ptr<GameCatalog::GetCatalogAction> GetCatalog(
      CatalogCacheCallback customCacheCallback) = 0;
  /// An empty address stands for the game server's own.
  virtual std::shared_ptr<GameBattle::FindOpponentAction> FindOpponent(
      const std::string& matchmakingServerUrl) = 0;

  virtual std::shared_ptr<GamePlayer::LoginAction> Login() = 0;
  virtual std::shared_ptr<GamePlayer::SelectDeckCardsAction> SelectDeckCards() = 0;
  virtual std::shared_ptr<GamePlayer::CheatAction> Cheat() = 0;
  virtual std::shared_ptr<GameBattle::ApplyBattleRewardsAction> ApplyBattleRewards() = 0;
  virtual std::shared_ptr<GamePlayer::StartOpeningChestAction> StartOpeningChest() = 0;
  virtual std::shared_ptr<GamePlayer::FinishOpeningChestAction> FinishOpeningChest() = 0;
  virtual std::shared_ptr<GamePlayer::SpeedupOpeningChestAction> SpeedupOpeningChest() = 0;
  virtual std::shared_ptr<GamePlayer::OpenFreeChestAction> OpenFreeChest() = 0;
  virtual std::shared_ptr<GamePlayer::UpgradeCardAction> UpgradeCard() = 0;
  virtual std::shared_ptr<GameShop::ShopBuyItemAction> ShopBuyItem() = 0;
  virtual std::shared_ptr<GameShop::ShopBuyCardAction> ShopBuyCard() = 0;
  virtual std::shared_ptr<GameShop::ShopRefreshCardsAction> ShopRefreshCards() = 0;
  virtual std::shared_ptr<GamePlayer::ChangePlayerNameAction> ChangePlayerName() = 0;
  virtual std::shared_ptr<GamePlayer::StartTutorialAction> StartTutorial() = 0;
  virtual std::shared_ptr<GamePlayer::EndTutorialAction> EndTutorial() = 0;
  virtual std::shared_ptr<GamePlayer::LinkGooglePlayGameServicesAction> LinkGooglePlayGameServices() = 0;
  virtual std::shared_ptr<GamePlayer::QueryGooglePlayGameServicesUserAction>
  QueryGooglePlayGameServicesUser() = 0;
  virtual std::shared_ptr<GameQuest::RefreshActiveQuestAction> RefreshActiveQuest() = 0;
  virtual std::shared_ptr<GameQuest::ClaimActiveQuestAction> ClaimActiveQuest() = 0;
};

}  // namespace GameServer
