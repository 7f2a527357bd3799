/*
 * Gives an entity its attacks. StartAttack, AttackTarget and CancelAttack keep the times and tell
 * the view, while damage and healing go through DamageTarget, DamageEmptySpace and HealTarget,
 * which projectiles also call on their owner. These treat the direct target first and then the
 * others in the splash radius. Each entity treated reports back through OnTargetDamaged or
 * OnTargetHealed, which pass the news to the view. The effects that this entity cast are kept in a
 * list so that they can be ended together.
 */
#include "battle/rules/entities/WorldAttackingEntity.h"

#include <algorithm>

#include "battle/rules/ScratchList.h"
#include "battle/rules/effects/Effect.h"
#include "battle/rules/entities/Projectile.h"
#include "battle/rules/entities/WorldEntityManager.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void WorldAttackingEntity::OnInitDependencies() {
  WorldEntity::OnInitDependencies();
  worldEntityManager = GetManager<WorldEntityManager>();
}

void WorldAttackingEntity::StartAttack(WorldEntity* target) {
  timeLastAttackStarted = GetSimulationTime().GetTime();
  GetSimulation()->Notify(attackingListener, [&](auto& view) { view.OnAttackStart(target); });
}

// Deals no damage itself; it records the moment and tells the view.
void WorldAttackingEntity::AttackTarget(WorldEntity* targetEntity) {
  timeLastAttackPerformed = GetSimulationTime().GetTime();
  GetSimulation()->Notify(attackingListener, [&](auto& view) { view.OnAttackTarget(targetEntity); });
}

// Both recorded times stay as they are, so a cancelled attack still counts as the last one
// started.
void WorldAttackingEntity::CancelAttack() {
  GetSimulation()->Notify(attackingListener, [](auto& view) { view.OnAttackCanceled(); });
}

// ReceiveDamage calls this for splash hits too, and also when the target was immune and lost
// nothing.
void WorldAttackingEntity::OnTargetDamaged(WorldEntity& target, const DamageInfo&) {
  GetSimulation()->Notify(attackingListener, [&](auto& view) { view.OnDamageTarget(target); });
}

void WorldAttackingEntity::OnTargetHealed(WorldEntity& target, const DamageInfo&) {
  GetSimulation()->Notify(attackingListener, [&](auto& view) { view.OnHealTarget(target); });
}

void WorldAttackingEntity::DamageTarget(const DamageInfo& damageInfo, WorldEntity& targetEntity,
                                        FVector2 splashDamageOrigin, fint splashDamageRadius,
                                        const std::vector<UnitLayerType>* attackLayerTargets) {
  if (damageInfo.damageType == DamageType::Heal) LogError("DamageType of DamageInfo can't be Heal");
  targetEntity.ReceiveDamage(damageInfo, *this);
  // The direct target is left out of the splash, or it would be hit twice: with an amount of 10 it
  // loses 10, not 20.
  SplashDamage(damageInfo, splashDamageOrigin, splashDamageRadius, &targetEntity, attackLayerTargets);
}

void WorldAttackingEntity::DamageEmptySpace(const DamageInfo& damageInfo, FVector2 position,
                                            fint splashDamageRadius,
                                            const std::vector<UnitLayerType>* attackLayerTargets) {
  if (damageInfo.damageType == DamageType::Heal) LogError("DamageType of DamageInfo can't be Heal");
  SplashDamage(damageInfo, position, splashDamageRadius, nullptr, attackLayerTargets);
}

void WorldAttackingEntity::HealTarget(const DamageInfo& damageInfo, WorldEntity& targetEntity,
                                      FVector2 splashDamageOrigin, fint splashDamageRadius) {
  if (damageInfo.damageType != DamageType::Heal) LogError("DamageType of DamageInfo must be Heal");
  targetEntity.GetHealed(damageInfo, *this);
  // The splash leaves out only the target, so this entity can heal itself when it stands within
  // the radius.
  SplashHealing(damageInfo, splashDamageOrigin, splashDamageRadius, targetEntity);
}

// A null list of layers means all of them, but an empty list matches none, so the splash then hits
// nobody.
void WorldAttackingEntity::SplashDamage(const DamageInfo& damageInfo, FVector2 position, fint radius,
                                        const WorldEntity* leftOut,
                                        const std::vector<UnitLayerType>* attackLayerTargets) {
  const auto isHitLayer = [&](UnitLayerType layer) {
    return attackLayerTargets == nullptr || std::find(attackLayerTargets->begin(), attackLayerTargets->end(),
                                                      layer) != attackLayerTargets->end();
  };
  ForOthersAround(position, radius, leftOut, [&](WorldEntity& entity) {
    if (entity.GetPlayerTeam() != playerTeam && isHitLayer(entity.GetLayer()))
      entity.ReceiveDamage(damageInfo, *this);
  });
}

void WorldAttackingEntity::SplashHealing(const DamageInfo& healInfo, FVector2 position, fint radius,
                                         const WorldEntity& leftOut) {
  ForOthersAround(position, radius, &leftOut, [&](WorldEntity& entity) {
    if (entity.GetPlayerTeam() == playerTeam) entity.GetHealed(healInfo, *this);
  });
}

// A radius of zero or less means no splash and skips the query. The entities are collected before
// the first hit, so one that a hit creates is not reached. IsLive must be asked before Alive,
// because an entity that an earlier hit ended may no longer be fit to be called.
template <class Hit>
void WorldAttackingEntity::ForOthersAround(FVector2 position, fint radius, const WorldEntity* leftOut,
                                           Hit&& hit) {
  if (radius <= fint::zero) return;
  ScratchList<WorldEntity*> entities(tmpEntities);
  worldEntityManager->GetEntitiesInRadius(position, radius, *entities);
  for (WorldEntity* entity : entities) {
    // Earlier hits may have ended this one.
    if (entity != leftOut && IsLive(entity) && entity->Alive()) hit(*entity);
  }
}

Projectile* WorldAttackingEntity::SpawnProjectile(ProjectileParameters parameters) {
  // Replaces any owner the caller has set, so that the hit on arrival is credited to this entity
  // and uses its team for the splash.
  parameters.owner = this;
  Projectile* projectile =
      ProjectileFactory::SpawnProjectile(*GetSimulation(), GetPosition(), std::move(parameters));
  GetSimulation()->Notify(attackingListener, [&](auto& view) { view.OnSpawnProjectile(*projectile); });
  return projectile;
}

void WorldAttackingEntity::OnEffectCastedOnTarget(EffectTarget&, Effect& effect) {
  castedEffects.push_back(&effect);
}

// An effect that is not in the list is ignored.
void WorldAttackingEntity::OnEffectRemovedFromTarget(EffectTarget&, Effect& effect) {
  const auto place = std::find(castedEffects.begin(), castedEffects.end(), &effect);
  if (place != castedEffects.end()) castedEffects.erase(place);
}

// Going from the last to the first lets an effect leave the list while it is being deactivated:
// when the third of three is erased, the first two keep their places. In the other direction the
// rest would move up and one could be skipped.
void WorldAttackingEntity::RemoveAllCastedEffects() {
  ForEachFromLast(castedEffects, [](Effect& effect) { effect.Deactivate(); });
}

}  // namespace GameBattle
