/*
 * Keeps an entity's health and turns damage and healing into changes of it. Damage first passes
 * through the active effects, then LoseHealth applies it, tells the view and calls OnDamaged or
 * OnKilled. Whoever dealt the damage or healing is told last, if still live. An entity that is
 * killed drops its effects and destroys itself.
 */
#include "battle/rules/entities/WorldEntity.h"

#include "battle/rules/BattleContext.h"
#include "battle/rules/BattleManager.h"
#include "battle/rules/definitions/BattleConfigurations.h"
#include "battle/rules/effects/Effect.h"
#include "simulation/kernel/Simulation.h"

namespace GameBattle {

void WorldEntity::OnInit(const SimulationParameters* initParameters) {
  WorldObjectEffectTarget::OnInit(initParameters);
  const auto& parameters = ParametersAs<WorldEntityParameters>(initParameters);
  layer = parameters.layer;
  // The maximum must be in the attributes before GetMaxHealth is read, so that the entity starts
  // with full health.
  attributes.Add(AttributeModifiers{{AttributeType::Health, parameters.maxHealth}});
  health = GetMaxHealth();
}

// Covers entities that are destroyed without being killed, such as track objects that were hit.
void WorldEntity::OnDestroy() { RemoveAllEffects(); }

fint WorldEntity::GetMoveSpeed() const {
  return attributes.GetValue(AttributeType::MoveSpeed) *
         battleContext->GetBattleConfiguration().GetUnitsSpeedMultiplier();
}

bool WorldEntity::ImmuneToDamage() const { return battleManager->Finished(); }

void WorldEntity::ReceiveDamage(const DamageInfo& damageInfo, WorldEntity& damager) {
  ReceiveDamage(damageInfo, &damager, damager.GetPlayerTeam());
}

// For damage without an attacking entity: effects and the view get a null damager, and nobody is
// reported to.
void WorldEntity::ReceiveDamage(const DamageInfo& damageInfo, PlayerTeam damagerTeam) {
  ReceiveDamage(damageInfo, nullptr, damagerTeam);
}

void WorldEntity::ReceiveDamage(DamageInfo damageInfo, WorldEntity* damager, PlayerTeam damagerTeam) {
  if (damageInfo.damageType == DamageType::Heal) LogError("DamageType of DamageInfo can't be Heal");
  // A projectile may still arrive at an entity that has left the battle unharmed.
  if (IsLive(this) && Alive() && !ImmuneToDamage()) {
    // Each effect gets what the one before it returned, starting with the last added, so the order
    // matters. If the last one halves 20 and the next takes off 4, 6 is left; the other way round
    // it would be 8.
    ForEachFromLast(activeEffects, [&](Effect& effect) {
      damageInfo = effect.OnDamageReceived(damageInfo, damager, damagerTeam);
    });
    LoseHealth(damageInfo, damager, damagerTeam);
  }
  // Runs even when no health was lost, and passes on the amounts as the effects left them.
  if (IsLive(damager)) damager->OnTargetDamaged(*this, damageInfo);
}

void WorldEntity::LoseHealth(const DamageInfo& damageInfo, WorldEntity* damager, PlayerTeam damagerTeam) {
  const fint amount = IsMainShip() ? damageInfo.mainShipsAmount : damageInfo.amount;
  if (amount <= fint::zero) return;
  health = FMath::Clamp(health - amount, GetMinHealth(), GetMaxHealth());
  if (Alive()) {
    GetSimulation()->Notify(listener, [&](auto& view) { view.OnDamaged(damager, damagerTeam); });
    // The view's reaction may have destroyed this entity, and the hook must not run then.
    if (!Destroyed()) OnDamaged(damager, damageInfo);
  } else {
    // Set before the view is told, so that it reads exactly zero for a killed entity.
    health = fint::zero;
    GetSimulation()->Notify(listener, [&](auto& view) { view.OnKilled(damager, damagerTeam); });
    if (!Destroyed()) OnKilled(damager, damageInfo);
  }
}

// Uses the plain amount for main ships too. Healing stops at the maximum, so 95 of 100 healed by
// 10 gives 100, and it does not revive the dead. The healer is told even if nothing was restored.
void WorldEntity::GetHealed(const DamageInfo& healInfo, WorldEntity& healer) {
  if (healInfo.damageType != DamageType::Heal) LogError("DamageType of HealInfo must be Heal");
  if (Alive() && health < GetMaxHealth()) {
    health = FMath::Min(health + healInfo.amount, GetMaxHealth());
    OnHealed(healer);
  }
  if (IsLive(&healer)) healer.OnTargetHealed(*this, healInfo);
}

void WorldEntity::OnKilled(WorldEntity*, const DamageInfo&) {
  // Effects go first, while the entity is not yet destroyed.
  RemoveAllEffects();
  DestroySelfEntity();
}

void WorldEntity::OnEffectAdded(Effect& effect) {
  GetSimulation()->Notify(listener, [&](auto& view) { view.OnEffectActivated(effect); });
}

void WorldEntity::OnEffectRemoved(Effect& effect) {
  GetSimulation()->Notify(listener, [&](auto& view) { view.OnEffectDeactivated(effect); });
}

// Runs that disagree on an entity's health thereby feed different values into the hash.
void WorldEntity::OnUpdateSimulationHash(ISimulationHashStream& hashStream) {
  WorldObjectEffectTarget::OnUpdateSimulationHash(hashStream);
  hashStream.SetFieldValue("health", health);
}

}  // namespace GameBattle
