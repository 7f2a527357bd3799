/*
 * Turns taps in the deck tab into overlays, popups and card swaps. A tap reaches OnCardClicked,
 * which finishes a running swap, opens the info popup or shows the overlay; the overlay's buttons
 * lead on to ShowCardInfo or BeginCardSwap. The optional cardToSwap marks a running swap, and
 * CancelCardSelection empties it, so code that still needs the card copies it first. OnAwake has
 * to come before the rest, because it hands the three containers to the lists and puts the live
 * overlay in place.
 */
#include "menus/deck/MainScreenTabDeck.h"

#include "engine/registry/Format.h"
#include "foundation/utils/EventTriggerHelper.h"
#include "menus/cards/CardInfoPopup.h"
#include "menus/deck/CardLevelWatcher.h"
#include "menus/main/FlyingRewardsManager.h"
#include "menus/main/IdleActionsQueue.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"
#include "server/analytics/AnalyticsManager.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

constexpr float SCROLL_TO_OVERLAY_SECONDS = 1;

}  // namespace

void MainScreenTabDeck::Describe(Class<MainScreenTabDeck>& c) {
  using Tab = MainScreenTabDeck;
  c.Name("Game.UI.MainScreenTabDeck").Extends<MainScreenTab>().Field<&Tab::scroll>("Scroll");
  c.Field<&Tab::contentPanel>("contentPanel").Field<&Tab::scrollDragListener>("ScrollDragListener");
  c.Field<&Tab::containerClickListener>("ContainerClickListener")
      .Field<&Tab::selectedCardUI>("selectedCardUI");
  c.Field<&Tab::selectedCardUIContainer>("selectedCardUIContainer");
  c.Field<&Tab::deckCardsContainer>("deckCardsContainer")
      .Field<&Tab::ownedCardsContainer>("ownedCardsContainer");
  c.Field<&Tab::notOwnedCardsContainer>("notOwnedCardsContainer").Field<&Tab::cardsTabs>("cardsTabs");
  c.Field<&Tab::startingCardsTab>("startingCardsTab").Field<&Tab::tabsContainer>("tabsContainer");
  c.Field<&Tab::swapCardsContainer>("swapCardsContainer")
      .Field<&Tab::swapCardsCardTarget>("swapCardsCardTarget");
  c.Field<&Tab::averageEnergyCost>("AverageEnergyCost").Field<&Tab::deckButtons>("deckButtons");
  // A write through this property goes through SetScrollable, so it switches the drag listener's
  // flag along with the scroll view.
  c.Property<&Tab::Scrollable, &Tab::SetScrollable>("Scrollable");
}

void MainScreenTabDeck::OnAwake() {
  MainScreenTab::OnAwake();
  lists.deck = deckCardsContainer;
  lists.owned = ownedCardsContainer;
  lists.notOwned = notOwnedCardsContainer;
  scrollDragListener->onBeginDrag.Add(this, [this](PointerEvent&) { CancelCardSelection(); });
  const auto onWheel = [this](PointerEvent&) {
    if (scrollDragListener->interactable) CancelCardSelection();  // a lesson waits for the overlay's buttons
  };
  EventTriggerHelper::AddEventTriggerListener(*scroll, PointerEventKind::Scroll, Bound(this, onWheel));
  containerClickListener->onPointerUp.Add(this, [this](PointerEvent&) { CancelCardSelection(); });
  selectedCardUI = Instantiate(selectedCardUI, selectedCardUIContainer.Get());
  for (const auto& button : deckButtons)
    button->onSelectionChanged = Bound(this, [this](int deckId, bool selected) {
      // The callback also carries false, for a button that loses its selection, and that must not
      // switch decks.
      if (selected) SelectDeck(deckId);
    });
}

void MainScreenTabDeck::OnClose() {
  MainScreenTab::OnClose();
  // Otherwise the tween could go on moving the content of a tab that is closed.
  ResetScreenTweens();
}

