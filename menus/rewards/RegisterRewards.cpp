#include "menus/rewards/RegisterRewards.h"

#include "menus/rewards/ChestInfoPopup.h"
#include "menus/rewards/ChestRewardPopup.h"

namespace Game {

void RegisterRewards(Registry& registry) {
  registry.Add<ChestUI3D>();
  registry.Add<ChestUI3DFactory>();
  registry.Add<ChestInfoPopup>();
  registry.Add<ChestInfoPopupItem>();
  registry.Add<ChestRewardPopup>();
  registry.Add<ChestRewardPopupCardUI>();
  registry.Add<ChestRewardPopupCardProgressBarUI>();
  registry.Add<ChestRewardPopupResultItem>();
  registry.Add<ChestRewardResultItemsContainerUI>();
}

}  // namespace Game
