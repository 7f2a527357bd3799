/*
 * Hands the registry the two popups and the components that they are built from, so five classes
 * in all.
 */
#include "menus/profile/RegisterProfile.h"

#include "menus/profile/PlayerLevelUpPopup.h"
#include "menus/profile/PlayerProfilePopup.h"

namespace Game {

void RegisterProfile(Registry& r) {
  r.Add<PlayerLevelUpPopup>();
  r.Add<PlayerLevelUpPopupStatsItem>();
  r.Add<PlayerProfilePopup>();
  r.Add<PlayerProfilePopupUnitStats>();
  r.Add<PlayerProfilePopupCardUI>();
}

}  // namespace Game
