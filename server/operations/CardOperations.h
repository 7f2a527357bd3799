#pragma once

// Upgrading a card and choosing a deck. Both change the player at once and take nothing from the reply.

#include "model/player/CardData.h"
#include "server/operations/Operation.h"

namespace GamePlayer {

class DeckData;

class UpgradeCardActionResponse {
public:
  UpgradeCardActionResponse() = default;
  explicit UpgradeCardActionResponse(std::shared_ptr<CardData> upgraded) : card(std::move(upgraded)) {}
  static void Describe(GantryEngine::Class<UpgradeCardActionResponse>& c);

  /// The card as the server now holds it.
  const std::shared_ptr<CardData>& GetCard() const { return card; }

  std::string ToString() const;
  bool operator==(const UpgradeCardActionResponse& other) const;

private:
  std::shared_ptr<CardData> card;
};

/// Raises an owned card by one level. The card must not be null.
class UpgradeCardActionParameter {
public:
  using Response = UpgradeCardActionResponse;

  UpgradeCardActionParameter() = default;
  UpgradeCardActionParameter(std::shared_ptr<PlayerData> owner, std::shared_ptr<CardData> owned,
                             std::shared_ptr<GameCatalog::CardParameterLevel> nextLevel,
                             const GameCatalog::PlayerLevelsCatalog& playerLevels)
      : player(std::move(owner)),
        card(std::move(owned)),
        nextLevelParameters(std::move(nextLevel)),
        playerLevelsCatalog(&playerLevels),
        cardId(card->GetId()) {}
  static void Describe(GantryEngine::Class<UpgradeCardActionParameter>& c);

  const std::shared_ptr<PlayerData>& GetPlayer() const { return player; }
  const std::shared_ptr<CardData>& GetCard() const { return card; }
  /// The costs and the XP of the upgrade; null when the card has no next level.
  const std::shared_ptr<GameCatalog::CardParameterLevel>& GetNextLevelParameters() const {
    return nextLevelParameters;
  }
  const GameCatalog::PlayerLevelsCatalog& GetPlayerLevelsCatalog() const { return *playerLevelsCatalog; }
  int GetCardId() const { return cardId; }

  /// Pays gold and parts, gives the XP and raises the card.
  void ApplyOptimistically() const;
  std::string ToString() const;

private:
  std::shared_ptr<PlayerData> player;
  std::shared_ptr<CardData> card;
  std::shared_ptr<GameCatalog::CardParameterLevel> nextLevelParameters;
  const GameCatalog::PlayerLevelsCatalog* playerLevelsCatalog = nullptr;
  int cardId = 0;
};

struct SelectDeckCardsActionResponse {
  static void Describe(GantryEngine::Class<SelectDeckCardsActionResponse>& c);
  bool operator==(const SelectDeckCardsActionResponse&) const = default;
};

/// Stores the cards of one of the player's decks, and makes that deck the selected one.
class SelectDeckCardsActionParameter {
public:
  using Response = SelectDeckCardsActionResponse;

  SelectDeckCardsActionParameter() = default;
  SelectDeckCardsActionParameter(std::shared_ptr<DeckData> deckData, std::vector<int> cardsIds, int stock)
      : deck(std::move(deckData)), selectedCardsIds(std::move(cardsIds)), stockId(stock) {}
  static void Describe(GantryEngine::Class<SelectDeckCardsActionParameter>& c);

  const std::shared_ptr<DeckData>& GetDeck() const { return deck; }
  const std::vector<int>& GetSelectedCardsIds() const { return selectedCardsIds; }
  int GetStockId() const { return stockId; }

  /// Stores those of the cards that the player owns.
  void ApplyOptimistically() const;
  std::string ToString() const;

private:
  std::shared_ptr<DeckData> deck;
  std::vector<int> selectedCardsIds;
  int stockId = 0;
};

using UpgradeCardAction = GameServer::OperationAction<UpgradeCardActionParameter>;
using SelectDeckCardsAction = GameServer::OperationAction<SelectDeckCardsActionParameter>;

}  // namespace GamePlayer
