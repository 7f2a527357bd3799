#pragma once

#include <set>

#include "menus/deck/DeckCardUI.h"

namespace Game {

/// The deck tab's three lists, kept in step with the player: the selected deck in its own order, and, by
/// energy cost, the other owned cards and those still to be found.
class DeckLists {
public:
  /// Shows the player's cards; only a list that has changed is rebuilt.
  void Show(const CardUI::OnClicked& onCardClicked);
  /// Exchanges a card of the deck for an owned one, which glides in from a point of the world, and saves the
  /// deck.
  void Swap(const CardUIData& outgoing, const CardUIData& incoming, Vector3 incomingFrom);

  /// Saves an owned card in place of one in the deck that lacks levels, and returns that one, or null if
  /// there is none. Such a card is not shown, so the player could not choose it for a swap.
  std::shared_ptr<const ICardDefinition> FillGap(const ICardDefinition& incoming);

  /// The widget of a card in any of the lists, or none.
  Ref<DeckCardUI> FindCard(const ICardDefinition* card) const;
  /// The mean energy cost of the deck's cards; 0 for an empty deck.
  float GetAverageEnergyCost() const;

  Ref<DeckCardsContainerUI> deck, owned, notOwned;

private:
  struct Cards {
    std::vector<CardUIData> deck, owned, notOwned;
  };

  Cards Collect();
  /// Whether the catalog has the card and all its levels; a type that it lacks is logged the first time.
  bool CheckKnown(const CardData& card);
  /// Saves the selected deck with one type of card in place of the other.
  static void SaveSwap(const std::string& outgoing, const std::string& incoming);

  std::set<std::string> unknownCardTypes;
};

}  // namespace Game
