/*
 * Registers the deck tab's component types with the registry and arranges for CardLevelWatcher's
 * state to be reset when the host ends.
 */
#include "menus/deck/RegisterDeck.h"

#include "engine/scene/Statics.h"
#include "menus/deck/CardLevelWatcher.h"
#include "menus/deck/MainScreenTabDeck.h"

namespace Game {

void RegisterDeck(Registry& registry) {
  registry.Add<MainScreenTabDeck>();
  registry.Add<MainScreenTabDeckCardsTab>();
  registry.Add<DeckCardsContainerUI>();
  registry.Add<DeckCardUI>();
  registry.Add<LockedCardUI>();
  registry.Add<SelectedCardUI>();
  registry.Add<SelectedDeckButton>();
  ResetWhenHostEnds(CardLevelWatcher::Reset);
}

}  // namespace Game
