/*
 * Collects the cards that a developer may pick and edits a deck with them, one row for each slot.
 * The deck comes in by value, so the caller must pass the result in again for an edit to last into
 * the next pass.
 */
#include "devtools/cheats/DeckEditor.h"

#include "devtools/cheats/CheatControls.h"
#include "model/catalogs/Catalogs.h"
#include "server/Server.h"

namespace Game::CheatMenu {

using GameBattle::DeckCard;

namespace {

constexpr std::size_t EDITED_SLOTS = 8;

DeckCard EditSlot(DeckCard slot, const CardChoices& choices, bool forceMinLevel, bool forceMaxLevel) {
  const Row row;
  const auto* card = slot.definition;
  // Without choices the slot keeps its card.
  if (!choices.cards.empty())
    card = choices.cards[StepSelection("", IndexOrFirst(choices.cards, card), choices.cardsIds)];
  const auto levels = GameCatalog::Catalogs::Instance().GetCardsLevels().FindAllLevelsByCardId(card->GetId());
  // Five levels give 0 to 4, so a slot at level 7 that changes to such a card drops to 4.
  const int highest = std::max(0, int(levels.size()) - 1);

  int level = slot.levelDefinition != nullptr ? std::clamp(slot.levelDefinition->GetLevel(), 0, highest) : 0;
  if (forceMaxLevel) level = highest;
  // With both flags set the minimum wins, as it is applied last.
  if (forceMinLevel) level = 0;
  level = StepNumber(level, "", 0, highest, {1}, 1.2F * float(OnGUIUtils::GetFontSize()));
  return {card, levels.empty() ? nullptr : card->GetLevelDefinition(level)};
}

}  // namespace

CardChoices CardChoices::FromCatalog() {
  using GameServer::ServerType;
  const ServerType server = GameServer::Server::Instance()->GetServerType();
  CardChoices choices;
  for (const auto& card : GameCatalog::Catalogs::Instance().GetCards().GetEntries())
    if (card->Enabled() || server == ServerType::Test || server == ServerType::Fake)
      choices.cards.push_back(card.get());
  // The ids are copied after sorting, which keeps both lists in step.
  std::ranges::stable_sort(choices.cards, {}, &GameBattle::ICardDefinition::GetId);
  for (const auto* card : choices.cards) choices.cardsIds.push_back(card->GetId());
  return choices;
}

GameBattle::DeckConfiguration DeckConfigurationEditor(GameBattle::DeckConfiguration deck,
                                                      const CardChoices& choices, bool forceMinLevel,
                                                      bool forceMaxLevel) {
  std::vector<DeckCard>& slots = deck.selectedCards;
  // Twelve slots are cut to eight, but five stay five.
  slots.resize(std::min(slots.size(), EDITED_SLOTS));
  // The button comes first in the condition, so it is drawn for an empty deck too.
  if (Button("Copy first card to all") && !slots.empty()) std::ranges::fill(slots, DeckCard(slots.front()));
  for (DeckCard& slot : slots) slot = EditSlot(slot, choices, forceMinLevel, forceMaxLevel);
  return deck;
}

}  // namespace Game::CheatMenu
