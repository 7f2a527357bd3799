#pragma once

#include <vector>

#include "battle/rules/Forward.h"
#include "battle/rules/definitions/BattleEnumerations.h"

namespace GameBattle {

/// A card at the level it is played at.
struct DeckCard {
  const ICardDefinition* definition = nullptr;
  const ICardLevelDefinition* levelDefinition = nullptr;
};

struct DeckConfiguration {
  std::vector<DeckCard> selectedCards;  // in deck order
};

}  // namespace GameBattle
