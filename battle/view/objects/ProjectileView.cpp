/*
 * Draws projectiles in flight and cleans up after them. Init binds a view to its projectile as
 * listener, looks up the view of a chased entity and lets the base place the node; from then on
 * OnUpdate in the base drives the virtual steps overridden here. A plain ProjectileView follows
 * the simulated position, while ProjectileViewAnimated computes its own path to the target from
 * curves. EnergyBoomerangView adds animator triggers for the turn. The node is destroyed by the
 * view itself, once the projectile reports that it is destroyed.
 */
#include "battle/view/objects/ProjectileView.h"

#include "battle/view/BattleEditor.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxUpdaters.h"
#include "battle/view/fx/FxUtils.h"
#include "battle/view/units/UnitViewFactory.h"
#include "engine/math/Math.h"
#include "engine/scene/Time.h"

namespace Game {

void ProjectileView::Describe(Class<ProjectileView>& c) {
  c.Name("Game.View.ProjectileView").Extends<WorldObjectView>();
  c.Field<&ProjectileView::fxToPlayOnTarget>("fxToPlayOnTarget");
  c.Field<&ProjectileView::scaleByShape>("scaleByShape").Field<&ProjectileView::hitSFX>("hitSFX");
}

void ProjectileView::Init(WorldObject& object) {
  auto& projectile = dynamic_cast<Projectile&>(object);
  projectile.listener = this;
  // Set for a projectile that chases an entity; for others, or when that entity has no view,
  // targetView stays null and GetTargetPoint falls back on the projectile's own target position.
  if (const auto* chaser = dynamic_cast<const ProjectileEntityTarget*>(&projectile))
    targetView =
        BattleSimulationView::Instance()->GetWorldEntityView(&chaser->GetTargetEntity()).ValueOrDefault();
  // The team comes first: it sets the materials anew, and would drop the shadow that the base appends.
  FxUtils::SetTeamables(GetNode(), projectile.GetOwner().GetPlayerTeam());
  // The base places and turns the view within this call, and ProjectileViewAnimated already needs
  // its target point there, so targetView has to be looked up before.
  WorldObjectView::Init(object);
  if (scaleByShape) scaleByShape->SetScale(projectile.GetTransform().GetCircleRadius().ToFloat());
}

// GetProjectile is null if Init never ran. The comparison leaves the listener alone when another
// view has taken the projectile over in the meantime.
void ProjectileView::OnDestroy() {
  if (Projectile* shot = GetProjectile(); shot && shot->listener == this) shot->listener = nullptr;
}

Vector3 ProjectileView::GetStartingPosition() const {
  const auto shooter = BattleSimulationView::Instance()
                           ->GetWorldEntityView<WorldAttackingEntityView>(&GetProjectile()->GetOwner())
                           .ValueOrDefault();
  // An owner without an attacking view has no muzzle to offer, so the flight then starts at the
  // projectile's simulated position.
  return shooter ? shooter->GetProjectileSource() : GetWorldObjectPosition();
}

Ref<Material> ProjectileView::GetShadowMaterial() const {
  return UnitViewFactory::Instance()->GetShadowMaterial(false);
}

bool ProjectileView::ShapeVisible() const {
  return WorldObjectView::ShapeVisible() && BattleEditor::GetDebugSettings().ProjectileShapeVisible();
}

// The base calls this also after the projectile's end, when it no longer moves the node, which
// makes it the place to notice that end.
void ProjectileView::OnViewUpdate() {
  if (GetProjectile()->Destroyed()) Destroy(&GetNode());
}

void ProjectileView::OnProjectileTargetReached() {
  if (fxToPlayOnTarget)
    FxFactory::Instance()->PlayFx(fxToPlayOnTarget->GetName(),
                                  WorldView::ToVector3(GetProjectile()->GetTargetPosition()),
                                  PlayerTeam::None);
  SoundManager::Instance()->PlaySoundClip(hitSFX, GetTransform());
}

// --- ProjectileViewAnimated ---

void ProjectileViewAnimated::Describe(Class<ProjectileViewAnimated>& c) {
  c.Name("Game.View.ProjectileViewAnimated").Extends<ProjectileView>();
  c.Field<&ProjectileViewAnimated::movement>("movement");
  c.Field<&ProjectileViewAnimated::movementY>("movementY");
}

// Read anew on each call, so the path bends along with a target that moves. A target without a
// projectilesTarget is aimed at by its model's position.
Vector3 ProjectileViewAnimated::GetTargetPoint() const {
  if (!targetView) return WorldView::ToVector3(GetProjectile()->GetTargetPosition());
  return (targetView->projectilesTarget ? *targetView->projectilesTarget : targetView->model->GetTransform())
      .GetPosition();
}

Vector3 ProjectileViewAnimated::GetPointAfter(float seconds) const {
  // It stops at the target: a view that arrives before its projectile would otherwise jitter around it.
  return Math::MoveTowards(GetTransform().GetLocalPosition(), GetTargetPoint(),
                           GetProjectile()->GetSpeed().ToFloat() * seconds);
}

// Progress is not stored but derived from the distance still to go. With 10 between start and
// target and 4 left, it is (10 - 4) / 10 = 0.6. A start that coincides with the target counts as
// arrived, which also avoids a division by zero.
float ProjectileViewAnimated::GetProgress(Vector3 point) const {
  const Vector3 target = GetTargetPoint();
  const float total = Vector3::Distance(startingPosition, target);
  return total > 0 ? (total - Vector3::Distance(point, target)) / total : 1;
}

// For a shot from height 2 down to 0, a curve value of 0 gives 0, 0.5 gives 1 and 1 gives 2. The
// lerp is unclamped, so 1.5 gives 3 and the arc can rise above both ends. Between ends of equal
// height the curve has no effect.
float ProjectileViewAnimated::GetHeight(float progress) const {
  const float from = startingPosition.y, to = GetTargetPoint().y;
  return Math::LerpUnclamped(std::min(from, to), std::max(from, to), movementY.Evaluate(progress));
}

Vector3 ProjectileViewAnimated::GetNewPosition(bool firstTime) {
  if (firstTime) return startingPosition;
  // The node's present position serves as the state: it is advanced by one frame at the
  // projectile's speed, turned into progress, and the curves then decide where node and model
  // really go.
  const float progress = GetProgress(GetPointAfter(GetTime().GetDeltaTime()));
  Transform& body = model->GetTransform();
  body.SetLocalPosition({body.GetLocalPosition().x, GetHeight(progress), body.GetLocalPosition().z});
  return Math::LerpUnclamped(startingPosition, GetTargetPoint(), movement.Evaluate(progress));
}

void ProjectileViewAnimated::UpdateRotation(bool) {
  // The model faces the point one second ahead, at the height that the curve gives there, so its
  // nose follows the arc. GetPointAfter stops at the target: at speed 5 with 3 left, it faces the
  // target itself.
  const Vector3 ahead = GetPointAfter(1);
  model->GetTransform().LookAt({ahead.x, GetHeight(GetProgress(ahead)), ahead.z});
}

// --- EnergyBoomerangView ---

void EnergyBoomerangView::Describe(Class<EnergyBoomerangView>& c) {
  c.Name("Game.View.EnergyBoomerangView").Extends<ProjectileView>();
}

void EnergyBoomerangView::OnViewUpdate() {
  ProjectileView::OnViewUpdate();
  // The dynamic_cast in Init has already established this type.
  const auto& boomerang = static_cast<const ProjectileBoomerang&>(*GetProjectile());
  if (boomerang.Destroyed()) return;
  // The two flags make each trigger fire once. The start comes first, and if the turn is already
  // over when the return is noticed, both triggers fire in the same frame, in this order.
  if (!returningToOwner && boomerang.ReturningToOwner()) {
    returningToOwner = true;
    animable->SetAnimatorTrigger("startTurningAround");
  }
  if (returningToOwner && !turnedAround && !boomerang.TurningAround()) {
    turnedAround = true;
    animable->SetAnimatorTrigger("endTurningAround");
  }
}

void ProjectileViewFactory::Describe(Class<ProjectileViewFactory>& c) {
  c.Name("Game.View.ProjectileViewFactory").Extends<Component>();
}

}  // namespace Game
