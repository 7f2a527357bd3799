/*
 * Makes the shop tab, its containers and widgets, and the gold popup known to the registry;
 * ShopItemUI is added beside its three subclasses.
 */
#include "menus/shop/RegisterShop.h"

#include "menus/shop/MainScreenTabShop.h"
#include "menus/shop/ShopGoldInfoPopup.h"
#include "menus/shop/ShopGoods.h"

namespace Game {

void RegisterShop(Registry& r) {
  r.Add<MainScreenTabShop>();
  r.Add<ShopCardUI>();
  r.Add<ShopCardsContainerUI>();
  r.Add<ShopItemUI>();
  r.Add<ShopItemsContainerUI>();
  r.Add<ShopChestUI>();
  r.Add<ShopGoldUI>();
  r.Add<ShopGemsUI>();
  r.Add<ShopGoldInfoPopup>();
}

}  // namespace Game
