#pragma once

// Notices that a card has been upgraded, by comparing with the levels that were seen last in this login
// session.

#include "ui/common/cards/CardTypes.h"

namespace Game::CardLevelWatcher {

/// Notes the levels of the owned cards that have not been seen in this session.
void NoteNewCards();
/// The first owned card whose level has risen, or null. Once it is returned, all levels count as seen.
std::shared_ptr<CardData> TakeLeveledCard();
void Reset();

}  // namespace Game::CardLevelWatcher
