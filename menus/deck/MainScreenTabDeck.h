#pragma once

// The tab in which the player edits the three stored decks. It is in one of three states:
//
//   idle       a tap on an owned card shows the overlay, one on any other card its info popup
//   overlay    its buttons open the info popup, or begin a swap
//   swap       the deck's cards wobble, and the next one that is tapped makes way for the overlay's card
//
// CancelCardSelection leads back to idle: after a scroll, a tap beside the cards, or a change of list, deck
// or tab.

#include "engine/ui/widgets/ScrollView.h"
#include "menus/deck/DeckLists.h"
#include "menus/deck/DeckTabButtons.h"
#include "menus/deck/SelectedCardUI.h"
#include "menus/main/MainScreenTab.h"

namespace Game {

class CardInfoPopup;
class FlyingReward;

class MainScreenTabDeck final : public MainScreenTab {
public:
  static void Describe(Class<MainScreenTabDeck>& c);

  void SetInteractable(bool value) override;
  bool Scrollable() const { return scroll->Enabled(); }
  /// Lets the player scroll the tab, or not.
  void SetScrollable(bool value);
  /// Stops the scroll that brings the overlay into view.
  void ResetScreenTweens() { scrollingCardIntoView.Stop(); }

  Ref<DeckCardsContainerUI> deckCardsContainer, ownedCardsContainer, notOwnedCardsContainer;
  Ref<SelectedCardUI> selectedCardUI;  // a template, until OnAwake puts its copy here

protected:
  void OnAwake() override;
  void OnClose() override;
  void OnTabInit() override;
  void OnTabRefresh() override;
  void OnTabFocusGained() override;
  void OnTabFocusLost() override { CancelCardSelection(); }
  void OnUpdateIdleActions() override;

private:
  void UpdateCards();
  void DeckCardsChanged();
  void SelectCardsTab(const ContainerTabUI& tab);
  void SelectDeck(int deckId);

  void OnCardClicked(const CardUIData& card);
  void ShowCardInfo(const CardUIData& card);
  void BeginCardSwap(const ICardDefinition& card);
  void FinishCardSwap(const CardUIData& outgoing);
  void CancelCardSelection();
  void ShowSwapMode(bool swapping);
  void ScrollToTop();
  void ScrollCardIntoView(const RectTransform& target);
  /// Flies the experience of a card's last upgrade to the top bar; none when the card has no widget.
  Ref<FlyingReward> ShowUpgradeXP(const CardData& card) const;

  Ref<ScrollView> scroll;
  Ref<RectTransform> contentPanel;
  Ref<DragEventsListener> scrollDragListener;
  Ref<ClickEventListener> containerClickListener;
  Ref<Transform> selectedCardUIContainer;
  std::vector<Ref<MainScreenTabDeckCardsTab>> cardsTabs;
  Ref<MainScreenTabDeckCardsTab> startingCardsTab;
  Ref<CanvasGroup> swapCardsContainer, tabsContainer;
  Ref<RectTransform> swapCardsCardTarget;
  Ref<Text> averageEnergyCost;
  std::vector<Ref<SelectedDeckButton>> deckButtons;

  DeckLists lists;
  Ref<MainScreenTabDeckCardsTab> selectedCardsTab;
  Tween scrollingCardIntoView;
  Ref<CardInfoPopup> cardInfoPopup;
  std::optional<CardUIData> cardToSwap;  // set during a swap; a refresh may replace its widget meanwhile
};

}  // namespace Game
