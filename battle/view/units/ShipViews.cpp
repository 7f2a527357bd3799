/*
 * Adds small touches to the common unit view: a gun that aims for turrets, a warm-up effect at the
 * start of a frigate's attack, and a projectile on the sniper's model that vanishes for a while
 * after a shot. The overrides of InitModel, UpdateModelAnimator and OnAttackStart run the base
 * version first and so only add to it.
 */
#include "battle/view/units/ShipViews.h"

#include "battle/view/fx/FxFactory.h"

namespace Game {

void StationaryView::Describe(Class<StationaryView>& c) {
  c.Name("Game.View.StationaryView").Extends<UnitView>();
}

void TurretView::Describe(Class<TurretView>& c) {
  c.Name("Game.View.TurretView").Extends<StationaryView>();
  c.Field<&TurretView::cannonTransform>("cannonTransform");
}

void TurretView::InitModel() {
  StationaryView::InitModel();
  cannon = UnitViewCannon(cannonTransform, projectileSource);
}

void TurretView::UpdateModelAnimator() {
  StationaryView::UpdateModelAnimator();
  UpdateCannon(cannon);
}

void CruiserView::Describe(Class<CruiserView>& c) {
  c.Name("Game.View.CruiserView")
      .Extends<UnitView>()
      .Field<&CruiserView::attackDustSource>("attackDustSource");
}

void GruntView::Describe(Class<GruntView>& c) {
  c.Name("Game.View.GruntView").Extends<UnitView>().Field<&GruntView::cannonMuzzle>("cannonMuzzle");
}

void FrigateView::Describe(Class<FrigateView>& c) {
  c.Name("Game.View.FrigateView").Extends<UnitView>().Field<&FrigateView::shootWarmUpFx>("shootWarmUpFx");
}

void FrigateView::OnAttackStart(WorldEntity* target) {
  UnitView::OnAttackStart(target);
  if (shootWarmUpFx && projectileSource)
    FxFactory::Instance()->PlayFx(shootWarmUpFx->GetName(), projectileSource, projectileSource->GetRotation(),
                                  PlayerTeam::None);
}

void SniperView::Describe(Class<SniperView>& c) {
  c.Name("Game.View.SniperView").Extends<UnitView>().Field<&SniperView::modelProjectile>("modelProjectile");
  c.Field<&SniperView::projectileHiddenSeconds>("projectileHiddenSeconds");
}

void SniperView::OnSpawnProjectile(Projectile&) {
  // Reload uses modelProjectile without a check, so it must not start when none is set.
  if (modelProjectile) StartRoutine(Reload());
}

Routine SniperView::Reload() {
  modelProjectile->SetActive(false);
  // The routine is suspended here while the game runs on, and the projectile stays hidden until it
  // resumes.
  co_yield Seconds{projectileHiddenSeconds};
  modelProjectile->SetActive(true);
}

}  // namespace Game
