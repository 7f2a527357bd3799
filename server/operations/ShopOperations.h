#pragma once

// Buying in the shop with gold and gems, and fetching the day's card offers.

#include "model/player/DynamicShopData.h"
#include "model/player/RewardData.h"
#include "server/operations/Operation.h"

namespace GameCatalog {
class ShopItemDefinition;
}

namespace GameShop {

class ShopBuyItemActionResponse {
public:
  ShopBuyItemActionResponse() = default;
  explicit ShopBuyItemActionResponse(GamePlayer::Rewards content) : rewards(std::move(content)) {}
  static void Describe(GantryEngine::Class<ShopBuyItemActionResponse>& c);

  const GamePlayer::Rewards& GetRewards() const { return rewards; }

  bool operator==(const ShopBuyItemActionResponse& other) const;

private:
  void OnDeserialized() { GamePlayer::CheckRecords(rewards); }

  GamePlayer::Rewards rewards;
};

/// Buys an item of the shop's catalog for gems. The item must not be null.
class ShopBuyItemActionParameter {
public:
  using Response = ShopBuyItemActionResponse;

  ShopBuyItemActionParameter() = default;
  ShopBuyItemActionParameter(std::shared_ptr<GamePlayer::PlayerData> buyer,
                             std::shared_ptr<GameCatalog::ShopItemDefinition> item);
  static void Describe(GantryEngine::Class<ShopBuyItemActionParameter>& c);

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayer() const { return player; }
  const std::shared_ptr<GameCatalog::ShopItemDefinition>& GetShopItem() const { return shopItem; }
  const std::string& GetShopItemId() const { return shopItemId; }

  /// Pays the item's price, then gives the rewards.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<GamePlayer::PlayerData> player;
  std::shared_ptr<GameCatalog::ShopItemDefinition> shopItem;
  std::string shopItemId;
};

class ShopBuyCardActionResponse {
public:
  ShopBuyCardActionResponse() = default;
  explicit ShopBuyCardActionResponse(std::shared_ptr<GamePlayer::CardData> card)
      : unlockedCard(std::move(card)) {}
  static void Describe(GantryEngine::Class<ShopBuyCardActionResponse>& c);

  /// The new card when the player owned none of its type, otherwise null.
  const std::shared_ptr<GamePlayer::CardData>& GetUnlockedCard() const { return unlockedCard; }

  bool operator==(const ShopBuyCardActionResponse& other) const;

private:
  std::shared_ptr<GamePlayer::CardData> unlockedCard;
};

/// Buys one part from a card offer. The offer must not be null.
class ShopBuyCardActionParameter {
public:
  using Response = ShopBuyCardActionResponse;

  ShopBuyCardActionParameter() = default;
  ShopBuyCardActionParameter(std::shared_ptr<GamePlayer::PlayerData> buyer,
                             std::shared_ptr<ShopCardData> offer)
      : player(std::move(buyer)), shopCard(std::move(offer)), shopCardId(shopCard->GetId()) {}
  static void Describe(GantryEngine::Class<ShopBuyCardActionParameter>& c);

  const std::shared_ptr<GamePlayer::PlayerData>& GetPlayer() const { return player; }
  const std::shared_ptr<ShopCardData>& GetShopCard() const { return shopCard; }
  const std::string& GetShopCardId() const { return shopCardId; }

  /// Pays the offer's present price and gives the part.
  void ApplyOptimistically() const;
  /// Adds the card that the purchase has unlocked, if any.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<GamePlayer::PlayerData> player;
  std::shared_ptr<ShopCardData> shopCard;
  std::string shopCardId;
};

class ShopRefreshCardsActionResponse {
public:
  ShopRefreshCardsActionResponse() = default;
  explicit ShopRefreshCardsActionResponse(ShopCardsData offers)
      : shopCards(std::make_shared<ShopCardsData>(std::move(offers))) {}
  static void Describe(GantryEngine::Class<ShopRefreshCardsActionResponse>& c);

  /// The new offers.
  const std::shared_ptr<ShopCardsData>& GetShopCards() const { return shopCards; }

  std::string ToString() const;
  bool operator==(const ShopRefreshCardsActionResponse& other) const;

private:
  std::shared_ptr<ShopCardsData> shopCards;
};

/// Replaces a player's card offers with new ones.
class ShopRefreshCardsActionParameter {
public:
  using Response = ShopRefreshCardsActionResponse;

  ShopRefreshCardsActionParameter() = default;
  /// Takes the player, who owns the offers and must not be null.
  explicit ShopRefreshCardsActionParameter(const std::shared_ptr<GamePlayer::PlayerData>& player);
  static void Describe(GantryEngine::Class<ShopRefreshCardsActionParameter>& c);

  /// The player's present offers.
  const std::shared_ptr<ShopCardsData>& GetShopCards() const { return shopCards; }

  /// Takes over the reply's offers.
  void Apply(const Response& reply) const;
  std::string ToString() const;

private:
  std::shared_ptr<ShopCardsData> shopCards;
};

using ShopBuyItemAction = GameServer::OperationAction<ShopBuyItemActionParameter>;
using ShopBuyCardAction = GameServer::OperationAction<ShopBuyCardActionParameter>;
using ShopRefreshCardsAction = GameServer::OperationAction<ShopRefreshCardsActionParameter>;

}  // namespace GameShop
