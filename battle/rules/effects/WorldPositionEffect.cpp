/*
 * Works on units within a radius of a marker, which is both the effect's target and the centre of
 * the search. The attribute effect remembers which units carry its modifiers, so that it can take
 * them back when they leave or when it ends. The damage effect keeps no such list and hits whoever
 * is inside at each strike. Both act at activation, and again during updates unless they are set
 * to act only once.
 */
#include "battle/rules/effects/WorldPositionEffect.h"

#include <algorithm>

#include "battle/rules/entities/WorldEntityManager.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

// --- WorldPositionEffect ---

WorldPositionEffect::WorldPositionEffect(EffectCaster& caster, fint duration, WorldObjectEffectTarget& marker,
                                         EffectOrigin* origin, Simulation& simulation)
    : Effect(caster, duration, marker, origin),
      positionTarget(&marker),
      worldEntityManager(*simulation.GetManager<WorldEntityManager>()) {}

void WorldPositionEffect::OnDeactivated() {
  // The hook runs before the marker is forgotten, so a derived effect can still search around it.
  OnWorldPositionEffectDeactivated();
  positionTarget = nullptr;
}

void WorldPositionEffect::GetUnitsInRadius(fint radius, std::vector<Unit*>& toReturn) const {
  worldEntityManager.GetEntitiesInRadius(positionTarget->GetPosition(), radius, toReturn);
}

// --- Attributes ---

WorldPositionEffectApplyAttributeToUnitsInRadius::WorldPositionEffectApplyAttributeToUnitsInRadius(
    EffectCaster& caster, fint duration, bool applyOnlyOnce, WorldObjectEffectTarget& marker,
    EffectOrigin* origin, AttributeModifiers attributeModifiers, fint effectRadius, Simulation& simulation)
    : WorldPositionEffect(caster, duration, marker, origin, simulation),
      attributesToApply(std::move(attributeModifiers)),
      radius(effectRadius),
      onlyOnce(applyOnlyOnce) {}

void WorldPositionEffectApplyAttributeToUnitsInRadius::OnWorldPositionEffectUpdate(fint) {
  // With onlyOnce the list stays as it was at activation: units that leave keep the modifiers and
  // newcomers get none.
  if (!onlyOnce) ApplyAttributes();
}

void WorldPositionEffectApplyAttributeToUnitsInRadius::OnWorldPositionEffectDeactivated() {
  for (Unit* unit : affectedUnits) unit->RemoveAttributes(attributesToApply);
  affectedUnits.clear();
}

void WorldPositionEffectApplyAttributeToUnitsInRadius::ApplyAttributes() {
  const auto contains = [](const std::vector<Unit*>& units, Unit* unit) {
    return std::find(units.begin(), units.end(), unit) != units.end();
  };
  GetUnitsInRadius(radius, tmpUnits);
  // Units that have left lose the modifiers first. Listed pointers are used here and at
  // deactivation, so a unit must stay valid for as long as it is listed.
  std::erase_if(affectedUnits, [&](Unit* unit) {
    if (contains(tmpUnits, unit)) return false;
    unit->RemoveAttributes(attributesToApply);
    return true;
  });
  for (Unit* unit : tmpUnits) {
    // The team is the marker's, not the caster's. Skipping listed units keeps each one in the list
    // once, so one removal is enough.
    if (unit->GetPlayerTeam() != GetTargetTeam() || contains(affectedUnits, unit)) continue;
    affectedUnits.push_back(unit);
    unit->AddAttributes(attributesToApply);
  }
}

// --- Damage ---

WorldPositionEffectDamageOpponentsInRadius::WorldPositionEffectDamageOpponentsInRadius(
    EffectCaster& caster, fint duration, bool damageOnlyOnce, WorldObjectEffectTarget& marker,
    EffectOrigin* origin, const DamageInfo& damage, fint delay, fint effectRadius, Simulation& simulation)
    : WorldPositionEffect(caster, duration, marker, origin, simulation),
      damageInfo(damage),
      attackDelay(delay),
      cooldown(delay),
      radius(effectRadius),
      onlyOnce(damageOnlyOnce) {}

void WorldPositionEffectDamageOpponentsInRadius::OnWorldPositionEffectUpdate(fint deltaTime) {
  if (onlyOnce) return;
  cooldown -= deltaTime;
  if (cooldown > fint::zero) return;
  // Keeps the overshoot so that the rhythm does not drift: with a delay of 1 and steps of 0.4, the
  // third update reaches -0.2 and the next wait is 0.8. An update strikes at most once, however
  // long the step.
  cooldown = attackDelay + cooldown;
  DamageOpponents();
}

void WorldPositionEffectDamageOpponentsInRadius::DamageOpponents() {
  // Once the effect has ended, GetCasterTeam returns None, and asking again inside the loop would
  // make the caster's own units count as opponents.
  const PlayerTeam casterTeam = GetCasterTeam();  // a hit may kill the caster, which ends this effect
  GetUnitsInRadius(radius, tmpUnits);
  for (Unit* unit : tmpUnits) {
    if (unit->GetPlayerTeam() != casterTeam) unit->ReceiveDamage(damageInfo, casterTeam);
  }
}

}  // namespace GameBattle
