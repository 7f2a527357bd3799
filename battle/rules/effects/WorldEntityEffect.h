#pragma once

// Effects on one entity.

#include <map>
#include <string>
#include <vector>

#include "battle/rules/effects/Effect.h"
#include "battle/rules/entities/WorldEntity.h"

namespace GameBattle {

/// Gives its entity attribute modifiers as long as it is active.
class WorldEntityEffect : public Effect {
public:
  WorldEntityEffect(EffectCaster& caster, fint duration, WorldEntity& entity, EffectOrigin* origin)
      : Effect(caster, duration, entity, origin), targetEntity(&entity) {}

  /// The affected entity; null once the effect has ended.
  WorldEntity* GetTargetEntity() const { return targetEntity; }
  bool IsNegative() const override;

protected:
  void OnActivated() override;
  void OnDeactivated() override;
  void OnUpdate(fint deltaTime) override { OnWorldEntityEffectUpdated(deltaTime); }

  virtual void OnWorldEntityEffectActivated() {}
  virtual void OnWorldEntityEffectUpdated(fint /*deltaTime*/) {}
  virtual void OnWorldEntityEffectDeactivated() {}

  AttributeModifiers targetEntityAttributeModifiers;

private:
  WorldEntity* targetEntity;
};

/// Absorbs whole hits until its health is used up, including all of the hit that breaks it.
class WorldEntityEffectShield final : public WorldEntityEffect {
public:
  WorldEntityEffectShield(EffectCaster& caster, fint duration, WorldEntity& entity, EffectOrigin* origin,
                          fint health)
      : WorldEntityEffect(caster, duration, entity, origin), shieldHealth(health) {}

  DamageInfo OnDamageReceived(const DamageInfo& damageInfo, WorldEntity* damager,
                              PlayerTeam damagerTeam) override;

private:
  fint shieldHealth;
};

/// An effect that a unit carries for itself. No rule creates one so far.
class UnitEffect : public WorldEntityEffect {
public:
  UnitEffect(EffectCaster& caster, fint duration, Unit& unit, EffectOrigin* origin);

protected:
  std::map<std::string, std::string> parameters;
  Unit& targetUnit;
};

/// Hurts the opponents around its unit at the rhythm of the unit's attacks.
class UnitEffectDamageOpponentsInRadius : public UnitEffect {
public:
  using UnitEffect::UnitEffect;

  fint GetRadius() const { return radius; }

protected:
  void OnWorldEntityEffectUpdated(fint deltaTime) override;

  fint radius;
  fint cooldown;
  UnitLayerType targetLayer = UnitLayerType::Ground;

private:
  std::vector<Unit*> tmpUnits;  // scratch
};

class StormGeneratorEffectDamageOpponentsInRadius final : public UnitEffectDamageOpponentsInRadius {
public:
  using UnitEffectDamageOpponentsInRadius::UnitEffectDamageOpponentsInRadius;
};

}  // namespace GameBattle
