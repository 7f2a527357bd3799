/*
 * Gives derived effects a typed player pointer that is set before their activation hook and
 * cleared after their deactivation hook.
 */
#include "battle/rules/effects/PlayerEffect.h"

#include "battle/rules/players/Player.h"

namespace GameBattle {

PlayerEffect::PlayerEffect(EffectCaster& caster, fint duration, Player& player, EffectOrigin* origin)
    : Effect(caster, duration, player, origin) {}

void PlayerEffect::OnActivated() {
  // The cast holds because the constructor accepts only a Player as target.
  targetPlayer = static_cast<Player*>(GetTarget());
  OnPlayerEffectActivated();
}

void PlayerEffect::OnDeactivated() {
  OnPlayerEffectDeactivated();
  targetPlayer = nullptr;
}

}  // namespace GameBattle
