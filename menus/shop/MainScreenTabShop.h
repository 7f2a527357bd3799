#pragma once

// The shop: the day's card offers, then chests, gems and gold from the catalog. A group is rebuilt only when
// its content has changed, so a purchase keeps the widgets and the scroll position.

#include "engine/animation/Tween.h"
#include "engine/ui/widgets/ScrollView.h"
#include "menus/main/MainScreenTab.h"
#include "menus/shop/ShopCardUI.h"
#include "menus/shop/ShopItemUI.h"

namespace Game {

class MainScreenTabShop final : public MainScreenTab {
public:
  static void Describe(Class<MainScreenTabShop>& c);

  void ScrollToGoldContainer() { ScrollIntoView(*goldItemsContainer); }
  void ScrollToGemsContainer() { ScrollIntoView(*gemItemsContainer); }

  void OnUpdate() override;

protected:
  void OnAwake() override;
  void OnTabRefresh() override;
  void OnTabFocusGained() override;
  void OnClose() override;

private:
  bool ShowsPresentOffers() const;
  void UpdateCards();
  void UpdateItems(std::string_view itemType, ShopItemsContainerUI& group);
  /// Shows the time that the offers have left and returns it, in seconds.
  int UpdateTimer();
  void UpdateTimerAndRenew();
  void ScrollIntoView(const ShopItemsContainerUI& group);

  Ref<ScrollView> scroll;
  Ref<RectTransform> contentPanel;
  Ref<DragEventsListener> scrollDragListener;
  Ref<Text> newCardsTimerText;
  Ref<ShopCardsContainerUI> cardItemsContainer;
  Ref<ShopItemsContainerUI> chestItemsContainer, gemItemsContainer, goldItemsContainer;

  double nextUpdateTime = 0;  // of the timer, in unscaled time
  Tween scrollingItemIntoView;
  std::vector<std::shared_ptr<GameShop::ShopCardData>> oldCards;  // what the card group was built from
};

}  // namespace Game
