/*
 * Enters the classes of all the menu areas into the one registry it is given. RegisterMenus is the
 * single entry: it first runs two local helpers, which add the classes of the main screen and the
 * home tab one by one, and then passes the registry on to the function of each remaining area.
 */
#include "menus/RegisterMenus.h"

#include "engine/registry/Class.h"
#include "menus/cards/RegisterCards.h"
#include "menus/deck/RegisterDeck.h"
#include "menus/home/MainScreenTabHome.h"
#include "menus/main/FlyingRewardsManager.h"
#include "menus/main/LoadingScreen.h"
#include "menus/main/MainScreen.h"
#include "menus/planets/RegisterPlanets.h"
#include "menus/profile/RegisterProfile.h"
#include "menus/rewards/RegisterRewards.h"
#include "menus/settings/RegisterSettings.h"
#include "menus/shop/RegisterShop.h"

namespace Game {

namespace {

void RegisterMainScreen(Registry& r) {
  r.Add<LoadingScreen>();
  r.Add<MainScreen>();
  r.Add<MainScreenTab>();
  r.Add<MainTabFocusGainedEventArgs>();
  r.Add<MainScreenDockButtonItem>();
  r.Add<TopBar>();
  r.Add<TopBarPlayerResource>();
  r.Add<TopBarPlayerResourceXP>();
  r.Add<FlyingReward>();
  r.Add<FlyingRewardIcon>();
  r.Add<FlyingRewardIconFactory>();
  r.Add<FlyingRewardsManager>();
}

void RegisterHomeTab(Registry& r) {
  r.Add<MainScreenTabHome>();
  r.Add<ChestUI>();
  r.Add<ChestsContainerUI>();
  r.Add<FreeChestUI>();
  r.Add<FreeChestsUI>();
  r.Add<QuestChestUI>();
  r.Add<QuestTooltip>();
  r.Add<TutorialProgressUI>();
}

}  // namespace

// Each area keeps its own list, so a new class belongs in the list of its area and this function
// changes only when a whole area is added.
void RegisterMenus(Registry& registry) {
  RegisterMainScreen(registry);
  RegisterHomeTab(registry);
  RegisterCards(registry);
  RegisterPlanets(registry);
  RegisterProfile(registry);
  RegisterSettings(registry);
  RegisterRewards(registry);
  RegisterShop(registry);
  RegisterDeck(registry);
}

}  // namespace Game
