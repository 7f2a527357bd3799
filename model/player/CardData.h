#pragma once

#include "model/player/Records.h"

namespace GameBattle {
class ICardLevelDefinition;
}

namespace GamePlayer {

/// One card that the player owns. A type that the catalog lacks has no definition and no next level.
class CardData {
public:
  CardData() = default;
  CardData(int cardId, std::string type, int level)
      : id(cardId), cardType(std::move(type)), cardLevel(level) {}
  static void Describe(GantryEngine::Class<CardData>& c);

  /// The id by which the stocks refer to the card; unique among the player's cards.
  int GetId() const { return id; }
  /// The card's id in the cards catalog.
  const std::string& GetCardType() const { return cardType; }
  /// The card's level, counted from 0.
  int GetLevel() const { return cardLevel; }

  /// The catalog's entry for the card's type, or null.
  std::shared_ptr<GameCatalog::CardDefinition> GetDefinition(const GameCatalog::CardsCatalog& cards) const;
  /// What the card does at its level, or null.
  const GameBattle::ICardLevelDefinition* GetLevelDefinition(const GameCatalog::CardsCatalog& cards) const;
  /// The upgrade parameters of the present level, or null.
  std::shared_ptr<GameCatalog::CardParameterLevel> GetLevelParameters(
      const GameCatalog::CardsCatalog& cards, const GameCatalog::CardsParametersLevelsCatalog& levels) const;
  /// The costs and the XP of the next upgrade, if there is one.
  Solvane::Optional<std::shared_ptr<GameCatalog::CardParameterLevel>> GetNextLevelParameters(
      const GameCatalog::CardsCatalog& cards, const GameCatalog::CardsParametersLevelsCatalog& levels) const;
  /// Whether the installed catalogs list a higher level for the card's rarity.
  bool HasNextLevel(const GameCatalog::CardsCatalog& cards) const;

  /// Raises the level by one; the caller pays.
  void Upgrade() { cardLevel = NextLevel(); }
  void CheatSetLevel(int level) { cardLevel = level; }

  std::string ToString() const { return BracketText(this); }
  bool operator==(const CardData&) const = default;

private:
  int NextLevel() const { return ClampToInt(std::int64_t{cardLevel} + 1); }

  int id = 0;
  std::string cardType;
  int cardLevel = 0;
};

using CardList = std::vector<std::shared_ptr<CardData>>;

}  // namespace GamePlayer
