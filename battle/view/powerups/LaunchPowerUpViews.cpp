/*
 * Registers two power-up views that take their sounds and placement from PowerUpView, and for one
 * of them reports the template of the power-up's track object for preloading.
 */
#include "battle/view/powerups/LaunchPowerUpViews.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/view/objects/TrackObjectView.h"

namespace Game {

void PowerUpViewBoomerang::Describe(Class<PowerUpViewBoomerang>& c) {
  c.Name("Game.View.PowerUpViewBoomerang").Extends<PowerUpView>();
}

void PowerUpViewSpawnMovableTrackObject::Describe(Class<PowerUpViewSpawnMovableTrackObject>& c) {
  c.Name("Game.View.PowerUpViewSpawnMovableTrackObject").Extends<PowerUpView>();
}

PowerUpView::Blueprints PowerUpViewSpawnMovableTrackObject::GetUsedBlueprints(
    const IPowerUpDefinition& definition) const {
  // An id without a template gives an empty list, so no null entry reaches the preloading.
  const auto blueprint = TrackObjectViewFactory::Instance()->GetBlueprint(definition.GetTrackObjectId());
  return blueprint ? Blueprints{blueprint} : Blueprints{};
}

}  // namespace Game
