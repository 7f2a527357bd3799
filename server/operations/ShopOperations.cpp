/*
 * Carries out three shop operations, each a request paired with its reply. A request holds the
 * live model objects that it changes, but registers at most an id as a field; the reply brings the
 * rewards, the unlocked card or the new offers. Prices come from the local model, not from the
 * reply. The card purchase has two halves: ApplyOptimistically works without a reply and does the
 * payment and the part, while Apply adds only an unlocked card, so a full purchase needs both.
 */
#include "server/operations/ShopOperations.h"

#include "model/catalogs/ShopItemDefinition.h"
#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GameShop {

using namespace GameServer;
using namespace Game::CollectionUtils;
using GamePlayer::PlayerData;
using GantryEngine::Class;

// An item.

void ShopBuyItemActionResponse::Describe(Class<ShopBuyItemActionResponse>& c) {
  c.Name("GameShop.Actions.ShopBuyItemActionResponse").JsonFields();
  c.Field<&ShopBuyItemActionResponse::rewards>("rewards");
  c.AfterReading<&ShopBuyItemActionResponse::OnDeserialized>();
}

bool ShopBuyItemActionResponse::operator==(const ShopBuyItemActionResponse& other) const {
  return ArraysEqual(rewards, other.rewards);
}

// The id is read from the member shopItem because the argument has been moved from by then. This
// relies on shopItem being declared before shopItemId in the class, since members are initialized
// in that order.
ShopBuyItemActionParameter::ShopBuyItemActionParameter(std::shared_ptr<PlayerData> buyer,
                                                       std::shared_ptr<GameCatalog::ShopItemDefinition> item)
    : player(std::move(buyer)), shopItem(std::move(item)), shopItemId(shopItem->GetId()) {}

void ShopBuyItemActionParameter::Describe(Class<ShopBuyItemActionParameter>& c) {
  c.Name("GameShop.Actions.ShopBuyItemActionParameter").JsonFields();
  c.Field<&ShopBuyItemActionParameter::shopItemId>("shopItemId");
}

void ShopBuyItemActionParameter::Apply(const Response& reply) const {
  // Payment comes first, so any gems among the rewards are added to the reduced balance: 50 gems,
  // a price of 30 and a reward of 10 give 20, then 30.
  player->GetInventory().GetGems().Remove(shopItem->GetItemGemPrice());
  player->ApplyRewards(reply.GetRewards());
}

std::string ShopBuyItemActionParameter::ToString() const {
  return RecordText("[ShopBuyItemActionParameter: item={0}]", {shopItem});
}

// A card.

void ShopBuyCardActionResponse::Describe(Class<ShopBuyCardActionResponse>& c) {
  c.Name("GameShop.Actions.ShopBuyCardActionResponse").JsonFields();
  c.Field<&ShopBuyCardActionResponse::unlockedCard>("unlockedCard");
}

bool ShopBuyCardActionResponse::operator==(const ShopBuyCardActionResponse& other) const {
  return ValuesEqual(unlockedCard, other.unlockedCard);
}

void ShopBuyCardActionParameter::Describe(Class<ShopBuyCardActionParameter>& c) {
  c.Name("GameShop.Actions.ShopBuyCardActionParameter").JsonFields();
  c.Field<&ShopBuyCardActionParameter::shopCardId>("shopCardId");
}

void ShopBuyCardActionParameter::ApplyOptimistically() const {
  GamePlayer::InventoryData& inventory = player->GetInventory();
  // Read before CardPurchased, so that the payment does not depend on what that call does to the
  // offer.
  const int price = shopCard->GetCurrentPrice();
  // A price type other than Gems or Gold takes nothing, yet the part is still given.
  if (shopCard->GetPriceType() == PriceType::Gems) inventory.GetGems().Remove(price);
  if (shopCard->GetPriceType() == PriceType::Gold) inventory.GetGold().Remove(price);
  inventory.GetCardParts().Add(shopCard->GetCardType(), 1);
  shopCard->CardPurchased();
}

void ShopBuyCardActionParameter::Apply(const Response& reply) const {
  // Null is a normal reply here and leaves the deck as it is.
  if (reply.GetUnlockedCard() != nullptr) player->GetDeck()->AddNewCard(reply.GetUnlockedCard());
}

std::string ShopBuyCardActionParameter::ToString() const {
  return RecordText("[ShopBuyCardActionParameter: player={0}, shopCard={1}, shopCardId={2}]",
                    {player, shopCard, shopCardId});
}

// New offers.

void ShopRefreshCardsActionResponse::Describe(Class<ShopRefreshCardsActionResponse>& c) {
  c.Name("GameShop.Actions.ShopRefreshCardsActionResponse").JsonFields();
  c.Field<&ShopRefreshCardsActionResponse::shopCards>("shopCards");
}

std::string ShopRefreshCardsActionResponse::ToString() const {
  return RecordText("[ShopRefreshCardsActionResponse: shopCards={0}]", {shopCards});
}

bool ShopRefreshCardsActionResponse::operator==(const ShopRefreshCardsActionResponse& other) const {
  return ValuesEqual(shopCards, other.shopCards);
}

// The pointer refers to the offers inside the player's data but shares ownership of the player, so
// the request keeps the whole player alive.
ShopRefreshCardsActionParameter::ShopRefreshCardsActionParameter(const std::shared_ptr<PlayerData>& player)
    : shopCards(player, &player->GetDynamicShop().GetShopCards()) {}

void ShopRefreshCardsActionParameter::Describe(Class<ShopRefreshCardsActionParameter>& c) {
  c.Name("GameShop.Actions.ShopRefreshCardsActionParameter");
}

void ShopRefreshCardsActionParameter::Apply(const Response& reply) const {
  // An absent list throws before RefreshCards is called, which leaves the present offers
  // untouched. Otherwise the player's own object is updated in place.
  shopCards->RefreshCards(*Required(reply.GetShopCards(), "the reply's offers"));
}

std::string ShopRefreshCardsActionParameter::ToString() const {
  return RecordText("[ShopRefreshCardsActionParameter: shopCards={0}]", {shopCards});
}

}  // namespace GameShop
