#pragma once

#include "battle/view/powerups/PowerUpView.h"

namespace GameBattle {
class WorldEntityEffectShield;
}

namespace Game {

/// Puts a bubble around every ship that a shield power-up protects, for as long as its shield holds.
class PowerUpViewShield final : public PowerUpView {
public:
  static void Describe(Class<PowerUpViewShield>& c);

  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;

protected:
  void OnPowerUpUse(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpUpdate(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpRemove() override;

private:
  struct ShieldFx {
    const WorldEntityEffectShield* effect;  // lives as long as the power-up
    Ref<SceneNode> fx;
    float shipRadius;
  };

  void Burst(const ShieldFx& shield) const;

  Ref<SceneNode> burstFXBlueprint;  // optional; played where a bubble ends
  std::vector<ShieldFx> shieldFxs;
};

}  // namespace Game
