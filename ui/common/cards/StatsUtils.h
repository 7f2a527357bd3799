#pragma once

// Reads a card's stats as the view catalogs list them: first those of its unit, then its own. A stat that
// both list keeps the unit's place and has the card's value. An id without a definition throws.

#include "ui/common/cards/CardTypes.h"
#include "ui/common/cards/StatView.h"

namespace Game {

/// Which of a view's three lists of stats is meant.
enum class CardStatType { Summary, Info, Tooltip };

namespace StatsUtils {

StatViews GetCardStatViews(const ICardDefinition& card, const ICardLevelDefinition& level, CardStatType type);
/// The stats of a card at the old or the new level, each with the gain between the two as its bonus.
StatViews GetCardLevelUpStatViews(const ICardDefinition& card, const ICardLevelDefinition& oldLevel,
                                  const ICardLevelDefinition& newLevel, bool showNewValues,
                                  bool includeUnchanged, CardStatType type);

}  // namespace StatsUtils

}  // namespace Game
