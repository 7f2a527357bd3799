/*
 * Sorts the player's cards into three lists and keeps widgets and saved deck in step when cards
 * are exchanged. Show collects the lists afresh and lets each container decide whether to rebuild.
 * Swap changes just the widgets involved, saves, and then records the new lists as shown. FillGap
 * saves without touching widgets, and both send their change through SaveSwap.
 */
#include "menus/deck/DeckLists.h"

#include <algorithm>

#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/Server.h"

namespace Game {

void DeckLists::Show(const CardUI::OnClicked& onCardClicked) {
  const Cards cards = Collect();
  deck->ShowOrRefresh(cards.deck, onCardClicked);
  owned->ShowOrRefresh(cards.owned, onCardClicked);
  owned->Sort(false);
  notOwned->ShowOrRefresh(cards.notOwned, onCardClicked);
  notOwned->Sort(false);
}

DeckLists::Cards DeckLists::Collect() {
  const GamePlayer::DeckData& player = *GamePlayer::GameData::GetPlayer()->GetDeck();
  Cards cards;
  for (const auto& card : player.GetSelectedCards())
    if (CheckKnown(*card)) cards.deck.emplace_back(card);
  for (const auto& card : player.GetOwnedCards())
    if (CheckKnown(*card) && !player.IsSelectedCardType(card->GetCardType())) cards.owned.emplace_back(card);
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  // FindCardById is the stricter lookup, which also wants the card's levels, so an entry without
  // them is left out here too. An unowned card has no level of its own and is shown with level
  // definition 0.
  for (const auto& card : catalog.GetEntries())
    if (card->Enabled() && catalog.FindCardById(card->GetId()) &&
        !player.FindOwnedCardByCardType(card->GetId()))
      cards.notOwned.emplace_back(card.get(), card->GetLevelDefinition(0));
  return cards;
}

bool DeckLists::CheckKnown(const CardData& card) {
  if (GameCatalog::Catalogs::Instance().GetCards().FindCardById(card.GetCardType())) return true;
  if (unknownCardTypes.insert(card.GetCardType()).second)
    GetLog().Warning("The deck tab leaves out a card that is missing or lacks levels: " + card.GetCardType());
  return false;
}

void DeckLists::Swap(const CardUIData& outgoing, const CardUIData& incoming, Vector3 incomingFrom) {
  const auto& widgets = deck->GetUIItems();
  // Index and slot are read before any list changes, because removing the outgoing card would lose
  // its place.
  const int index = int(std::ranges::find(widgets, deck->GetUIItem(outgoing)) - widgets.begin());
  const Vector3 slot = deck->GetPositionTargets().at(index)->GetPosition();

  owned->RemoveItem(incoming);
  const auto leaving = owned->AddItem(outgoing);
  owned->Sort(false);
  // After the sort the widget stands on its new slot, so its own position is the destination and
  // the old deck slot the start.
  leaving->TweenPosition(slot, leaving->GetTransform().GetPosition());
  deck->RemoveItem(outgoing);
  deck->InsertItem(incoming, index)->TweenPosition(incomingFrom, slot);

  SaveSwap(outgoing.GetDefinition()->GetId(), incoming.GetDefinition()->GetId());
  Cards cards = Collect();
  // A later Show that collects the same cards then only refreshes these two lists instead of
  // rebuilding them. The third list is not affected by a swap.
  deck->SetLastShown(std::move(cards.deck));
  owned->SetLastShown(std::move(cards.owned));
}

std::shared_ptr<const ICardDefinition> DeckLists::FillGap(const ICardDefinition& incoming) {
  const GameCatalog::CardsCatalog& catalog = GameCatalog::Catalogs::Instance().GetCards();
  for (const std::string& type : GamePlayer::GameData::GetPlayer()->GetDeck()->GetSelectedCardsTypes()) {
    const auto card = catalog.FindById(type);
    // A gap is a selected type that the catalog knows but that fails the stricter lookup. Only the
    // first one is filled in each call.
    if (!card || catalog.FindCardById(type)) continue;
    SaveSwap(type, incoming.GetId());
    return card;
  }
  return nullptr;
}

void DeckLists::SaveSwap(const std::string& outgoing, const std::string& incoming) {
  const auto& player = GamePlayer::GameData::GetPlayer()->GetDeck();
  // Not from the widgets: the deck may hold cards that this tab leaves out.
  std::vector<std::string> types = player->GetSelectedCardsTypes();
  // Replacing in place keeps the deck's order: A, B, C with B going out for D becomes A, D, C.
  std::ranges::replace(types, outgoing, incoming);
  GameServer::Server::Instance()->SelectDeckCards(
      {player, player->FindCardsIdsByCardsTypes(types), player->GetSelectedStockId()});
}

Ref<DeckCardUI> DeckLists::FindCard(const ICardDefinition* card) const {
  for (const auto& list : {deck, owned, notOwned})
    if (const auto widget = list->FindCard(card)) return widget;
  return nullptr;
}

float DeckLists::GetAverageEnergyCost() const {
  const auto& widgets = deck->GetUIItems();
  float sum = 0;
  for (const auto& widget : widgets) sum += float(widget->GetItem().GetDefinition()->GetEnergyCost());
  // Costs of 3 and 4 give 3.5; the empty case is split off to avoid dividing by zero.
  return widgets.empty() ? 0 : sum / float(widgets.size());
}

}  // namespace Game
