/*
 * Adds the component classes of the chest popups and chest models to the registry, including the
 * cards, bar and rows that the reward popup uses.
 */
#include "menus/rewards/RegisterRewards.h"

#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"

namespace Game {

void RegisterRewards(Registry& r) {
  r.Add<ChestUI3D>();
  r.Add<ChestUI3DFactory>();
  r.Add<ChestInfoPopup>();
  r.Add<ChestInfoPopupItem>();
  r.Add<ChestRewardPopup>();
  r.Add<ChestRewardPopupCardUI>();
  r.Add<ChestRewardPopupCardProgressBarUI>();
  r.Add<ChestRewardPopupResultItem>();
  r.Add<ChestRewardResultItemsContainerUI>();
}

}  // namespace Game
