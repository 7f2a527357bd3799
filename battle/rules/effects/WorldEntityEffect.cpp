/*
 * Ties attribute modifiers to the active span of an effect on one entity: they are added before
 * the derived activation hook and removed before the deactivation hook. The shield works through
 * the damage filter instead and ends itself once its health is spent. The radius effect strikes
 * from OnUpdate, timed by its own unit's attack delay.
 */
#include "battle/rules/effects/WorldEntityEffect.h"

#include <algorithm>

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// --- WorldEntityEffect ---

bool WorldEntityEffect::IsNegative() const {
  // One harmful modifier is enough, even if the caster is on the target's team.
  const auto& modifiers = targetEntityAttributeModifiers.GetModifiers();
  return std::any_of(modifiers.begin(), modifiers.end(),
                     [](const auto& modifier) { return modifier->IsNegative(); }) ||
         Effect::IsNegative();
}

void WorldEntityEffect::OnActivated() {
  targetEntity->AddAttributes(targetEntityAttributeModifiers);
  OnWorldEntityEffectActivated();
}

void WorldEntityEffect::OnDeactivated() {
  targetEntity->RemoveAttributes(targetEntityAttributeModifiers);
  OnWorldEntityEffectDeactivated();
  targetEntity = nullptr;
}

// --- The shield ---

DamageInfo WorldEntityEffectShield::OnDamageReceived(const DamageInfo& damageInfo, WorldEntity*, PlayerTeam) {
  if (shieldHealth <= fint::zero) return damageInfo;
  DamageInfo rest = damageInfo;
  // Only the amount that applies to this kind of target is absorbed; the other one passes through
  // unchanged.
  fint& amount = GetTargetEntity()->IsMainShip() ? rest.mainShipsAmount : rest.amount;
  // With health 30, a hit of 50 leaves -20: the amount becomes 0, the shield ends, and the excess
  // 20 is not passed on.
  shieldHealth -= amount;
  amount = fint::zero;
  if (shieldHealth <= fint::zero) Deactivate();
  return rest;
}

// --- Effects of units ---

UnitEffect::UnitEffect(EffectCaster& caster, fint duration, Unit& unit, EffectOrigin* origin)
    : WorldEntityEffect(caster, duration, unit, origin), targetUnit(unit) {}

void UnitEffectDamageOpponentsInRadius::OnWorldEntityEffectUpdated(fint deltaTime) {
  if (targetUnit.IsAttackFrozen()) {
    // Restarts the full wait on each frozen step, so the unit does not strike the moment it thaws.
    cooldown = targetUnit.GetAttackDelay();
    return;
  }
  cooldown -= deltaTime;
  if (cooldown > fint::zero) return;
  // The cooldown is zero or below here, so the overshoot shortens the next wait: a delay of 1 and
  // a cooldown of -0.3 give 0.7.
  cooldown = targetUnit.GetAttackDelay() + cooldown;

  const IUnitLevelDefinition& level = targetUnit.GetLevelDefinition();
  const DamageInfo damageInfo{DamageType::Default, level.GetAttackDamage(), level.GetMainShipsAttackDamage()};
  targetUnit.GetManager<WorldEntityManager>()->GetEntitiesInRadius(targetUnit.GetPosition(), radius,
                                                                   tmpUnits);
  for (Unit* unit : tmpUnits) {
    if (unit->GetPlayerTeam() != targetUnit.GetPlayerTeam() && unit->GetLayer() == targetLayer)
      unit->ReceiveDamage(damageInfo, targetUnit);
  }
}

}  // namespace GameBattle
