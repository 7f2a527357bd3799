#pragma once

#include "engine/sound/AudioClip.h"
#include "model/catalogs/MapDefinition.h"
#include "ui/common/widgets/Animable.h"
#include "ui/framework/UIPopup.h"

namespace Game {

class PlanetTransitionPopupParameters : public UIPopupParameters {
public:
  std::shared_ptr<GameCatalog::MapDefinition> lowerMap, higherMap;
  bool forward = true;  // from the lower map to the higher one
};

/// The flight from one planet to another. It closes by itself.
class PlanetTransitionPopup final : public UIPopupWith<PlanetTransitionPopupParameters> {
public:
  static constexpr const char* POPUP_NAME = "PlanetTransitionPopup";

  static void Describe(Class<PlanetTransitionPopup>& c);

  /// Plays the flight up to the higher map, or back down to the lower one.
  static Ref<PlanetTransitionPopup> Show(std::shared_ptr<GameCatalog::MapDefinition> lowerMap,
                                         std::shared_ptr<GameCatalog::MapDefinition> higherMap, bool forward,
                                         OnPopupClosedDelegate popupClosedCallback);

private:
  void OnPopupInit(const PlanetTransitionPopupParameters& parameters) override;
  Routine CloseAfter(float seconds);
  void OnAnimationEvent(const std::string& name) const;

  Ref<Transform> lowerPlanetContainer, higherPlanetContainer;
  Ref<Animable> animable;
  Ref<AudioClip> flightSound, reachedSound, lostSound;  // at the events "flight", "reached" and "lost"
  float forwardDuration = 8, backwardDuration = 7.2F;   // seconds
};

}  // namespace Game
