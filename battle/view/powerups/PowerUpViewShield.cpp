/*
 * Plays a bubble on each shielded ship that has a view, and lists it together with the effect
 * behind it. The list is filled at the use. Each update takes out the entries whose effect is no
 * longer active, and the removal of the power-up ends the rest. Both go through Burst, so a bubble
 * ends in the same way in either case.
 */
#include "battle/view/powerups/PowerUpViewShield.h"

#include "battle/rules/effects/WorldEntityEffect.h"
#include "battle/rules/entities/WorldEntity.h"
#include "battle/rules/powerups/PowerUpShield.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/objects/WorldEntityView.h"
#include "simulation/world/WorldTransform.h"

namespace Game {

void PowerUpViewShield::Describe(Class<PowerUpViewShield>& c) {
  c.Name("Game.View.PowerUpViewShield").Extends<PowerUpView>();
  c.Field<&PowerUpViewShield::burstFXBlueprint>("burstFXBlueprint");
}

PowerUpView::Blueprints PowerUpViewShield::GetUsedBlueprints(const IPowerUpDefinition&) const {
  return GetFxBlueprints({"Shield", GetFxName(burstFXBlueprint)});
}

void PowerUpViewShield::OnPowerUpUse(const PowerUpUseInfo&) {
  for (const WorldEntityEffectShield* effect : dynamic_cast<PowerUpShield&>(*powerUp).GetShieldEffects()) {
    const WorldEntity* ship = effect->GetTargetEntity();
    const auto view =
        BattleSimulationView::Instance()->GetWorldEntityView<WorldEntityView>(ship).ValueOrDefault();
    if (!view) continue;
    // The radius of the ship's shape serves as the scale: a radius of 1.5 plays the bubble at 1.5.
    // It is stored in the entry so that Burst need not ask the ship.
    const float radius = ship->GetComponent<WorldTransform>()->GetShape().GetCircleRadius().ToFloat();
    const auto fx = FxFactory::Instance()->PlayFxWithScale("Shield", view->projectilesTarget, radius);
    shieldFxs.push_back({effect, fx, radius});
  }
}

void PowerUpViewShield::OnPowerUpUpdate(const PowerUpUseInfo&) {
  std::erase_if(shieldFxs, [this](const ShieldFx& shield) {
    if (shield.effect->Active()) return false;
    Burst(shield);
    return true;
  });
}

void PowerUpViewShield::OnPowerUpRemove() {
  for (const ShieldFx& shield : shieldFxs) Burst(shield);
  shieldFxs.clear();
}

void PowerUpViewShield::Burst(const ShieldFx& shield) const {
  // The burst takes its position from the bubble, so one that is missing or already marked for
  // destruction ends without it.
  if (burstFXBlueprint && shield.fx && !shield.fx->MarkedForDestruction()) {
    FxFactory::Instance()->PlayFxWithScale(burstFXBlueprint->GetName(),
                                           shield.fx->GetTransform().GetPosition(), shield.shipRadius);
  }
  Destroy(shield.fx);
}

}  // namespace Game
