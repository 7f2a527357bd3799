#pragma once

#include "model/player/CardData.h"

namespace GamePlayer {

/// One stored deck: the ids of owned cards, in deck order.
class StockData {
public:
  StockData() = default;
  StockData(int id, std::vector<int> cardsIds) : stockId(id), selectedCardsIds(std::move(cardsIds)) {}
  static void Describe(GantryEngine::Class<StockData>& c);

  int GetStockId() const { return stockId; }
  const std::vector<int>& GetSelectedCardsIds() const { return selectedCardsIds; }
  void SetSelectedCardsIds(std::vector<int> ids) { selectedCardsIds = std::move(ids); }

  std::string ToString() const;
  bool operator==(const StockData&) const = default;

private:
  friend class DeckData;

  void OnDeserialized() { CheckLength(selectedCardsIds.size()); }

  int stockId = 0;
  std::vector<int> selectedCardsIds;
};

/// The cards that the player owns, at most one of each type, and the stored decks ("stocks"), of which one
/// goes into battle. A stock that is missing holds no cards.
class DeckData {
public:
  static constexpr int NumberOfStocks = 3;

  /// No cards and three empty stocks.
  DeckData();
  static void Describe(GantryEngine::Class<DeckData>& c);

  const CardList& GetOwnedCards() const { return ownedCards; }
  const std::vector<StockData>& GetStocks() const { return stocks; }
  int GetSelectedStockId() const { return selectedStockId; }
  void SetSelectedStockId(int id) { selectedStockId = id; }

  /// The owned card of a type, or null.
  std::shared_ptr<CardData> FindOwnedCardByCardType(std::string_view cardType) const;
  /// The owned card with an id, or null.
  std::shared_ptr<CardData> FindOwnedCardById(int id) const;
  /// The owned cards of these types in their order, without those that the player lacks.
  CardList FindOwnedCardsByCardsTypes(const std::vector<std::string>& cardsTypes) const;
  /// The ids of the owned cards of these types.
  std::vector<int> FindCardsIdsByCardsTypes(const std::vector<std::string>& cardsTypes) const;
  /// The level of the owned card of a type; 0 when there is none.
  int GetCardLevelFromCardType(std::string_view cardType) const;
  /// The id for a new card: one above the highest, at least 1.
  int GetNextCardId() const;

  /// Adds the card itself. Throws when its type or id is owned already.
  void AddNewCard(std::shared_ptr<CardData> card);
  /// Adds and returns a card of level 0 with the next id. Throws when the type is owned already.
  std::shared_ptr<CardData> AddNewCard(const std::string& cardType);
  /// Takes a card out of every stock and out of the owned cards.
  void RemoveCard(const CardData& card);
  /// Removes the owned cards with an id and leaves the stocks as they are.
  void CheatRemoveChard(int id);

  /// The cards of the selected stock, without ids that name no owned card.
  CardList GetSelectedCards() const { return GetSelectedCards(selectedStockId); }
  /// The cards of a stock, without ids that name no owned card.
  CardList GetSelectedCards(int stockId) const;
  std::vector<std::string> GetSelectedCardsTypes() const;
  /// Whether the selected stock holds a card of this type.
  bool IsSelectedCardType(std::string_view cardType) const {
    return IsSelectedCardType(selectedStockId, cardType);
  }
  /// Whether a stock holds a card of this type.
  bool IsSelectedCardType(int stockId, std::string_view cardType) const;
  bool IsSelectedCardTypeInAnyStock(std::string_view cardType) const;
  /// Replaces the cards of a stock, which is made if it is missing, and selects it.
  void SetSelectedCards(int stockId, const CardList& selectedCards);

  std::string ToString() const;
  bool operator==(const DeckData& other) const;

private:
  void OnDeserialized() {
    CheckRecords(ownedCards);
    CheckLength(stocks.size());
  }
  bool Holds(const StockData& stock, std::string_view cardType) const;
  static std::vector<int> IdsOf(const CardList& cards);

  CardList ownedCards;
  std::vector<StockData> stocks;
  int selectedStockId = 0;
};

}  // namespace GamePlayer
