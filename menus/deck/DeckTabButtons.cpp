/*
 * Connects the deck tab's buttons and card tabs to their widgets. A deck button starts unselected,
 * cannot be deselected by a tap, and reports changes together with its deckId; a card tab adds a
 * canvas group to its container.
 */
#include "menus/deck/DeckTabButtons.h"

#include "engine/registry/Class.h"

namespace Game {

void SelectedDeckButton::Describe(Class<SelectedDeckButton>& c) {
  c.Name("Game.UI.SelectedDeckButton").Extends<Component>().Field<&SelectedDeckButton::deckId>("deckId");
  c.Property<&SelectedDeckButton::Selected, &SelectedDeckButton::SetSelected>("Selected");
}

void SelectedDeckButton::OnCreate() {
  selectButton = GetNode().GetComponent<UIDoubleButtonSelect>();
  selectButton->canBeDeselected = false;
  selectButton->ForceValue(false);
  selectButton->onValueChanged.Add(this, [this](bool selected) {
    if (onSelectionChanged) onSelectionChanged(deckId, selected);
  });
}

void MainScreenTabDeckCardsTab::Describe(Class<MainScreenTabDeckCardsTab>& c) {
  c.Name("Game.UI.MainScreenTabDeckCardsTab").Extends<ContainerTabUI>();
  c.Field<&MainScreenTabDeckCardsTab::container>("CardsContainer");
  c.Property<&MainScreenTabDeckCardsTab::GetCardsCanvasGroup>("CardsCanvasGroup");
}

void MainScreenTabDeckCardsTab::OnCreate() {
  // Added before the base class is set up, so the group already exists for whatever that step
  // triggers.
  cardsCanvasGroup = container->AddComponent<CanvasGroup>();
  ContainerTabUI::OnCreate();
}

}  // namespace Game
