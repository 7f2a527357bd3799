#pragma once

#include "battle/rules/effects/EffectRoles.h"

namespace GameBattle {

/// Something that one party does to another for a limited time. It sits in its target's list while it is
/// active, and the target updates it each step. It activates at most once. Whoever creates one gives it to
/// Simulation::Keep.
class Effect {
public:
  Effect(EffectCaster& effectCaster, fint effectDuration, EffectTarget& effectTarget,
         EffectOrigin* effectOrigin)
      : remainingTime(effectDuration), target(&effectTarget), caster(&effectCaster), origin(effectOrigin) {}
  virtual ~Effect() = default;
  Effect(const Effect&) = delete;
  Effect& operator=(const Effect&) = delete;

  void Activate();
  void Deactivate();
  /// Ends the effect when its time is over.
  void Update(fint deltaTime);

  bool Active() const { return active; }
  // The effect's target. Target, caster and their teams are none once the effect has ended.
  EffectTarget* GetTarget() const { return target; }
  EffectCaster* GetCaster() const { return caster; }
  /// What created the effect.
  EffectOrigin* GetOrigin() const { return origin; }
  PlayerTeam GetTargetTeam() const { return target ? target->GetPlayerTeam() : PlayerTeam::None; }
  PlayerTeam GetCasterTeam() const { return caster ? caster->GetPlayerTeam() : PlayerTeam::None; }

  /// Whether it harms its target.
  virtual bool IsNegative() const { return GetCasterTeam() != GetTargetTeam(); }
  /// Filters a hit on the target and returns the damage that gets through. The damager may be null.
  virtual DamageInfo OnDamageReceived(const DamageInfo& damageInfo, WorldEntity* damager,
                                      PlayerTeam damagerTeam);

protected:
  virtual void OnActivated() {}
  virtual void OnDeactivated() {}
  virtual void OnUpdate(fint /*deltaTime*/) {}

private:
  fint remainingTime;
  EffectTarget* target;
  EffectCaster* caster;
  EffectOrigin* origin;
  bool active = false;
  bool canBeActivated = true;
};

}  // namespace GameBattle
