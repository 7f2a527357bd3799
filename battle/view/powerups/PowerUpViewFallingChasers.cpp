/*
 * Shows each missile of a falling-chasers power-up as a scene object of its own. The power-up's
 * view sets two callbacks in OnInit: one creates a missile view and binds it, the other finds that
 * view by the missile's address, lets it explode and destroys it. In between, the missile view
 * derives its height from the hit time that is left and glides there frame by frame. Views still
 * listed when the power-up is removed, or when its view is destroyed, go without an explosion.
 */
#include "battle/view/powerups/PowerUpViewFallingChasers.h"

#include "battle/view/WorldView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUtils.h"
#include "engine/math/Math.h"
#include "engine/scene/Time.h"
#include "foundation/sound/SoundManager.h"
#include "simulation/kernel/Simulation.h"

namespace Game {

// --- The missile ---

void PowerUpViewFallingChasersMissile::Describe(Class<PowerUpViewFallingChasersMissile>& c) {
  using Self = PowerUpViewFallingChasersMissile;
  c.Name("Game.View.PowerUpViewFallingChasersMissile").Extends<Component>();
  c.Field<&Self::fromHeight>("fromHeight").Field<&Self::shadow>("shadow");
  c.Field<&Self::explosionFX>("explosionFX").Field<&Self::explosionSFX>("explosionSFX");
}

void PowerUpViewFallingChasersMissile::Init(std::shared_ptr<const PowerUpFallingChasersMissile> value) {
  missile = std::move(value);
  FxUtils::SetTeamables(GetNode(), missile->GetPlayerTeam());
  const Vector3 start = GetSimulatedPosition();
  // Starts the interpolation where the missile is now, so the first frame has no older position to
  // glide from.
  interpolator.Reset(start);
  GetTransform().SetEulerAngles({90, 0, 0});  // nose down
  MoveTo(start);
}

void PowerUpViewFallingChasersMissile::OnUpdate() {
  if (!missile) return;
  const float stepLength = missile->GetSimulation().GetSimulationTime().GetDeltaTime().ToFloat();
  const Vector3 position = interpolator.Follow(GetSimulatedPosition(), stepLength, GetTime().GetDeltaTime());
  // A missile that has not moved has no direction to look in, so it keeps its rotation. For the
  // same reason LookAt must come before the move below.
  if (position == GetTransform().GetLocalPosition()) return;
  GetTransform().LookAt(position);
  MoveTo(position);
}

// Moves the missile and lays its shadow flat just above height zero beneath it, whatever way the
// missile is turned. With 0.125 of the fall left, the shadow's scale is halfway between 1 and
// 0.25, which is 0.625.
void PowerUpViewFallingChasersMissile::MoveTo(Vector3 position) {
  GetTransform().SetLocalPosition(position);
  if (!shadow) return;
  shadow->SetEulerAngles({-90, 0, 0});
  shadow->SetPosition({position.x, 0.05F, position.z});
  // The shadow grows to its full size over the last quarter of the fall.
  shadow->SetLocalScale(Vector3::one * Math::Lerp(1, 0.25F, 4 * GetRemainingFraction()));
}

float PowerUpViewFallingChasersMissile::GetRemainingFraction() const {
  // A missile that starts with no time to fall counts as landed, which also avoids a division by
  // zero.
  if (missile->GetStartingHitTime() <= fint::zero) return 0;
  return Math::Clamp01((missile->GetHitTime() / missile->GetStartingHitTime()).ToFloat());
}

// The height shrinks evenly with the time left, above wherever the target point is now. With
// fromHeight 10 and 0.5 of 2 seconds left, the missile stands 10 * 0.25 = 2.5 above it.
Vector3 PowerUpViewFallingChasersMissile::GetSimulatedPosition() const {
  return WorldView::ToVector3(missile->GetTargetPosition()) +
         Vector3::up * (fromHeight * GetRemainingFraction());
}

void PowerUpViewFallingChasersMissile::Explode() const {
  const Vector3 position = WorldView::ToVector3(missile->GetTargetPosition());
  if (explosionFX) FxFactory::Instance()->PlayFx(explosionFX->GetName(), position, missile->GetPlayerTeam());
  SoundManager::Instance()->PlaySoundClip(explosionSFX, position);
}

// --- The power-up ---

void PowerUpViewFallingChasers::Describe(Class<PowerUpViewFallingChasers>& c) {
  c.Name("Game.View.PowerUpViewFallingChasers").Extends<PowerUpView>();
  c.Field<&PowerUpViewFallingChasers::missileBlueprint>("missileBlueprint");
}

PowerUpView::Blueprints PowerUpViewFallingChasers::GetUsedBlueprints(const IPowerUpDefinition&) const {
  Blueprints blueprints = GetFxBlueprints({"MissileHit"});
  blueprints.insert(blueprints.begin(), missileBlueprint);
  return blueprints;
}

void PowerUpViewFallingChasers::OnInit() {
  // The cast to a reference throws for any other kind of power-up, so this view fits only
  // templates of falling chasers.
  auto& chasers = dynamic_cast<PowerUpFallingChasers&>(*powerUp);
  chasers.SetOnMissileCreated(
      Bound(this, [this](const auto& missile, const PowerUpUseInfo&) { OnMissileCreated(missile); }));
  chasers.SetOnMissileHitTarget(Bound(this, [this](const auto& missile) { OnMissileHitTarget(missile); }));
}

void PowerUpViewFallingChasers::OnDestroy() {
  DestroyMissiles();
  PowerUpView::OnDestroy();
}

void PowerUpViewFallingChasers::OnMissileCreated(const PowerUpFallingChasersMissile& missile) {
  const auto view = Instantiate(missileBlueprint)->GetComponent<PowerUpViewFallingChasersMissile>();
  missileViews.push_back(view);
  // The pointer refers to the missile but shares ownership of the whole power-up, which therefore
  // lives at least as long as the missile view holds it.
  view->Init({powerUp, &missile});
}

void PowerUpViewFallingChasers::OnMissileHitTarget(const PowerUpFallingChasersMissile& missile) {
  const auto found = std::ranges::find_if(
      missileViews, [&](const auto& view) { return view && view->GetMissile() == &missile; });
  if (found == missileViews.end()) return;
  (*found)->Explode();
  Destroy(&(*found)->GetNode());
  missileViews.erase(found);
}

void PowerUpViewFallingChasers::DestroyMissiles() {
  for (const auto& view : missileViews)
    if (view) Destroy(&view->GetNode());
  missileViews.clear();
}

}  // namespace Game
