#pragma once

// Power-ups that the caster's mothership fires. Without a mothership nothing happens.

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

/// A projectile that carries another power-up to the target position.
class PowerUpPowerUpProjectile final : public PowerUp {
public:
  using PowerUp::PowerUp;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
};

class PowerUpBoomerang final : public PowerUp {
public:
  using PowerUp::PowerUp;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
};

}  // namespace GameBattle