void MainScreenTabDeck::SetInteractable(bool value) {
  SetScrollable(value);
  MainScreenTab::SetInteractable(value);
}

void MainScreenTabDeck::SetScrollable(bool value) {
  scroll->SetEnabled(value);
  // The wheel handler from OnAwake reads this flag, so while the tab is locked a turn of the wheel
  // leaves the overlay and a running swap alone.
  scrollDragListener->interactable = value;
}

void MainScreenTabDeck::OnTabInit() {
  // A duration of 0 applies at once, so the tab starts outside swap mode without a visible fade.
  GantryUIUtils::SetCanvasGroupVisible(*swapCardsContainer, false, 0);
  selectedCardUI->Hide();
  for (const auto& tab : cardsTabs)
    tab->onClicked = Bound(this, [this](ContainerTabUI& clicked) {
      // This has to precede the change of tab: ending a swap fades the cards of selectedCardsTab
      // back in, and that must still be the tab whose cards were faded out.
      CancelCardSelection();
      SelectCardsTab(clicked);
    });
  SelectCardsTab(*startingCardsTab);
}

void MainScreenTabDeck::OnTabRefresh() {
  UpdateCards();
  const ICardDefinition* card = selectedCardUI->GetItem().GetDefinition();
  // During a swap PrepareToSwap has taken the overlay's buttons away, and a refresh would bring
  // them back. Before a first card is shown there is no definition to refresh.
  if (card != nullptr && !cardToSwap) selectedCardUI->Refresh(CardUtils::GetCardButtons(*card));
}

void MainScreenTabDeck::OnTabFocusGained() { ScrollToTop(); }

void MainScreenTabDeck::UpdateCards() {
  const int selectedStock = GamePlayer::GameData::GetPlayer()->GetDeck()->GetSelectedStockId();
  for (const auto& button : deckButtons) button->SetSelected(button->deckId == selectedStock);
  CardLevelWatcher::NoteNewCards();
  lists.Show(Bound(this, [this](const CardUIData& card) { OnCardClicked(card); }));
  DeckCardsChanged();
}

// Brings up to date what is derived from the lists. FinishCardSwap calls it alone, since
// lists.Swap has already dealt with the cards, while UpdateCards shows the lists anew first.
void MainScreenTabDeck::DeckCardsChanged() {
  // The pattern keeps one decimal at most: 3.64 reads 3.6, and 4 reads 4.
  averageEnergyCost->SetText(Format("{0:0.#}", std::array{Value(lists.GetAverageEnergyCost())}));
  for (const auto& tab : cardsTabs) tab->UpdateVisible();
}

// Selects one tab and deselects the others by comparing addresses, so the argument has to be an
// element of cardsTabs; for another object selectedCardsTab would keep its former value.
// ShowSwapMode relies on that field.
void MainScreenTabDeck::SelectCardsTab(const ContainerTabUI& tab) {
  for (const auto& candidate : cardsTabs) {
    candidate->SetSelected(candidate.Get() == &tab);
    if (candidate->Selected()) selectedCardsTab = candidate;
  }
}

void MainScreenTabDeck::SelectDeck(int deckId) {
  const auto& deck = GamePlayer::GameData::GetPlayer()->GetDeck();
  // UpdateCards marks the button of the deck in use, and should that button report its selection,
  // this return keeps it from causing a request.
  if (deckId == deck->GetSelectedStockId()) return;
  CancelCardSelection();  // the overlay would offer to use a card that the other deck may hold already
  std::vector<int> ids;
  for (const auto& card : deck->GetSelectedCards(deckId)) ids.push_back(card->GetId());
  GameServer::Server::Instance()->SelectDeckCards({deck, std::move(ids), deckId});
  // Runs straight after the call and not from a reply, so it draws what the player's data holds at
  // this moment.
  UpdateCards();
}

