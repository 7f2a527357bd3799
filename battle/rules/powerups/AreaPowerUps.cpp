/*
 * Turns the use of a power-up into a timed effect at a point of the world. OnUse fixes the order:
 * it creates a marker at the target position, lets the subclass build its effect around that
 * marker, and activates it. The subclasses differ only in the effect they build; duration and
 * radius come from the definitions.
 */
#include "battle/rules/powerups/AreaPowerUps.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/entities/WorldObjectEffectTarget.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void PowerUpWorldPositionEffect::OnUse(const PowerUpUseInfo& useInfo) {
  WorldObjectEffectTarget* marker = WorldObjectEffectTarget::BuildWorldPositionTarget(
      *useInfo.simulation, useInfo.GetTargetTeam(*this), useInfo.targetPosition);
  // Keep takes the effect before it is activated; the temporary shared_ptr from the builder ends
  // with this statement.
  useInfo.simulation->Keep(BuildWorldPositionEffect(*marker, useInfo))->Activate();
}

std::shared_ptr<WorldPositionEffect> PowerUpWorldPositionEffect::BuildAttributeEffect(
    WorldObjectEffectTarget& effectTarget, const PowerUpUseInfo& useInfo, AttributeModifiers modifiers) {
  // The caster is dereferenced, so a use needs one.
  return std::make_shared<WorldPositionEffectApplyAttributeToUnitsInRadius>(
      *useInfo.caster, GetLevelDefinition().GetDuration(), GetDefinition().OnlyOnce(), effectTarget, this,
      std::move(modifiers), GetDefinition().GetRadius(), *useInfo.simulation);
}

std::shared_ptr<WorldPositionEffect> PowerUpDamage::BuildWorldPositionEffect(
    WorldObjectEffectTarget& effectTarget, const PowerUpUseInfo& useInfo) {
  const IPowerUpLevelDefinition& level = GetLevelDefinition();
  // Main ships have a damage figure of their own, apart from the one for other targets.
  const DamageInfo damageInfo{DamageType::Default, level.GetDamage(), level.GetMainShipsDamage()};
  return std::make_shared<WorldPositionEffectDamageOpponentsInRadius>(
      *useInfo.caster, level.GetDuration(), GetDefinition().OnlyOnce(), effectTarget, this, damageInfo,
      GetDefinition().GetAttackDelay(), GetDefinition().GetRadius(), *useInfo.simulation);
}

std::shared_ptr<WorldPositionEffect> PowerUpFreeze::BuildWorldPositionEffect(
    WorldObjectEffectTarget& effectTarget, const PowerUpUseInfo& useInfo) {
  return BuildAttributeEffect(
      effectTarget, useInfo,
      {{AttributeType::MovementFrozen, fint::one}, {AttributeType::AttackFrozen, fint::one}});
}

std::shared_ptr<WorldPositionEffect> PowerUpSpeedModifier::BuildWorldPositionEffect(
    WorldObjectEffectTarget& effectTarget, const PowerUpUseInfo& useInfo) {
  const fint boost = GetDefinition().GetBoost();
  // The signs are opposite because a shorter delay means faster attacks: a boost of 20 gives -20
  // percent on the delay and 20 percent on the speed.
  return BuildAttributeEffect(effectTarget, useInfo,
                              {{AttributeType::AttackDelay, -boost, AttributeModifierType::Percent},
                               {AttributeType::MoveSpeed, boost, AttributeModifierType::Percent}});
}

}  // namespace GameBattle
