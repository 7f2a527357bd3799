/*
 * Keeps the amounts of gold, gems and card parts within their limits and registers the inventory's
 * fields. Sums are formed in 64 bits and clamped before they are stored, so a large addition
 * saturates and does not overflow. Changes to card parts all end in one private method, which
 * decides whether a type keeps its entry.
 */
#include "model/player/InventoryData.h"

#include "foundation/collections/CollectionUtils.h"

namespace GamePlayer {

void CurrencyData::Describe(GantryEngine::Class<CurrencyData>& c) {
  c.Name("GamePlayer.Model.Inventory.Currency.CurrencyData")
      .JsonFields()
      .Field<&CurrencyData::amount>("amount");
}

void CurrencyData::Add(int toAdd) {
  if (toAdd >= 0) amount = ClampToInt(std::int64_t{amount} + toAdd);
}

void CurrencyData::Remove(int toRemove) {
  // The lower bound makes an overdraft empty the balance without an error: 30 less 50 gives 0.
  // Callers that must refuse such a purchase have to compare the amount first.
  if (toRemove >= 0) amount = std::max(GetMin(), ClampToInt(std::int64_t{amount} - toRemove));
}

void CurrencyData::Set(int newAmount) {
  if (newAmount >= 0) amount = newAmount;
}

void CardPartsData::Describe(GantryEngine::Class<CardPartsData>& c) {
  c.Name("GamePlayer.Model.Inventory.CardParts.CardPartsData")
      .JsonFields()
      .Field<&CardPartsData::amounts>("amounts");
}

int CardPartsData::GetAmount(std::string_view cardType) const {
  // A missing entry counts as 0, so adding to a new type needs no special case.
  const int* amount = amounts.Find(cardType);
  return amount != nullptr ? *amount : 0;
}

int CardPartsData::GetAllAmounts() const {
  // The sum of several saturated types can exceed an int, hence the wider total and the clamp at
  // the end.
  std::int64_t sum = 0;
  for (const auto& entry : amounts) sum += entry.second;
  return ClampToInt(sum);
}

std::vector<std::string> CardPartsData::GetCardsTypes() const {
  std::vector<std::string> types;
  for (const auto& entry : amounts) types.push_back(entry.first);
  return types;
}

void CardPartsData::Add(std::string_view cardType, int toAdd) {
  if (toAdd > 0) Store(cardType, std::int64_t{GetAmount(cardType)} + toAdd);
}

void CardPartsData::Remove(std::string_view cardType, int toRemove) {
  if (toRemove > 0) Store(cardType, std::int64_t{GetAmount(cardType)} - toRemove);
}

// Keeps the rule that an entry has a positive count. Removing 5 of 3 parts gives -2, which drops
// the type, as does a cheat that sets 0 or less.
void CardPartsData::Store(std::string_view cardType, std::int64_t amount) {
  if (amount > 0)
    amounts[cardType] = ClampToInt(amount);
  else
    amounts.Remove(std::string(cardType));  // a copy, since the view may point into the map
}

bool CardPartsData::operator==(const CardPartsData& other) const {
  return Game::CollectionUtils::DictionariesEqual(amounts, other.amounts);
}

void InventoryData::Describe(GantryEngine::Class<InventoryData>& c) {
  c.Name("GamePlayer.Model.Inventory.InventoryData")
      .JsonFields()
      .Field<&InventoryData::gold>("gold")
      .Field<&InventoryData::gems>("gems")
      .Field<&InventoryData::cardParts>("cardParts")
      .Field<&InventoryData::chests>("chests");
}

}  // namespace GamePlayer
