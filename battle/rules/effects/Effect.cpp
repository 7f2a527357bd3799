/*
 * Takes an effect through its single life: Activate joins it to its target, Update counts its time
 * down, and Deactivate, reached by timeout or from outside, detaches it and forgets both parties.
 */
#include "battle/rules/effects/Effect.h"

#include "battle/rules/entities/DamageInfo.h"

namespace GameBattle {

void Effect::Activate() {
  if (!canBeActivated) return;
  active = true;
  canBeActivated = false;
  OnActivated();
  target->AddEffect(*this);
  if (active) caster->OnEffectCastedOnTarget(*target, *this);  // a listener may have ended the battle
}

void Effect::Deactivate() {
  if (!active) return;
  // Cleared first, so that a Deactivate reached again from the calls below returns at once.
  active = false;
  OnDeactivated();
  caster->OnEffectRemovedFromTarget(*target, *this);
  target->RemoveEffect(*this);
  target = nullptr;
  caster = nullptr;
}

void Effect::Update(fint deltaTime) {
  if (!active) return;
  remainingTime = FMath::Max(remainingTime - deltaTime, fint::zero);
  OnUpdate(deltaTime);
  // OnUpdate has already run, so even an effect with zero duration gets one update.
  if (remainingTime == fint::zero) Deactivate();
}

DamageInfo Effect::OnDamageReceived(const DamageInfo& damageInfo, WorldEntity*, PlayerTeam) {
  return damageInfo;
}

}  // namespace GameBattle