void MainScreenTabDeck::OnCardClicked(const CardUIData& card) {
  const ICardDefinition& definition = *card.GetDefinition();
  const Ref<DeckCardUI> widget = lists.FindCard(&definition);
  if (!widget) return;
  if (const auto settings = GameSettings::Settings::Instance();
      settings->IsUnlockedCard(definition.GetId())) {
    // The first tap takes the card off the unlocked list in the settings. The widget is refreshed
    // only after that, so that it is drawn from the shortened list.
    settings->RemoveUnlockedCard(definition.GetId());
    widget->Refresh();
  }
  // Has to stand before CancelCardSelection, which would empty cardToSwap. A tap on a card outside
  // the deck falls through instead: the swap is dropped and the tap is handled as if none had been
  // running.
  if (cardToSwap && lists.deck->FindCard(&definition)) return FinishCardSwap(card);
  CancelCardSelection();
  if (lists.notOwned->FindCard(&definition)) return ShowCardInfo(card);

  const auto onButtonClicked = [this](const CardUIData& shown, CardButtonType type) {
    // Use alone starts a swap; Info and Upgrade both lead to the popup.
    type == CardButtonType::Use ? BeginCardSwap(*shown.GetDefinition()) : ShowCardInfo(shown);
  };
  // The overlay is laid over the tapped widget by its world position. The first callback is for a
  // tap on the overlay's own card, which dismisses it.
  selectedCardUI->Show(card, widget->GetTransform().GetPosition(), CardUtils::GetCardButtons(definition),
                       Bound(this, [this](const CardUIData&) { CancelCardSelection(); }),
                       Bound(this, onButtonClicked));
  // Needs the overlay in its new place, as the scroll target is worked out from its transform.
  ScrollCardIntoView(RectTransform::Of(selectedCardUI->GetNode()));
}

void MainScreenTabDeck::ShowCardInfo(const CardUIData& card) {
  // The member is overwritten below, and onUse closes whichever popup it names, so an older popup
  // has to be closed while it can still be reached.
  if (cardInfoPopup) cardInfoPopup->ClosePopup(UIPopupResult::Close);
  const auto onUse = [this](const ICardDefinition& used, const ICardLevelDefinition&) {
    cardInfoPopup->ClosePopup(UIPopupResult::Close);
    BeginCardSwap(used);
  };
  const auto onClosed = [this](UIPopupResult result) {
    // Close counts as a change too, so closing the popup from onUse also asks for a refresh.
    if (result != UIPopupResult::Cancel) RefreshTab();
  };
  const ICardDefinition& definition = *card.GetDefinition();
  cardInfoPopup =
      CardInfoPopup::Show(definition, *card.GetLevelDefinition(), CardUtils::GetCardButtons(definition),
                          Bound(this, onUse), OnResult(this, onClosed));
}

// Starts a swap for a card from the owned list; for a card not found there nothing happens. If
// FillGap can place the card, no second tap is needed. Otherwise the card is stored in cardToSwap,
// and the next tap on a deck card reaches FinishCardSwap.
void MainScreenTabDeck::BeginCardSwap(const ICardDefinition& card) {
  const Ref<DeckCardUI> widget = lists.owned->FindCard(&card);
  if (!widget) return;
  // PrepareToSwap measures the way to its target just once, so the content has to be at rest
  // before that.
  ScrollToTop();
  if (const auto replaced = lists.FillGap(card)) {
    CancelCardSelection();
    UpdateCards();
    return GameAnalytics::AnalyticsManager::Instance()->UseCard(*replaced);
  }
  cardToSwap = widget->GetItem();
  selectedCardUI->PrepareToSwap(*swapCardsCardTarget);
  ShowSwapMode(true);
  // CancelCardSelection stops the wobble again through ResetTweens.
  for (const auto& deckCard : lists.deck->GetUIItems()) deckCard->StartShaking();
}

void MainScreenTabDeck::FinishCardSwap(const CardUIData& outgoing) {
  // Copied before the cancel, which empties cardToSwap. The caller guarantees that it holds a
  // card.
  const CardUIData incoming = *cardToSwap;
  CancelCardSelection();
  // Hiding the overlay leaves its transform where it was, so its position still tells where the
  // incoming card was last seen.
  lists.Swap(outgoing, incoming, selectedCardUI->GetTransform().GetPosition());
  DeckCardsChanged();
  GameAnalytics::AnalyticsManager::Instance()->UseCard(*outgoing.GetDefinition());
}

