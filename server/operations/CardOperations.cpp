/*
 * Defines the messages for upgrading a card and storing a deck, with their local effects. Both
 * parameter classes send only ids, while the pointers they hold lead to the objects that
 * ApplyOptimistically changes.
 */
#include "server/operations/CardOperations.h"

#include "model/catalogs/CardParameterLevel.h"
#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GamePlayer {

using namespace GameServer;
using GantryEngine::Class;

// Upgrade.

void UpgradeCardActionResponse::Describe(Class<UpgradeCardActionResponse>& c) {
  c.Name("GamePlayer.Actions.UpgradeCardActionResponse").JsonFields();
  c.Field<&UpgradeCardActionResponse::card>("card");
}

std::string UpgradeCardActionResponse::ToString() const {
  return RecordText("[UpgradeCardActionResponse: card={0}]", {card});
}

bool UpgradeCardActionResponse::operator==(const UpgradeCardActionResponse& other) const {
  return Game::CollectionUtils::ValuesEqual(card, other.card);
}

void UpgradeCardActionParameter::Describe(Class<UpgradeCardActionParameter>& c) {
  c.Name("GamePlayer.Actions.UpgradeCardActionParameter").JsonFields();
  c.Field<&UpgradeCardActionParameter::cardId>("cardId");
}

void UpgradeCardActionParameter::ApplyOptimistically() const {
  // Fetched before anything is paid, because a card without a next level has null here and must
  // not cost the player gold or parts.
  const GameCatalog::CardParameterLevel& next = *Required(nextLevelParameters, "the card's next level");
  player->GetInventory().GetGold().Remove(next.GetUpgradeCostGold());
  // Parts are counted per card type, so the price is taken from the parts of this card's own type.
  player->GetInventory().GetCardParts().Remove(card->GetCardType(), next.GetUpgradeCostCardParts());
  player->GetProgress().AddXp(next.GetUpgradeRewardXP(), *playerLevelsCatalog);
  card->Upgrade();
}

std::string UpgradeCardActionParameter::ToString() const {
  return RecordText("[UpgradeCardActionParameter: card={0}]", {card});
}

// Deck.

void SelectDeckCardsActionResponse::Describe(Class<SelectDeckCardsActionResponse>& c) {
  c.Name("GamePlayer.Actions.SelectDeckCardsActionResponse");
}

void SelectDeckCardsActionParameter::Describe(Class<SelectDeckCardsActionParameter>& c) {
  c.Name("GamePlayer.Actions.SelectDeckCardsActionParameter").JsonFields();
  c.Field<&SelectDeckCardsActionParameter::selectedCardsIds>("selectedCardsIds");
  c.Field<&SelectDeckCardsActionParameter::stockId>("stockId");
}

// Skips ids without an owned card and keeps the order of the rest: for 4, 9 and 7, with 9 not
// owned, cards 4 and 7 are stored. The request still carries all three ids. An empty selection
// stores an empty list.
void SelectDeckCardsActionParameter::ApplyOptimistically() const {
  CardList cards;
  for (const int id : selectedCardsIds)
    if (auto card = deck->FindOwnedCardById(id)) cards.push_back(std::move(card));
  deck->SetSelectedCards(stockId, cards);
}

std::string SelectDeckCardsActionParameter::ToString() const {
  return RecordText("Deck: {0}, SelectedCardsIds: {1}, StockId: {2}",
                    {deck, JoinedText(selectedCardsIds), stockId});
}

}  // namespace GamePlayer
