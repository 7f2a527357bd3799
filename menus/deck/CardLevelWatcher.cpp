/*
 * Keeps, for each session, a map from card id to the level last seen, and looks for an owned card
 * above it. TakeLeveledCard calls NoteNewCards first, so a card just gained is recorded at its
 * present level and does not count as upgraded.
 */
#include "menus/deck/CardLevelWatcher.h"

#include <algorithm>
#include <map>

#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/PlayerSessionVariable.h"

namespace Game::CardLevelWatcher {

namespace {

using LevelsByCardId = std::map<int, int>;

GameServer::PlayerSessionVariable<std::shared_ptr<LevelsByCardId>> seenLevels;

const GamePlayer::CardList& GetOwnedCards() {
  return GamePlayer::GameData::GetPlayer()->GetDeck()->GetOwnedCards();
}

}  // namespace

void NoteNewCards() {
  if (!seenLevels.GetValue()) seenLevels = std::make_shared<LevelsByCardId>();
  LevelsByCardId& levels = *seenLevels.GetValue();
  for (const auto& card : GetOwnedCards()) levels.try_emplace(card->GetId(), card->GetLevel());
}

std::shared_ptr<CardData> TakeLeveledCard() {
  NoteNewCards();
  LevelsByCardId& levels = *seenLevels.GetValue();
  const auto& cards = GetOwnedCards();
  const auto leveled =
      std::ranges::find_if(cards, [&](const auto& card) { return levels[card->GetId()] < card->GetLevel(); });
  if (leveled == cards.end()) return nullptr;
  // Refilling the emptied map records all present levels, so of two cards upgraded together only
  // the first is reported.
  levels.clear();
  NoteNewCards();
  return *leveled;
}

void Reset() { seenLevels = {}; }

}  // namespace Game::CardLevelWatcher
