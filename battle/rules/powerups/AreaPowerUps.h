#pragma once

// Power-ups that place a timed effect at the target position, which works on the units around it.

#include <memory>

#include "battle/rules/effects/WorldPositionEffect.h"
#include "battle/rules/powerups/PowerUp.h"

namespace GameBattle {

class PowerUpWorldPositionEffect : public PowerUp {
public:
  using PowerUp::PowerUp;

protected:
  void OnUse(const PowerUpUseInfo& useInfo) override;
  virtual std::shared_ptr<WorldPositionEffect> BuildWorldPositionEffect(WorldObjectEffectTarget& effectTarget,
                                                                        const PowerUpUseInfo& useInfo) = 0;
  /// Builds an effect that changes attributes of the units in the power-up's radius.
  std::shared_ptr<WorldPositionEffect> BuildAttributeEffect(WorldObjectEffectTarget& effectTarget,
                                                            const PowerUpUseInfo& useInfo,
                                                            AttributeModifiers modifiers);
};

class PowerUpDamage final : public PowerUpWorldPositionEffect {
public:
  using PowerUpWorldPositionEffect::PowerUpWorldPositionEffect;

protected:
  std::shared_ptr<WorldPositionEffect> BuildWorldPositionEffect(WorldObjectEffectTarget& effectTarget,
                                                                const PowerUpUseInfo& useInfo) override;
};

/// Stops movement and attacks.
class PowerUpFreeze final : public PowerUpWorldPositionEffect {
public:
  using PowerUpWorldPositionEffect::PowerUpWorldPositionEffect;

protected:
  std::shared_ptr<WorldPositionEffect> BuildWorldPositionEffect(WorldObjectEffectTarget& effectTarget,
                                                                const PowerUpUseInfo& useInfo) override;
};

/// Speeds up movement and attacks.
class PowerUpSpeedModifier final : public PowerUpWorldPositionEffect {
public:
  using PowerUpWorldPositionEffect::PowerUpWorldPositionEffect;

protected:
  std::shared_ptr<WorldPositionEffect> BuildWorldPositionEffect(WorldObjectEffectTarget& effectTarget,
                                                                const PowerUpUseInfo& useInfo) override;
};

}  // namespace GameBattle
