#pragma once

// Effects on a place. They are attached to a marker that stands there, whose team is the one they work on.

#include <vector>

#include "battle/rules/effects/Effect.h"
#include "battle/rules/entities/Attributes.h"
#include "battle/rules/entities/DamageInfo.h"

namespace GameBattle {

class WorldPositionEffect : public Effect {
public:
  WorldPositionEffect(EffectCaster& caster, fint duration, WorldObjectEffectTarget& marker,
                      EffectOrigin* origin, Simulation& simulation);

protected:
  void OnActivated() override { OnWorldPositionEffectActivated(); }
  void OnDeactivated() override;
  void OnUpdate(fint deltaTime) override { OnWorldPositionEffectUpdate(deltaTime); }

  virtual void OnWorldPositionEffectActivated() {}
  virtual void OnWorldPositionEffectUpdate(fint /*deltaTime*/) {}
  virtual void OnWorldPositionEffectDeactivated() {}

  void GetUnitsInRadius(fint radius, std::vector<Unit*>& toReturn) const;

private:
  WorldObjectEffectTarget* positionTarget;
  WorldEntityManager& worldEntityManager;
};

/// Gives attribute modifiers to the marker team's units inside: as long as they stay there, or, with
/// `onlyOnce`, to those that are there at the start until the effect ends.
class WorldPositionEffectApplyAttributeToUnitsInRadius final : public WorldPositionEffect {
public:
  WorldPositionEffectApplyAttributeToUnitsInRadius(EffectCaster& caster, fint duration, bool onlyOnce,
                                                   WorldObjectEffectTarget& marker, EffectOrigin* origin,
                                                   AttributeModifiers attributeModifiers, fint radius,
                                                   Simulation& simulation);

protected:
  void OnWorldPositionEffectActivated() override { ApplyAttributes(); }
  void OnWorldPositionEffectUpdate(fint deltaTime) override;
  void OnWorldPositionEffectDeactivated() override;

private:
  void ApplyAttributes();

  AttributeModifiers attributesToApply;
  fint radius;
  bool onlyOnce;
  std::vector<Unit*> affectedUnits;
  std::vector<Unit*> tmpUnits;  // scratch
};

/// Hurts units that are not of the caster's team: at the start and then, unless `onlyOnce`, every
/// `attackDelay`.
class WorldPositionEffectDamageOpponentsInRadius final : public WorldPositionEffect {
public:
  WorldPositionEffectDamageOpponentsInRadius(EffectCaster& caster, fint duration, bool onlyOnce,
                                             WorldObjectEffectTarget& marker, EffectOrigin* origin,
                                             const DamageInfo& damageInfo, fint attackDelay, fint radius,
                                             Simulation& simulation);

protected:
  void OnWorldPositionEffectActivated() override { DamageOpponents(); }
  void OnWorldPositionEffectUpdate(fint deltaTime) override;

private:
  void DamageOpponents();

  DamageInfo damageInfo;
  fint attackDelay;
  fint cooldown;
  fint radius;
  bool onlyOnce;
  std::vector<Unit*> tmpUnits;  // scratch
};

}  // namespace GameBattle
