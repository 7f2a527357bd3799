/*
 * Carries out a shop purchase as an object that holds the item and two callbacks. The factory
 * function hides the concrete class behind its interface; BuyItem then sends the item with the
 * current player to the server and turns the reply into one of the callbacks.
 */
#include "server/ShopItemPurchaseStrategy.h"

#include "model/game/GameData.h"
#include "server/Server.h"

namespace GameShop::ShopItemPurchaseStrategyFactory {

namespace {

class DefaultItemPurchaseStrategy final : public IShopItemPurchaseStrategy {
public:
  DefaultItemPurchaseStrategy(ShopItem item, OnPurchaseSuccess succeeded, OnPurchaseError failed)
      : shopItem(std::move(item)), onSuccess(std::move(succeeded)), onError(std::move(failed)) {}

  void BuyItem() override {
    // Both lambdas copy the whole strategy, so the item and the callbacks are still there when the
    // answer comes after the strategy is destroyed. Capturing the bare pointer would break that.
    GameServer::Server::Instance()->ShopBuyItem(
        ShopBuyItemActionParameter(GamePlayer::GameData::GetPlayer(), shopItem),
        [*this](const ShopBuyItemActionResponse& reply) {
          if (onSuccess) onSuccess(shopItem, reply.GetRewards());
        },
        [*this](Solvane::AsyncActionErrorType /*type*/, const std::string& message) {
          // The error type is dropped; the shop gets only the message.
          if (onError) onError(shopItem, message);
        });
  }

private:
  ShopItem shopItem;
  OnPurchaseSuccess onSuccess;
  OnPurchaseError onError;
};

}  // namespace

std::unique_ptr<IShopItemPurchaseStrategy> BuildPurchaseStrategy(ShopItem shopItem,
                                                                 OnPurchaseSuccess onPurchaseSuccess,
                                                                 OnPurchaseError onPurchaseError) {
  return std::make_unique<DefaultItemPurchaseStrategy>(std::move(shopItem), std::move(onPurchaseSuccess),
                                                       std::move(onPurchaseError));
}

}  // namespace GameShop::ShopItemPurchaseStrategyFactory
