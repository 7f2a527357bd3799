/*
 * Shows power-ups that work on an area, with effects sized by the radius from the definition.
 * PowerUpViewAOE offers the blueprints and plays one over the area, while PowerUpViewLastingArea
 * also holds a running effect from use to time-out. GetUsedBlueprints names the effects that a
 * view may play, so it has to match what the view really plays.
 */
#include "battle/view/powerups/AreaPowerUpViews.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/view/fx/FxFactory.h"

namespace Game {

void PowerUpViewAOE::Describe(Class<PowerUpViewAOE>& c) {
  c.Name("Game.View.PowerUpViewAOE").Extends<PowerUpView>();
  c.Field<&PowerUpViewAOE::useFXBlueprint>("useFXBlueprint");
  c.Field<&PowerUpViewAOE::timedOutFXBlueprint>("timedOutFXBlueprint");
}

PowerUpView::Blueprints PowerUpViewAOE::GetUsedBlueprints(const IPowerUpDefinition&) const {
  return GetFxBlueprints({GetFxName(useFXBlueprint), GetFxName(timedOutFXBlueprint)});
}

float PowerUpViewAOE::GetRadius() const { return powerUp->GetDefinition().GetRadius().ToFloat(); }

void PowerUpViewAOE::PlayOverArea(const Ref<SceneNode>& blueprint) const {
  // An unset blueprint plays nothing, so a power-up may leave either effect out.
  if (blueprint)
    FxFactory::Instance()->PlayFxWithRadius(blueprint->GetName(), GetTransform().GetPosition(), GetRadius());
}

PowerUpView::Blueprints PowerUpViewLastingArea::GetUsedBlueprints(
    const IPowerUpDefinition& definition) const {
  Blueprints blueprints = GetFxBlueprints({fxName});
  for (const Ref<SceneNode>& blueprint : PowerUpViewAOE::GetUsedBlueprints(definition))
    blueprints.push_back(blueprint);
  return blueprints;
}

void PowerUpViewLastingArea::OnPowerUpUse(const PowerUpUseInfo& useInfo) {
  PowerUpViewAOE::OnPowerUpUse(useInfo);
  // The radius goes into one of two parameters: 3 becomes a radius of 3 under Sizing::ByRadius,
  // and otherwise a scale of 3. The other keeps its default.
  FxCastParameters parameters{.position = GetTransform().GetPosition()};
  (sizing == Sizing::ByRadius ? parameters.radius : parameters.scale) = GetRadius();
  fx = FxFactory::Instance()->PlayFx(fxName, parameters);
}

void PowerUpViewLastingArea::OnPowerUpTimedOut(const PowerUpUseInfo& useInfo) {
  // The lasting effect is kept in fx since its use, and goes before the base handles the time-out.
  Destroy(fx);
  PowerUpViewAOE::OnPowerUpTimedOut(useInfo);
}

void PowerUpViewASBooster::Describe(Class<PowerUpViewASBooster>& c) {
  c.Name("Game.View.PowerUpViewASBooster").Extends<PowerUpViewAOE>();
}

void PowerUpViewFreeze::Describe(Class<PowerUpViewFreeze>& c) {
  c.Name("Game.View.PowerUpViewFreeze").Extends<PowerUpViewAOE>();
}

void PowerUpViewSandstorm::Describe(Class<PowerUpViewSandstorm>& c) {
  c.Name("Game.View.PowerUpViewSandstorm").Extends<PowerUpViewAOE>();
}

}  // namespace Game
