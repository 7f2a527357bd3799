/*
 * Keeps the shop tab in step with the player's data. OnTabRefresh brings all four groups up to
 * date, while OnUpdate watches for new offers and redraws the countdown about once a second. When
 * the countdown reaches zero, UpdateTimerAndRenew asks the server for new offers. The reply
 * touches no widget: the tab notices the new offers by comparing the player's data with oldCards.
 * The flag refreshingCards is shared by all instances, so that one renewal runs at a time.
 */
#include "menus/shop/MainScreenTabShop.h"

#include <algorithm>

#include "engine/scene/Statics.h"
#include "foundation/localization/LocalizationUtils.h"
#include "foundation/utils/EventTriggerHelper.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

bool refreshingCards = false;  // a renewal is in flight, perhaps from the shop of a former screen

const GameShop::ShopCardsData& GetDailyOffers() {
  return GamePlayer::GameData::GetPlayer()->GetDynamicShop().GetShopCards();
}

}  // namespace

void MainScreenTabShop::Describe(Class<MainScreenTabShop>& c) {
  using Self = MainScreenTabShop;
  c.Name("Game.UI.MainScreenTabShop").Extends<MainScreenTab>().Field<&Self::scroll>("Scroll");
  c.Field<&Self::contentPanel>("contentPanel").Field<&Self::scrollDragListener>("ScrollDragListener");
  c.Field<&Self::newCardsTimerText>("newCardsTimerText");
  c.Field<&Self::cardItemsContainer>("cardItemsContainer");
  c.Field<&Self::chestItemsContainer>("chestItemsContainer");
  c.Field<&Self::gemItemsContainer>("gemItemsContainer");
  c.Field<&Self::goldItemsContainer>("goldItemsContainer");
}

void MainScreenTabShop::OnAwake() {
  MainScreenTab::OnAwake();
  // A drag or a turn of the wheel ends the automatic scroll, which would otherwise pull the
  // content away from the player.
  const auto takeOver = [this](PointerEvent&) { scrollingItemIntoView.Stop(); };
  scrollDragListener->onBeginDrag.Add(this, takeOver);
  EventTriggerHelper::AddEventTriggerListener(*scroll, PointerEventKind::Scroll, Bound(this, takeOver));
}

void MainScreenTabShop::OnTabRefresh() {
  UpdateCards();
  UpdateItems(GameCatalog::ShopItemType::Chest, *chestItemsContainer);
  UpdateItems(GameCatalog::ShopItemType::Gems, *gemItemsContainer);
  UpdateItems(GameCatalog::ShopItemType::Gold, *goldItemsContainer);
}

void MainScreenTabShop::OnTabFocusGained() {
  scroll->SetNormalizedPosition(Axis::Vertical, 1);
  UpdateTimerAndRenew();
  // The offers are on view now, so the mark that a renewal sets is cleared.
  GameSettings::Settings::Instance()->ResetNewShopCardsAvailable();
}

void MainScreenTabShop::OnUpdate() {
  if (!ShowsPresentOffers()) {  // a renewal has arrived
    UpdateCards();
    UpdateTimer();  // if these have expired, too, the next tick asks for others
  }
  if (GetTime().GetUnscaledTime() > nextUpdateTime) UpdateTimerAndRenew();
}

void MainScreenTabShop::OnClose() {
  MainScreenTab::OnClose();
  scrollingItemIntoView.Stop();
}

// The order of the offers does not matter. As oldCards shares ownership of the old offers, a new
// one can't reuse an old one's address and pass for it.
bool MainScreenTabShop::ShowsPresentOffers() const {
  // Offers are compared as objects: a purchase changes the one that its widget holds, and a renewal replaces
  // them all, even by equal ones.
  return std::ranges::is_permutation(GetDailyOffers().GetCards(), oldCards);
}

void MainScreenTabShop::UpdateCards() {
  if (ShowsPresentOffers()) {
    for (const auto& widget : cardItemsContainer->GetUIItems()) widget->Refresh();
    return;
  }
  oldCards = GetDailyOffers().GetCards();
  // Only this copy is filtered. If oldCards lost the unknown offers too, it would never match the
  // player's data, and OnUpdate would rebuild the group each time. ShopCardUI uses its card
  // unchecked and relies on this filter.
  auto offers = oldCards;
  std::erase_if(offers, [](const auto& offer) {
    if (GameCatalog::Catalogs::Instance().GetCards().FindCardById(offer->GetCardType())) return false;
    GetLog().Error("The shop offers the unknown card " + offer->GetCardType());
    return true;
  });
  cardItemsContainer->ShowWithItems(offers);
}

void MainScreenTabShop::UpdateItems(std::string_view itemType, ShopItemsContainerUI& group) {
  std::vector<ShopItemUIData> items, shown;
  for (const auto& entry : GameCatalog::Catalogs::Instance().GetShopItems().GetEntries())
    if (entry->GetItemType() == itemType) items.emplace_back(entry);
  if (items.empty()) return group.Hide();  // with its heading
  for (const auto& widget : group.GetUIItems()) shown.push_back(widget->GetItem());
  // Items are equal when their definitions are, so a catalog with equal entries in new objects or
  // in another order keeps the widgets.
  if (!std::ranges::is_permutation(items, shown)) return group.ShowWithItems(items);
  for (const auto& widget : group.GetUIItems()) widget->Refresh();
}

int MainScreenTabShop::UpdateTimer() {
  nextUpdateTime = GetTime().GetUnscaledTime() + 1;
  const int remaining = GetDailyOffers().GetRemainingTime(GetServerNow());
  newCardsTimerText->SetText(LocalizationUtils::FormatTimeSpan(remaining));
  return remaining;
}

void MainScreenTabShop::UpdateTimerAndRenew() {
  // The order of the two tests matters: the flag is raised only once the time has run out. Raised
  // earlier, it would stay up with no request to lower it, and block every renewal.
  if (UpdateTimer() > 0 || std::exchange(refreshingCards, true)) return;
  ResetWhenHostEnds([] { refreshingCards = false; });
  // Neither callback captures the tab, so a reply may arrive after the tab is gone.
  const auto onRenewed = [](const auto& /*reply*/) {
    refreshingCards = false;
    GamePlayer::GameData::GetConnectionStats().ResetShopRefreshErrors();
    GameSettings::Settings::Instance()->SetNewShopCardsAvailable();
  };
  const auto onError = [](AsyncActionErrorType type, const std::string& /*message*/) {
    // With the flag down and the time still at zero, the next tick, about a second later, tries
    // again.
    refreshingCards = false;
    if (type != AsyncActionErrorType::UserCancel)
      GamePlayer::GameData::GetConnectionStats().IncrementShopRefreshErrors();
  };
  GameServer::Server::Instance()->ShopRefreshCards(
      GameShop::ShopRefreshCardsActionParameter(GamePlayer::GameData::GetPlayer()), onRenewed, onError);
}

void MainScreenTabShop::ScrollIntoView(const ShopItemsContainerUI& group) {
  // A group without items is hidden and can't be scrolled to.
  if (!group.GetNode().Active()) return;
  const Vector2 target =
      GantryUIUtils::GetScrollTargetVertical(*scroll, *contentPanel, RectTransform::Of(group.GetNode()));
  // Both the view's own movement and an earlier tween are stopped, or they would compete with the
  // new one for the panel's position.
  scroll->StopMovement();
  scrollingItemIntoView.Stop();
  scrollingItemIntoView = Tween::LocalPosition(*contentPanel, {target.x, target.y, 0}, 1);
  scrollingItemIntoView.SetEase(EaseType::QuintOut).Start();
}

}  // namespace Game
