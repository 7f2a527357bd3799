#pragma once

#include "devtools/cheats/DeckEditor.h"

namespace Game::CheatMenu {

/// The page that edits the developer settings of battles against the computer.
class BattlePage {
public:
  /// Takes both decks from the settings; a side with default cards gets a freshly shuffled one.
  void Init();
  /// Draws the page and applies its edits to the live settings.
  void Draw(const CardChoices& choices);

private:
  GameBattle::DeckConfiguration playerDeckConfiguration;
  GameBattle::DeckConfiguration opponentDeckConfiguration;
};

}  // namespace Game::CheatMenu
