/*
 * Holds the player's shop offers and works out their prices. The current price isn't stored but
 * follows from the copies sold, so CardPurchased changes it just by lowering the remaining count.
 * RefreshCards copies shared pointers, so both objects then refer to the same offers.
 */
#include "model/player/DynamicShopData.h"

#include "engine/registry/Conversion.h"
#include "foundation/collections/CollectionUtils.h"

namespace GameShop {

ShopCardData::ShopCardData(std::string offerId, std::string type, int totalCopies, int remainingCopies,
                           int firstPrice, int priceIncrease, std::string currency)
    : id(std::move(offerId)),
      cardType(std::move(type)),
      total(totalCopies),
      remaining(remainingCopies),
      basePrice(firstPrice),
      priceIncreasePerPurchase(priceIncrease),
      priceType(std::move(currency)) {}

void ShopCardData::Describe(GantryEngine::Class<ShopCardData>& c) {
  c.Name("GameShop.Model.ShopCardData")
      .JsonFields()
      .Field<&ShopCardData::id>("id")
      .Field<&ShopCardData::cardType>("cardType")
      .Field<&ShopCardData::total>("total")
      .Field<&ShopCardData::remaining>("remaining")
      .Field<&ShopCardData::basePrice>("basePrice")
      .Field<&ShopCardData::priceIncreasePerPurchase>("priceIncreasePerPurchase")
      .Field<&ShopCardData::priceType>("priceType");
}

int ShopCardData::GetCurrentPrice() const {
  // Past this test both counts are positive, so the subtraction below can't overflow.
  if (!IsAvailable()) return GamePlayer::MAX_AMOUNT;
  // The 64-bit type makes the price formula run in 64 bits before the clamp. A base price of 100,
  // an increase of 20, a total of 10 and 7 remaining give 3 sold and 100 + 3 * 20 = 160.
  const std::int64_t sold = total - remaining;
  return GamePlayer::ClampToInt(basePrice + sold * priceIncreasePerPurchase);
}

void ShopCardsData::Describe(GantryEngine::Class<ShopCardsData>& c) {
  c.Name("GameShop.Model.ShopCardsData")
      .JsonFields()
      .Field<&ShopCardsData::cards>("cards")
      .Field<&ShopCardsData::expirationServerTime>("expirationServerTime")
      .AfterReading<&ShopCardsData::OnDeserialized>();
}

// A defaulted comparison would compare the addresses of the offers. The defaulted one of
// DynamicShopData relies on this operator.
bool ShopCardsData::operator==(const ShopCardsData& other) const {
  return Game::CollectionUtils::ArraysEqual(cards, other.cards) &&
         expirationServerTime == other.expirationServerTime;
}

void DynamicShopData::Describe(GantryEngine::Class<DynamicShopData>& c) {
  c.Name("GameShop.Model.DynamicShopData").JsonFields().Field<&DynamicShopData::shopCards>("shopCards");
}

std::string DynamicShopData::ToString() const { return GantryEngine::FieldsText(this); }

}  // namespace GameShop
