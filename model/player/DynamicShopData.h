#pragma once

#include "model/player/Records.h"

namespace GameShop {

/// The currencies of a price, as the server names them.
namespace PriceType {
inline constexpr char Gold[] = "GOLD";
inline constexpr char Gems[] = "GEMS";
}  // namespace PriceType

/// An offer of a limited number of parts of one card; each one sold makes the next dearer.
class ShopCardData {
public:
  ShopCardData() = default;
  ShopCardData(std::string offerId, std::string type, int totalCopies, int remainingCopies, int firstPrice,
               int priceIncrease, std::string currency);
  static void Describe(GantryEngine::Class<ShopCardData>& c);

  /// The id by which a purchase names the offer.
  const std::string& GetId() const { return id; }
  const std::string& GetCardType() const { return cardType; }
  /// The copies that the offer started with.
  int GetTotal() const { return total; }
  /// The copies still for sale.
  int GetRemaining() const { return remaining; }
  int GetBasePrice() const { return basePrice; }
  int GetPriceIncreasePerPurchase() const { return priceIncreasePerPurchase; }
  /// One of PriceType.
  const std::string& GetPriceType() const { return priceType; }

  /// Whether a copy is left.
  bool IsAvailable() const { return remaining > 0 && total > 0; }
  /// The price of the next copy; the largest int when none is left.
  int GetCurrentPrice() const;
  /// Counts one copy as sold.
  void CardPurchased() { remaining = remaining > 0 ? remaining - 1 : 0; }

  bool operator==(const ShopCardData&) const = default;

private:
  std::string id;
  std::string cardType;
  int total = 0;
  int remaining = 0;
  int basePrice = 0;
  int priceIncreasePerPurchase = 0;
  std::string priceType;
};

/// The day's offers, which expire together.
class ShopCardsData {
public:
  ShopCardsData() = default;
  ShopCardsData(std::vector<std::shared_ptr<ShopCardData>> offers, std::int64_t expiration)
      : cards(std::move(offers)), expirationServerTime(expiration) {}
  static void Describe(GantryEngine::Class<ShopCardsData>& c);

  /// The offers, in display order.
  const std::vector<std::shared_ptr<ShopCardData>>& GetCards() const { return cards; }
  std::int64_t GetExpirationServerTime() const { return expirationServerTime; }
  /// The seconds until the offers expire.
  int GetRemainingTime(std::int64_t now) const { return GamePlayer::SecondsUntil(expirationServerTime, now); }
  /// Whether the offers can still be bought.
  bool IsValid(std::int64_t now) const { return GetRemainingTime(now) > 0; }

  /// Takes over the offers that the server sent, and their expiration.
  void RefreshCards(const ShopCardsData& shopCards) { *this = shopCards; }
  void CheatSetExpirationTime(int time) { expirationServerTime = time; }

  bool operator==(const ShopCardsData& other) const;

private:
  void OnDeserialized() { GamePlayer::CheckRecords(cards); }

  std::vector<std::shared_ptr<ShopCardData>> cards;
  std::int64_t expirationServerTime = 0;
};

/// The part of the shop that differs from player to player.
class DynamicShopData {
public:
  DynamicShopData() = default;
  explicit DynamicShopData(ShopCardsData offers) : shopCards(std::move(offers)) {}
  static void Describe(GantryEngine::Class<DynamicShopData>& c);

  ShopCardsData& GetShopCards() { return shopCards; }
  const ShopCardsData& GetShopCards() const { return shopCards; }

  std::string ToString() const;
  bool operator==(const DynamicShopData&) const = default;

private:
  ShopCardsData shopCards;
};

}  // namespace GameShop