void MainScreenTabDeck::CancelCardSelection() {
  selectedCardUI->Hide();
  // The exchange clears the mark and tests its old value in one step, so the swap's own cleanup
  // runs once per swap, and calls without a selection do no more than hide and reset.
  if (std::exchange(cardToSwap, std::nullopt)) {
    selectedCardUI->CancelCardSwap();
    ShowSwapMode(false);
  }
  ResetScreenTweens();
  for (const auto& deckCard : lists.deck->GetUIItems()) deckCard->ResetTweens();
}

void MainScreenTabDeck::ShowSwapMode(bool swapping) {
  using GantryUIUtils::SetCanvasGroupVisible;
  // The fades take as long as the overlay's glide in PrepareToSwap, so the change of view and the
  // card's move end together.
  SetCanvasGroupVisible(selectedCardsTab->GetCardsCanvasGroup(), !swapping, DeckCardUI::MOVE_SECONDS);
  SetCanvasGroupVisible(*tabsContainer, !swapping, DeckCardUI::MOVE_SECONDS);
  SetCanvasGroupVisible(*swapCardsContainer, swapping, DeckCardUI::MOVE_SECONDS);
  // The deck must not change under a running swap.
  for (const auto& button : deckButtons) button->SetEnabled(!swapping);
}

void MainScreenTabDeck::ScrollToTop() {
  // A running tween would pull the content away from the top again, and so would leftover
  // momentum, which StopMovement ends.
  ResetScreenTweens();
  scroll->StopMovement();
  // For the vertical axis 1 is the top end and 0 the bottom.
  scroll->SetNormalizedPosition(Axis::Vertical, 1);
}

void MainScreenTabDeck::ScrollCardIntoView(const RectTransform& target) {
  const Vector2 end = GantryUIUtils::GetScrollTargetVertical(*scroll, *contentPanel, target);
  ResetScreenTweens();
  scrollingCardIntoView = Tween::LocalPosition(*contentPanel, {end.x, end.y, 0}, SCROLL_TO_OVERLAY_SECONDS);
  scrollingCardIntoView.SetEase(EaseType::QuintOut).Start();
}

void MainScreenTabDeck::OnUpdateIdleActions() {
  const auto card = CardLevelWatcher::TakeLeveledCard();
  if (!card) return;
  // Both callbacks share this reference. The first fills it when the queue runs the action; the
  // second reports the end once it is empty, either because the reward is gone or because none was
  // launched.
  const auto flight = std::make_shared<Ref<FlyingReward>>();
  IdleActionsQueue::Instance().AddAction(
      Bound(this, [this, card, flight] { *flight = ShowUpgradeXP(*card); }), [flight] { return !*flight; });
}

Ref<FlyingReward> MainScreenTabDeck::ShowUpgradeXP(const CardData& card) const {
  const auto& catalogs = GameCatalog::Catalogs::Instance();
  const Ref<DeckCardUI> widget = lists.FindCard(card.GetDefinition(catalogs.GetCards()).get());
  const auto level = card.GetLevelParameters(catalogs.GetCards(), catalogs.GetCardsParametersLevels());
  // With no widget to start from, or no level data to read the amount from, the top bar is updated
  // directly. The null result lets the queue's entry end without a wait.
  if (!widget || !level) {
    if (const auto topBar = TopBar::GetMainTopBar()) topBar->UpdatePlayerXpAndLevel();
    return nullptr;
  }
  const int amount = level->GetUpgradeRewardXP();
  return FlyingRewardsManager::Instance()->ShowFlyingReward(
      FlyingRewardType::XP, amount, FlyingRewardsManager::GetRewardSize(amount, 20, 40, 80, 500),
      widget->GetTransform().GetPosition());
}

}  // namespace Game
