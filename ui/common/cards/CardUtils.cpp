/*
 * Answers questions about ownership, upgrade costs and deck actions from the current player and
 * the installed catalogs. Nothing is cached, so an answer holds for the moment of the call. The
 * upgrade rules take an OwnedCard, which looks a definition up among the player's cards and
 * borrows a bare pointer that may be null. They ask IsCardUpgradeable first, and GetNextLevel then
 * supplies the three amounts of the next level.
 */
#include "ui/common/cards/CardUtils.h"

#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"

namespace Game::CardUtils {

namespace {

using GameCatalog::Catalogs;
using GamePlayer::GameData;

/// The price of a card's next level, or null.
std::shared_ptr<GameCatalog::CardParameterLevel> GetNextLevel(OwnedCard card) {
  // Rules out a null card before it is dereferenced below, and a card at its top level.
  if (!IsCardUpgradeable(card)) return nullptr;
  const Catalogs& catalogs = Catalogs::Instance();
  return card.data->GetNextLevelParameters(catalogs.GetCards(), catalogs.GetCardsParametersLevels())
      .ValueOrDefault();
}

int GetPartsOfType(std::string_view cardType) {
  const auto& player = GameData::GetPlayer();
  return player ? player->GetInventory().GetCardParts().GetAmount(cardType) : 0;
}

}  // namespace

std::shared_ptr<CardData> GetOwnedCardData(std::string_view cardId) {
  const auto& player = GameData::GetPlayer();
  return player ? player->GetDeck()->FindOwnedCardByCardType(cardId) : nullptr;
}

bool IsCardOwned(const ICardDefinition& card) { return GetOwnedCardData(card) != nullptr; }

// The order matters: an owned card implies a player, which the second half dereferences without a
// test.
bool IsCardInDeck(const ICardDefinition& card) {
  return IsCardOwned(card) && GameData::GetPlayer()->GetDeck()->IsSelectedCardType(card.GetId());
}

int GetOwnedCardParts(const ICardDefinition& card) { return GetPartsOfType(card.GetId()); }

bool IsCardUpgradeable(OwnedCard card) {
  return card.data != nullptr && card.data->HasNextLevel(Catalogs::Instance().GetCards());
}

int GetUpgradeRequiredCardParts(OwnedCard card) {
  const auto next = GetNextLevel(card);
  return next ? next->GetUpgradeCostCardParts() : 0;
}

int GetUpgradeRequiredGold(OwnedCard card) {
  const auto next = GetNextLevel(card);
  return next ? next->GetUpgradeCostGold() : 0;
}

int GetUpgradeXPReward(OwnedCard card) {
  const auto next = GetNextLevel(card);
  return next ? next->GetUpgradeRewardXP() : 0;
}

// The entry depends on rarity and level alone, so cards of one rarity cost the same parts at the
// same level.
int GetLevelUpgradeRequiredCardParts(const ICardDefinition& card, int level) {
  const auto entry =
      Catalogs::Instance().GetCardsParametersLevels().FindByRarityAndLevel(card.GetCardRarity(), level);
  return entry ? entry->GetUpgradeCostCardParts() : 0;
}

// Having exactly the price is enough. The upgradeable test must stay, since the price of a card
// without a next level is 0 and would pass.
bool HasEnoughGoldToUpgrade(OwnedCard card) {
  const auto& player = GameData::GetPlayer();
  return player && IsCardUpgradeable(card) &&
         player->GetInventory().GetGold().GetAmount() >= GetUpgradeRequiredGold(card);
}

bool HasEnoughCardPartsToUpgrade(OwnedCard card) {
  return IsCardUpgradeable(card) &&
         GetPartsOfType(card.data->GetCardType()) >= GetUpgradeRequiredCardParts(card);
}

// The first test also proves that card.data is not null, which the catalog lookup at the end
// relies on.
bool HasEverythingToUpgrade(OwnedCard card) {
  return HasEnoughCardPartsToUpgrade(card) && HasEnoughGoldToUpgrade(card) &&
         Catalogs::Instance().GetCards().FindCardById(card.data->GetCardType()) != nullptr;
}

// Tests only for a card and a player here and leaves the rule itself to the player model.
bool HasResourcesToUpgradeCard(OwnedCard card) {
  const auto& player = GameData::GetPlayer();
  if (card.data == nullptr || !player) return false;
  const Catalogs& catalogs = Catalogs::Instance();
  return player->HasResourcesToUpgradeCard(card.data->GetCardType(), catalogs.GetCards(),
                                           catalogs.GetCardsParametersLevels());
}

// A card that is not owned offers nothing. Info and Upgrade exclude each other, and Use is added
// when the card is not in the deck: with enough parts and outside the deck the result is 2 | 4 =
// 6, in the deck without enough parts it is 1.
CardButtonType GetCardButtons(const ICardDefinition& card) {
  using enum CardButtonType;
  if (!IsCardOwned(card)) return None;
  return (HasEnoughCardPartsToUpgrade(card) ? Upgrade : Info) | (IsCardInDeck(card) ? None : Use);
}

}  // namespace Game::CardUtils
