#pragma once

// What card screens ask about the current player and a card. Every answer is read from the player's data and
// the installed catalogs at the moment of the call. Without a player no card is owned.

#include <memory>

#include "ui/common/cards/CardTypes.h"

namespace Game {

/// Flags for the actions that a card offers in the deck tab.
enum class CardButtonType { None = 0, Info = 1, Upgrade = 2, Use = 4 };
constexpr CardButtonType operator|(CardButtonType a, CardButtonType b) {
  return CardButtonType(int(a) | int(b));
}
constexpr bool HasAny(CardButtonType flags, CardButtonType wanted) { return (int(flags) & int(wanted)) != 0; }

namespace CardUtils {

/// The player's card of a type, or null.
std::shared_ptr<CardData> GetOwnedCardData(std::string_view cardId);
inline std::shared_ptr<CardData> GetOwnedCardData(const ICardDefinition& card) {
  return GetOwnedCardData(card.GetId());
}

/// The argument of the upgrade rules: an owned card, given as itself or by its definition. It may be none.
struct OwnedCard {
  OwnedCard(const ICardDefinition& card) : data(GetOwnedCardData(card).get()) {}
  OwnedCard(const CardData& card) : data(&card) {}
  OwnedCard(const std::shared_ptr<CardData>& card) : data(card.get()) {}

  const CardData* data;
};

bool IsCardOwned(const ICardDefinition& card);
/// Whether the card is in the selected deck.
bool IsCardInDeck(const ICardDefinition& card);
int GetOwnedCardParts(const ICardDefinition& card);

/// Whether the card is owned and has a next level.
bool IsCardUpgradeable(OwnedCard card);
/// The parts that the next level costs; 0 when the card is not upgradeable.
int GetUpgradeRequiredCardParts(OwnedCard card);
/// The gold that the next level costs; 0 when the card is not upgradeable.
int GetUpgradeRequiredGold(OwnedCard card);
inline int GetUpgradeCostGold(OwnedCard card) { return GetUpgradeRequiredGold(card); }
/// The experience that the next level gives; 0 when the card is not upgradeable.
int GetUpgradeXPReward(OwnedCard card);
/// The parts that the upgrade to a level costs; 0 when there is no such level.
int GetLevelUpgradeRequiredCardParts(const ICardDefinition& card, int level);
inline int GetFirstLevelUpgradeRequiredCardParts(const ICardDefinition& card) {
  return GetLevelUpgradeRequiredCardParts(card, 1);
}

/// Whether the card is upgradeable and the player has the gold for it.
bool HasEnoughGoldToUpgrade(OwnedCard card);
/// Whether the card is upgradeable and the player has the parts for it.
bool HasEnoughCardPartsToUpgrade(OwnedCard card);
/// Whether the player has both the gold and the parts, for a card that lacks no levels.
bool HasEverythingToUpgrade(OwnedCard card);
/// The same by the player model's own rule.
bool HasResourcesToUpgradeCard(OwnedCard card);

/// The deck tab's actions for a card. Upgrade asks only for the parts; the gold is checked when it is
/// pressed.
CardButtonType GetCardButtons(const ICardDefinition& card);

}  // namespace CardUtils

}  // namespace Game
