#pragma once

#include "battle/view/fx/FxFollowers.h"
#include "battle/view/powerups/PowerUpView.h"

namespace Game {

/// Unfolds a gun on the caster's mothership while a laser is cast, and fires its beam at the use. Without a
/// mothership it shows nothing.
class PowerUpViewLaser final : public PowerUpView {
public:
  static constexpr float LaserScaleTime = 0.15F;  // seconds for the beam to grow, and to collapse
  static constexpr float TargetHeight = 0.5F;

  static void Describe(Class<PowerUpViewLaser>& c);

  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;

protected:
  void OnPowerUpCasting(const PowerUpUseInfo& useInfo, fint remainingCastTime) override;
  void OnPowerUpUse(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpUpdate(const PowerUpUseInfo&) override { Aim(); }
  void OnPowerUpTimedOut(const PowerUpUseInfo& useInfo) override;
  void OnPowerUpRemove() override;

private:
  static constexpr float GunClosingTime = 1.7F;

  Vector3 GetLaserTarget() const { return GetTransform().GetPosition() + Vector3::up * TargetHeight; }
  void Aim() const;

  Ref<SceneNode> laserGun, laser;
  Ref<FxLaser> laserSizeFx;
  bool closingByTimeOut = false;
};

}  // namespace Game
