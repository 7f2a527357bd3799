/*
 * Takes a gun and its beam through the stages of a laser. Casting places the gun on the caster's
 * mothership, the use starts the beam at the gun's muzzle, and each update turns both towards the
 * target. The time-out schedules the end of both and sets a flag, so that a removal that follows
 * does not cut the closing short.
 */
#include "battle/view/powerups/PowerUpViewLaser.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/powerups/PowerUpLaser.h"
#include "battle/rules/units/MainShipUnit.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUtils.h"
#include "battle/view/units/MainShipViews.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

void PowerUpViewLaser::Describe(Class<PowerUpViewLaser>& c) {
  c.Name("Game.View.PowerUpViewLaser").Extends<PowerUpView>();
}

PowerUpView::Blueprints PowerUpViewLaser::GetUsedBlueprints(const IPowerUpDefinition&) const {
  return GetFxBlueprints({"LaserGun", "Laser"});
}

void PowerUpViewLaser::OnPowerUpCasting(const PowerUpUseInfo& useInfo, fint) {
  // Keeps a repeated casting call from placing a second gun.
  if (laserGun) return;
  const MothershipUnit* source = PowerUpLaser::GetSource(useInfo).ValueOrDefault();
  if (source == nullptr) return;
  const auto mothership =
      BattleSimulationView::Instance()->GetWorldEntityView<MothershipView>(source).ValueOrDefault();
  if (!mothership) return;
  laserGun = FxFactory::Instance()->PlayFx("LaserGun", mothership->laser, useInfo.GetCasterTeam());
  Aim();
}

void PowerUpViewLaser::OnPowerUpUse(const PowerUpUseInfo& useInfo) {
  if (!laserGun) return;
  const Ref<SceneNode> muzzle = GantryUtils::FindSceneNodeContaining(*laserGun, "LaserSource");
  // A gun without a "LaserSource" node fires from its own root.
  const Ref<Transform> source = &(muzzle ? muzzle : laserGun)->GetTransform();
  const float duration = powerUp->GetLevelDefinition().GetDuration().ToFloat();
  laser = FxFactory::Instance()->PlayFxWithDuration("Laser", source, duration, useInfo.GetCasterTeam());
  laserSizeFx = laser ? laser->GetComponentBelow<FxLaser>() : nullptr;
  if (laserSizeFx) laserSizeFx->SetSourceTarget(source, GetLaserTarget(), LaserScaleTime);
}

void PowerUpViewLaser::OnPowerUpTimedOut(const PowerUpUseInfo&) {
  closingByTimeOut = true;
  if (const auto animator = laserGun ? laserGun->GetComponentBelow<Animator>() : nullptr)
    animator->SetTrigger("close");
  // The gun stays 1.7 seconds to fold up, while the beam needs only 0.15 seconds to collapse.
  Destroy(laserGun, GunClosingTime);
  if (laserSizeFx) laserSizeFx->EndShooting();
  Destroy(laser, LaserScaleTime);
}

void PowerUpViewLaser::OnPowerUpRemove() {
  if (closingByTimeOut) return;
  Destroy(laserGun);
  Destroy(laser);
}

void PowerUpViewLaser::Aim() const {
  // During casting there is no beam yet, so only the gun turns.
  for (const Ref<SceneNode>& fx : {laserGun, laser})
    if (fx) FxUtils::SetLookAtTarget(*fx, GetLaserTarget());
}

}  // namespace Game
