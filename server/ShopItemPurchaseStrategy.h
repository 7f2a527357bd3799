#pragma once

// How the shop's widgets buy an item without knowing how it is paid. Today every item costs gems.

#include <functional>

#include "model/player/RewardData.h"

namespace GameCatalog {
class ShopItemDefinition;
}

namespace GameShop {

class IShopItemPurchaseStrategy {
public:
  virtual ~IShopItemPurchaseStrategy() = default;
  /// Buys the item for the session's player. The purchase goes on when the strategy is dropped.
  virtual void BuyItem() = 0;
};

namespace ShopItemPurchaseStrategyFactory {

using ShopItem = std::shared_ptr<GameCatalog::ShopItemDefinition>;
using OnPurchaseSuccess = std::function<void(const ShopItem&, const GamePlayer::Rewards&)>;
using OnPurchaseError = std::function<void(const ShopItem&, const std::string& message)>;

/// The strategy for an item. Either callback may be null.
std::unique_ptr<IShopItemPurchaseStrategy> BuildPurchaseStrategy(ShopItem shopItem,
                                                                 OnPurchaseSuccess onPurchaseSuccess,
                                                                 OnPurchaseError onPurchaseError);

}  // namespace ShopItemPurchaseStrategyFactory

}  // namespace GameShop
