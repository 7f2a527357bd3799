#pragma once

#include <vector>

#include "battle/rules/entities/WorldEntity.h"

namespace GameBattle {

struct ProjectileParameters;

class WorldAttackingEntityListener {
public:
  virtual ~WorldAttackingEntityListener() = default;
  virtual void OnAttackStart(WorldEntity* target) = 0;
  /// The entity attacks. Here and at the attack's start, a null target means an attack on empty space.
  virtual void OnAttackTarget(WorldEntity* target) = 0;
  virtual void OnAttackCanceled() = 0;
  virtual void OnSpawnProjectile(Projectile& projectile) = 0;
  virtual void OnDamageTarget(WorldEntity& target) = 0;
  virtual void OnHealTarget(WorldEntity& target) = 0;
};

/// An entity that attacks: hits and heals, also around its target, fires projectiles, and knows the effects
/// that it cast on others.
class WorldAttackingEntity : public WorldEntity, public PowerUpCaster {
public:
  static constexpr std::string_view NAME = "GameBattle.Simulation.WorldAttackingEntity";

  WorldAttackingEntityListener* attackingListener = nullptr;  // the view; not owned

  PlayerTeam GetPlayerTeam() const final { return playerTeam; }

  void StartAttack(WorldEntity* target);
  /// Lands the attack; a null target means empty space.
  virtual void AttackTarget(WorldEntity* targetEntity);
  void CancelAttack();

  /// Damages the target, whatever its layer, and splashes around it. The splash spares the own team and hits
  /// only the given layers, or all when they are null.
  void DamageTarget(const DamageInfo& damageInfo, WorldEntity& targetEntity, FVector2 splashDamageOrigin,
                    fint splashDamageRadius, const std::vector<UnitLayerType>* attackLayerTargets);
  void DamageEmptySpace(const DamageInfo& damageInfo, FVector2 position, fint splashDamageRadius,
                        const std::vector<UnitLayerType>* attackLayerTargets);
  void HealTarget(const DamageInfo& damageInfo, WorldEntity& targetEntity, FVector2 splashDamageOrigin,
                  fint splashDamageRadius);

  void OnEffectCastedOnTarget(EffectTarget& target, Effect& effect) override;
  void OnEffectRemovedFromTarget(EffectTarget& target, Effect& effect) override;
  void RemoveAllCastedEffects();

protected:
  explicit WorldAttackingEntity(WorldEntityKind entityKind) : WorldEntity(entityKind) {}

  void OnInitDependencies() override;
  void OnTargetDamaged(WorldEntity& target, const DamageInfo& damageInfo) override;
  void OnTargetHealed(WorldEntity& target, const DamageInfo& healInfo) override;

  /// Fires from this entity's position and tells the view. The owner is filled in.
  Projectile* SpawnProjectile(ProjectileParameters parameters);

  // When the last attack began, in simulated seconds; initially long ago, so that a new unit may attack at
  // once.
  fint timeLastAttackStarted = fint::CreateFromInt(-999);
  fint timeLastAttackPerformed = fint::CreateFromInt(-999);
  WorldEntityManager* worldEntityManager = nullptr;

private:
  void SplashDamage(const DamageInfo& damageInfo, FVector2 position, fint radius, const WorldEntity* leftOut,
                    const std::vector<UnitLayerType>* attackLayerTargets);
  void SplashHealing(const DamageInfo& healInfo, FVector2 position, fint radius, const WorldEntity& leftOut);
  /// Calls `hit` for the other living entities in the radius, in the order of the world's radius query.
  template <class Hit>
  void ForOthersAround(FVector2 position, fint radius, const WorldEntity* leftOut, Hit&& hit);

  std::vector<Effect*> castedEffects;
  std::vector<WorldEntity*> tmpEntities;  // scratch
};

}  // namespace GameBattle
