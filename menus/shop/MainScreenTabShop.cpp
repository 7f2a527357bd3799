#include "menus/shop/MainScreenTabShop.h"

#include <algorithm>

#include "foundation/localization/LocalizationUtils.h"
#include "menus/main/MenuUtils.h"
#include "model/catalogs/Catalogs.h"
#include "model/game/GameData.h"
#include "model/player/PlayerData.h"
#include "server/account/Settings.h"
#include "ui/framework/widgets/GantryUIUtils.h"

namespace Game {

namespace {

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
  scrollDragListener->onBeginDrag.Add(this, [this](PointerEvent&) { scrollingItemIntoView.Stop(); });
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
  GameSettings::Settings::Instance()->ResetNewShopCardsAvailable();
}

void MainScreenTabShop::OnUpdate() {
  if (GetTime().GetUnscaledTime() > nextUpdateTime) UpdateTimerAndRenew();
}

void MainScreenTabShop::OnClose() {
  MainScreenTab::OnClose();
  scrollingItemIntoView.Stop();
}

void MainScreenTabShop::UpdateCards() {
  // Offers are compared as objects: a purchase changes the one that its widget holds, and a renewal replaces
  // them all, even by equal ones.
  auto offers = GetDailyOffers().GetCards();
  if (std::ranges::is_permutation(offers, oldCards)) {
    for (const auto& widget : cardItemsContainer->GetUIItems()) widget->Refresh();
    return;
  }
  oldCards = offers;
  std::erase_if(offers, [](const auto& offer) {
    const auto card = GameCatalog::Catalogs::Instance().GetCards().FindById(offer->GetCardType());
    if (card && card->HasLevels()) return false;
    GetLog().Error("The shop offers the unknown card " + offer->GetCardType());
    return true;
  });
  cardItemsContainer->ShowWithItems(offers);
}

void MainScreenTabShop::UpdateItems(std::string_view itemType, ShopItemsContainerUI& group) {
  std::vector<ShopItemUIData> items, shown;
  for (const auto& entry : GameCatalog::Catalogs::Instance().GetShopItems().GetEntries())
    if (entry->GetItemType() == itemType) items.emplace_back(entry);
  for (const auto& widget : group.GetUIItems()) shown.push_back(widget->GetItem());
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
  if (UpdateTimer() > 0 || std::exchange(refreshingCards, true)) return;
  // Offers that arrive expired are asked for again by the timer's next tick, not from here.
  const Ref<MainScreenTabShop> self = this;
  const auto onRenewed = [self](const auto& /*reply*/) {
    GamePlayer::GameData::GetConnectionStats().ResetShopRefreshErrors();
    GameSettings::Settings::Instance()->SetNewShopCardsAvailable();
    if (!self) return;
    self->refreshingCards = false;
    self->UpdateCards();
    self->UpdateTimer();
  };
  const auto onError = [self](AsyncActionErrorType type, const std::string& /*message*/) {
    if (type != AsyncActionErrorType::UserCancel)
      GamePlayer::GameData::GetConnectionStats().IncrementShopRefreshErrors();
    if (self) self->refreshingCards = false;
  };
  GameServer::Server::Instance()->ShopRefreshCards(
      GameShop::ShopRefreshCardsActionParameter(GamePlayer::GameData::GetPlayer()), onRenewed, onError);
}

void MainScreenTabShop::ScrollIntoView(const ShopItemsContainerUI& group) {
  if (!group.GetNode().Active()) return;
  const Vector2 target =
      GantryUIUtils::GetScrollTargetVertical(*scroll, *contentPanel, RectTransform::Of(group.GetNode()));
  scroll->StopMovement();
  scrollingItemIntoView.Stop();
  scrollingItemIntoView = Tween::LocalPosition(*contentPanel, {target.x, target.y, 0}, 1);
  scrollingItemIntoView.SetEase(EaseType::QuintOut).Start();
}

}  // namespace Game
