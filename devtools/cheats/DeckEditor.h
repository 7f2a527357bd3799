#pragma once

#include <string>
#include <vector>

#include "battle/rules/definitions/DeckConfiguration.h"

namespace Game::CheatMenu {

/// The cards that the developer tools offer, sorted by id. They point into the installed catalogs.
struct CardChoices {
  /// The enabled cards; on a test or offline server, all of them.
  static CardChoices FromCatalog();

  std::vector<const GameBattle::ICardDefinition*> cards;
  std::vector<std::string> cardsIds;  // in the same order
};

/// Draws a row with the card and the level for each of a deck's first eight slots, and returns those slots as
/// edited. A card that has no levels gets no level definition.
GameBattle::DeckConfiguration DeckConfigurationEditor(GameBattle::DeckConfiguration deck,
                                                      const CardChoices& choices, bool forceMinLevel,
                                                      bool forceMaxLevel);

}  // namespace Game::CheatMenu
