/*
 * Adds the three planet popups to the registry, together with the items, rows and tooltip they are
 * built from, so a new such class needs a line here.
 */
#include "menus/planets/RegisterPlanets.h"

#include "menus/planets/PlanetChestsPopup.h"
#include "menus/planets/PlanetInfoPopup.h"
#include "menus/planets/PlanetTransitionPopup.h"

namespace Game {

void RegisterPlanets(Registry& r) {
  r.Add<PlanetInfoPopup>();
  r.Add<PlanetInfoCardItem>();
  r.Add<PlanetInfoCardsItemsContainerUI>();
  r.Add<PlanetChestsPopup>();
  r.Add<PlanetChestsPopupItem>();
  r.Add<PlanetChestsPopupItemsContainerUI>();
  r.Add<PlanetChestsPopupTooltip>();
  r.Add<PlanetTransitionPopup>();
}

}  // namespace Game
