/*
 * Plays the flight between two planets and closes itself when its time is up. Show passes both
 * maps and a direction; OnPopupInit puts a planet into each container, triggers the animation for
 * that direction and starts a timer. The animation's named events choose the sounds, while the
 * timer closes the popup.
 */
#include "menus/planets/PlanetTransitionPopup.h"

#include "foundation/localization/LocalizationHelper.h"
#include "foundation/sound/SoundManager.h"
#include "menus/planets/PlanetUtils.h"
#include "ui/common/CountFromOne.h"
#include "ui/framework/UIManager.h"

namespace Game {

void PlanetTransitionPopup::Describe(Class<PlanetTransitionPopup>& c) {
  using Self = PlanetTransitionPopup;
  c.Name("Game.UI.PlanetTransitionPopup").Extends<UIPopup>().Field<&Self::animable>("animable");
  c.Field<&Self::lowerPlanetContainer>("lowerPlanetContainer");
  c.Field<&Self::higherPlanetContainer>("higherPlanetContainer");
  c.Field<&Self::forwardDuration>("forwardDuration").Field<&Self::backwardDuration>("backwardDuration");
  c.Field<&Self::flightSound>("flightSound")
      .Field<&Self::reachedSound>("reachedSound")
      .Field<&Self::lostSound>("lostSound");
}

Ref<PlanetTransitionPopup> PlanetTransitionPopup::Show(std::shared_ptr<GameCatalog::MapDefinition> lowerMap,
                                                       std::shared_ptr<GameCatalog::MapDefinition> higherMap,
                                                       bool forward,
                                                       OnPopupClosedDelegate popupClosedCallback) {
  PlanetTransitionPopupParameters parameters;
  parameters.lowerMap = std::move(lowerMap);
  parameters.higherMap = std::move(higherMap);
  parameters.forward = forward;
  return UIManager::Instance()->ShowPopup<PlanetTransitionPopup>(POPUP_NAME, parameters,
                                                                 std::move(popupClosedCallback));
}

void PlanetTransitionPopup::OnPopupInit(const PlanetTransitionPopupParameters& parameters) {
  // Both maps are dereferenced whichever way the flight goes, so neither may be null.
  CreatePlanet(*parameters.lowerMap, *lowerPlanetContainer);
  CreatePlanet(*parameters.higherMap, *higherPlanetContainer);
  // Set before the trigger, so that no event of the flight can come while there is no handler.
  animable->onAnimationEvent = Bound(this, [this](const std::string& name) { OnAnimationEvent(name); });
  animable->SetAnimatorTrigger(parameters.forward ? "forward" : "backward");
  const auto& destination = parameters.forward ? parameters.higherMap : parameters.lowerMap;
  LocalizationHelper::RefreshLabels(GetNode(),
                                    {{"stadiumNumber", CountFromOne(destination->GetMapNumber())}});
  // The durations, by default 8 seconds forward and 7.2 back, are set apart from the animation and
  // have to match its length: a shorter one cuts the flight off.
  StartRoutine(CloseAfter(parameters.forward ? forwardDuration : backwardDuration));
}

Routine PlanetTransitionPopup::CloseAfter(float seconds) {
  co_yield Seconds{seconds};
  ClosePopup(UIPopupResult::Close);
}

void PlanetTransitionPopup::OnAnimationEvent(const std::string& name) const {
  // Names other than "flight" and "reached" end in lostSound, "lost" among them.
  SoundManager::Instance()->PlayUISound(name == "flight"    ? flightSound
                                        : name == "reached" ? reachedSound
                                                            : lostSound);
}

}  // namespace Game
