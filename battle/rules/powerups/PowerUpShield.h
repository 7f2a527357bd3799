#pragma once

#include <vector>

#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

class WorldEntityEffectShield;

/// A shield for every mothership and companion ship of the target team.
class PowerUpShield final : public PowerUp {
public:
  using PowerUp::PowerUp;

  /// The shields, motherships first.
  const std::vector<WorldEntityEffectShield*>& GetShieldEffects() const { return shieldEffects; }

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;

private:
  std::vector<WorldEntityEffectShield*> shieldEffects;
};

}  // namespace GameBattle
