/*
 * Manages the owned cards and the stocks, which refer to them by id. A question about a type in a
 * stock goes from the type to the owned card and then looks for its id; reading a stock goes from
 * the ids back to the cards. The lookups scan the list and return the first match, and AddNewCard
 * keeps that match unique by refusing a second card with the same type or id.
 */
#include "model/player/DeckData.h"

#include "engine/registry/Conversion.h"
#include "foundation/collections/CollectionUtils.h"

namespace GamePlayer {

void StockData::Describe(GantryEngine::Class<StockData>& c) {
  c.Name("GamePlayer.Model.Deck.StockData")
      .JsonFields()
      .Field<&StockData::stockId>("stockId")
      .Field<&StockData::selectedCardsIds>("selectedCardsIds")
      .AfterReading<&StockData::OnDeserialized>();
}

std::string StockData::ToString() const { return GantryEngine::FieldsText(this); }

DeckData::DeckData() {
  // The ids 0, 1 and 2 equal the positions here, but the other methods find a stock by its id,
  // because SetSelectedCards can append one with a different number.
  for (int id = 0; id < NumberOfStocks; ++id) stocks.emplace_back(id, std::vector<int>());
}

void DeckData::Describe(GantryEngine::Class<DeckData>& c) {
  c.Name("GamePlayer.Model.Deck.DeckData")
      .JsonFields()
      .Field<&DeckData::ownedCards>("ownedCards")
      .Field<&DeckData::stocks>("stocks")
      .Field<&DeckData::selectedStockId>("selectedStockId")
      .AfterReading<&DeckData::OnDeserialized>();
}

std::shared_ptr<CardData> DeckData::FindOwnedCardByCardType(std::string_view cardType) const {
  for (const auto& card : ownedCards)
    if (card->GetCardType() == cardType) return card;
  return nullptr;
}

std::shared_ptr<CardData> DeckData::FindOwnedCardById(int id) const {
  for (const auto& card : ownedCards)
    if (card->GetId() == id) return card;
  return nullptr;
}

CardList DeckData::FindOwnedCardsByCardsTypes(const std::vector<std::string>& cardsTypes) const {
  CardList cards;
  // A type that is listed twice gives its card twice.
  for (const std::string& type : cardsTypes)
    if (const auto card = FindOwnedCardByCardType(type)) cards.push_back(card);
  return cards;
}

std::vector<int> DeckData::FindCardsIdsByCardsTypes(const std::vector<std::string>& cardsTypes) const {
  return IdsOf(FindOwnedCardsByCardsTypes(cardsTypes));
}

int DeckData::GetCardLevelFromCardType(std::string_view cardType) const {
  const auto card = FindOwnedCardByCardType(cardType);
  // An owned card of level 0 gives the same result as a missing one, so this can't tell whether
  // the card is owned.
  return card ? card->GetLevel() : 0;
}

int DeckData::GetNextCardId() const { return NextIdAfter(ownedCards); }

void DeckData::AddNewCard(std::shared_ptr<CardData> card) {
  if (card == nullptr) throw Solvane::ArgumentException("No card to add", "card");
  // Both tests come before the push, so a throw leaves the owned cards unchanged.
  if (FindOwnedCardByCardType(card->GetCardType()))
    throw Solvane::Exception("Duplicated cardType " + card->GetCardType());
  if (FindOwnedCardById(card->GetId()))
    throw Solvane::Exception("Duplicated card id " + std::to_string(card->GetId()));
  ownedCards.push_back(std::move(card));
}

std::shared_ptr<CardData> DeckData::AddNewCard(const std::string& cardType) {
  // The deck and the caller share this object, so an Upgrade through the returned pointer changes
  // the owned card.
  const auto card = std::make_shared<CardData>(GetNextCardId(), cardType, 0);
  AddNewCard(card);
  return card;
}

void DeckData::RemoveCard(const CardData& card) {
  // The ids must leave the stocks because they can be used again: when card 3 of 1, 2 and 3 goes,
  // the next new card gets id 3 and would turn up in those stocks. This runs before the erase
  // below, which can destroy the card behind the reference.
  for (StockData& stock : stocks) std::erase(stock.selectedCardsIds, card.GetId());
  // Matches on id, type and level, so the caller has to pass the card in its present state.
  const auto place = std::ranges::find_if(ownedCards, [&](const auto& owned) { return *owned == card; });
  if (place != ownedCards.end()) ownedCards.erase(place);
}

void DeckData::CheatRemoveChard(int id) {
  std::erase_if(ownedCards, [id](const auto& card) { return card->GetId() == id; });
}

CardList DeckData::GetSelectedCards(int stockId) const {
  CardList cards;
  const auto stock = std::ranges::find(stocks, stockId, &StockData::stockId);
  if (stock == stocks.end()) return cards;
  for (const int id : stock->selectedCardsIds)
    if (const auto card = FindOwnedCardById(id)) cards.push_back(card);
  return cards;
}

std::vector<std::string> DeckData::GetSelectedCardsTypes() const {
  std::vector<std::string> types;
  for (const auto& card : GetSelectedCards()) types.push_back(card->GetCardType());
  return types;
}

bool DeckData::IsSelectedCardType(int stockId, std::string_view cardType) const {
  const auto stock = std::ranges::find(stocks, stockId, &StockData::stockId);
  return stock != stocks.end() && Holds(*stock, cardType);
}

bool DeckData::IsSelectedCardTypeInAnyStock(std::string_view cardType) const {
  return std::ranges::any_of(stocks, [&](const StockData& stock) { return Holds(stock, cardType); });
}

bool DeckData::Holds(const StockData& stock, std::string_view cardType) const {
  const auto card = FindOwnedCardByCardType(cardType);
  // A type that isn't owned is never held, whatever ids the stock lists.
  return card && std::ranges::count(stock.selectedCardsIds, card->GetId()) > 0;
}

std::vector<int> DeckData::IdsOf(const CardList& cards) {
  std::vector<int> ids;
  for (const auto& card : cards)
    if (card) ids.push_back(card->GetId());
  return ids;
}

void DeckData::SetSelectedCards(int stockId, const CardList& selectedCards) {
  const auto stock = std::ranges::find(stocks, stockId, &StockData::stockId);
  // IdsOf drops null cards, so the stored list can be shorter than the one passed in.
  if (stock != stocks.end())
    stock->SetSelectedCardsIds(IdsOf(selectedCards));
  else
    stocks.emplace_back(stockId, IdsOf(selectedCards));
  selectedStockId = stockId;
}

std::string DeckData::ToString() const { return GantryEngine::FieldsText(this); }

bool DeckData::operator==(const DeckData& other) const {
  // The cards need the helper because == on vectors of shared pointers compares addresses; the
  // stocks are plain values, compared in order.
  return Game::CollectionUtils::ArraysEqual(ownedCards, other.ownedCards) && stocks == other.stocks &&
         selectedStockId == other.selectedStockId;
}

}  // namespace GamePlayer
