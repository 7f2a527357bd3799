#pragma once

#include "battle/rules/effects/Effect.h"

namespace GameBattle {

/// The base of effects on a player as a whole.
class PlayerEffect : public Effect {
public:
  PlayerEffect(EffectCaster& caster, fint duration, Player& player, EffectOrigin* origin);

protected:
  void OnActivated() override;
  void OnDeactivated() override;
  void OnUpdate(fint deltaTime) override { OnPlayerEffectUpdated(deltaTime); }

  virtual void OnPlayerEffectActivated() {}
  virtual void OnPlayerEffectUpdated(fint /*deltaTime*/) {}
  virtual void OnPlayerEffectDeactivated() {}

  Player* targetPlayer = nullptr;  // while active
};

}  // namespace GameBattle
