/*
 * Shows one ship by following its unit: it keeps the model hidden until the unit's turn to appear,
 * then feeds the animator from the unit's state, and turns attacks and damage into sounds, effects
 * and flashes of colour. Init has to run before AddedToSimulation, since it sets `spawned`, which
 * decides there whether AppearAfter starts and which holds the animator back until that routine is
 * through. `playerTeam`, stored by Init or InitPreview, picks the colours and the team of the
 * shots' effects. A ghost has no unit, so InitPreview prepares it instead of Init.
 */
#include "battle/view/units/UnitView.h"

#include "battle/rules/definitions/BattleDefinitions.h"
#include "battle/rules/effects/WorldEntityEffect.h"
#include "battle/session/BattleLogic.h"
#include "battle/view/BattleEditor.h"
#include "battle/view/BattleSimulationView.h"
#include "battle/view/fx/FxFactory.h"
#include "battle/view/fx/FxTeamables.h"
#include "battle/view/fx/FxUpdaters.h"
#include "battle/view/fx/FxUtils.h"
#include "battle/view/units/UnitViewFactory.h"
#include "engine/drawing/TrailRenderer.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

namespace {

constexpr float HURT_FLASH_TIME = 0.1F;  // seconds
constexpr float UNIT_PREVIEW_OPACITY = 0.4F;

}  // namespace

// Registers the settings only; the state of a running view, such as `spawned`, `playerTeam` and
// the target ring, is left out.
void UnitView::Describe(Class<UnitView>& c) {
  c.Name("Game.View.UnitView").Extends<WorldAttackingEntityView>();
  c.Field<&UnitView::projectileSource>("projectileSource");
  c.Field<&UnitView::projectileBlueprint>("projectileBlueprint");
  c.Field<&UnitView::shootFx>("shootFx").Field<&UnitView::fxToPlayOnAttackTarget>("fxToPlayOnAttackTarget");
  c.Field<&UnitView::attackFxSource>("attackFxSource");
  c.Field<&UnitView::damagedRedFx>("damagedRedFx").Field<&UnitView::damagedBlueFx>("damagedBlueFx");
  c.Field<&UnitView::attackAnimationMultiplier>("attackAnimationMultiplier");
  c.Field<&UnitView::flying>("flying").Field<&UnitView::delayedSpawnTotalTime>("delayedSpawnTotalTime");
  c.Field<&UnitView::arrivalDelay>("arrivalDelay");
  c.Field<&UnitView::attackRangeVisible>("attackRangeVisible");
  c.Field<&UnitView::viewRangeVisible>("viewRangeVisible");
  c.Field<&UnitView::splashRadiusVisible>("splashRadiusVisible");
  c.Field<&UnitView::navigationVisible>("navigationVisible");
}

// --- Appearing ---

void UnitView::Init(WorldObject& object) {
  // The cast to a reference throws for an object that is not a Unit.
  const auto& unit = dynamic_cast<const Unit&>(object);
  // Stored before the base Init, so that anything called from there, InitModel included, would
  // find the right team.
  playerTeam = unit.GetPlayerTeam();
  animable->SetAnimatorFloat("attackSpeedMultiplier", attackAnimationMultiplier);
  WorldAttackingEntityView::Init(object);
  // Has to follow the base Init, because GetArrivalDelay reads the unit. Only a delay below 0
  // shows the ship at once; the first ship of a card has a delay of 0 and still goes through
  // AppearAfter, which gives it the spawn animation and sound.
  spawned = GetArrivalDelay() < 0;
  SetVisible(spawned);
}

void UnitView::InitModel() {
  WorldAttackingEntityView::InitModel();
  FxUtils::SetTeamables(GetNode(), playerTeam);
}

Ref<Material> UnitView::GetShadowMaterial() const {
  return UnitViewFactory::Instance()->GetShadowMaterial(flying);
}

float UnitView::GetArrivalDelay() const {
  const CardSpawnUnitInfo* cast = GetUnit()->GetCardSpawnUnitInfo();
  // A unit that no card cast waits for its own `arrivalDelay`, which by default is negative and so
  // means no wait.
  if (cast == nullptr) return arrivalDelay;
  const int amount = std::max(1, cast->card->GetLevelDefinition().GetUnitsAmount());
  // The units of a card share out the total time: with 0.4 s and 4 units, the one with index 3
  // waits 0.4 * 3 / 4 = 0.3 s. The amount is at least 1, so the division is never by zero.
  return delayedSpawnTotalTime * static_cast<float>(cast->unitIdx) / static_cast<float>(amount);
}

void UnitView::AddedToSimulation() {
  if (!spawned) StartRoutine(AppearAfter(GetArrivalDelay()));
}

Routine UnitView::AppearAfter(float delay) {
  co_yield Seconds{delay};
  // The unit can die during the wait. Its view then stays hidden, and as `spawned` stays false,
  // the animator is not updated either.
  if (IsGone()) co_return;
  SetVisible(true);
  spawned = true;
  animable->SetAnimatorTrigger("spawn");
  PlaySpawnSound();
  const IUnitDefinition& definition = GetUnit()->GetDefinition();
  // The effect below is for ground units cast from a card; others are done once they have their
  // animation and sound.
  if (definition.GetLayer() != UnitLayerType::Ground || GetUnit()->GetCardSpawnUnitInfo() == nullptr)
    co_return;
  const auto fx = FxFactory::Instance()->PlayFx("SpawnTroop", GetTransform().GetPosition(), PlayerTeam::None);
  // Both the effect and its scale updater may be absent, in which case nothing is resized.
  if (const auto size = fx ? fx->GetComponentBelow<FxScaleUpdater>() : nullptr)
    size->SetScale(definition.GetSize().ToFloat());
}

// --- Moving ---

bool UnitView::IsGone() const { return GetUnit()->Destroyed() || GetUnit()->GetState() == UnitState::Dead; }

// Without this check UpdateModelAnimator would run for a ship that is still waiting to appear.
void UnitView::OnUpdateAnimation() {
  if (spawned) UpdateModelAnimator();
}

void UnitView::UpdateModelAnimator() {
  if (IsGone())
    SetVisible(false);
  else
    animable->SetAnimatorBool("walking", IsWalking());
}

bool UnitView::IsWalking() const {
  const Unit& unit = *GetUnit();
  // Comes before the states, so a frozen or immobile unit is never shown walking, even when
  // something else moves it.
  if (unit.GetMoveSpeed() <= fint::zero || unit.IsMovementFrozen()) return false;
  switch (unit.GetState()) {
    case UnitState::WalkingToTarget:
    case UnitState::WalkingTrack: return true;
    case UnitState::Idle:
    case UnitState::StartingAttack:
    // In these states the unit has no walk of its own to report, so the animation follows whether
    // its position really changed, for instance while it idles.
    case UnitState::AttackingTarget: return positionChangedInLastUpdatePosition;
    default: return false;
  }
}

// --- Attacking ---

WorldEntity* UnitView::GetAttackableTarget() const {
  WorldEntity* target = GetBrain().GetTargetEntity();
  // IsLive is asked first, so the brain is not questioned about a target that fails it.
  return IsLive(target) && GetBrain().CanAttackTarget(target) ? target : nullptr;
}

void UnitView::UpdateCannon(UnitViewCannon& cannon) const {
  // The cannon of a dead ship stops where it is, since even a turn already begun is not carried
  // on.
  if (IsGone()) return;
  const WorldEntity* target = GetAttackableTarget();
  if (target == nullptr)
    cannon.ResetRotation();
  else if (const auto view = BattleSimulationView::Instance()->GetWorldEntityView(target).ValueOrDefault())
    cannon.AimAt(GetTransform().GetPosition(), view->GetTransform().GetPosition());
  // Carries out one frame's share of the turn, so this method should be called once a frame for
  // each cannon.
  cannon.Update();
}

Vector3 UnitView::GetProjectileSource() const {
  return projectileSource ? projectileSource->GetPosition() : WorldAttackingEntityView::GetProjectileSource();
}

Quaternion UnitView::GetProjectileSourceRotation() const {
  return projectileSource ? projectileSource->GetRotation()
                          : WorldAttackingEntityView::GetProjectileSourceRotation();
}

Quaternion UnitView::GetOnAttackTargetFxRotation() const {
  // Without a source the effect gets the identity rotation.
  return attackFxSource ? attackFxSource->GetRotation() : Quaternion();
}

void UnitView::OnAttackStart(WorldEntity*) {
  PlayAttackSound();
  animable->SetAnimatorTrigger("attack");
}

void UnitView::OnAttackTarget(WorldEntity*) {
  FxFactory& effects = *FxFactory::Instance();
  // A virtual call: a ship that overrides the source with its own muzzle or dust point moves both
  // effects there.
  const Vector3 source = GetProjectileSource();
  if (shootFx) effects.PlayFx(shootFx->GetName(), source, GetProjectileSourceRotation(), playerTeam);
  if (!fxToPlayOnAttackTarget) return;
  const std::string& hit = fxToPlayOnAttackTarget->GetName();
  const fint splash = GetUnit()->GetLevelDefinition().GetAttackSplashDamageRadius();
  // A melee blow with splash damage is sized to the area it hits, so a radius of 1.5 plays the
  // effect at scale 1.5 and without a rotation. Other attacks keep the effect's size and turn it
  // instead.
  if (GetUnit()->GetDefinition().GetAttackType() == AttackType::Melee && splash > fint::zero)
    effects.PlayFxWithScale(hit, source, splash.ToFloat(), playerTeam);
  else
    effects.PlayFx(hit, source, GetOnAttackTargetFxRotation(), playerTeam);
}

Ref<SceneNode> UnitView::GetFxFromEffect(Effect& effect) {
  // Only this kind of effect has a picture of its own here; for the rest the answer is null.
  const auto* storm = dynamic_cast<const StormGeneratorEffectDamageOpponentsInRadius*>(&effect);
  if (storm == nullptr) return nullptr;
  const Ref<SceneNode> container = GantryUtils::FindSceneNodeContaining(GetNode(), "StormContainer");
  // The storm gets a transform, not a fixed point. It is the container's if the model has one,
  // otherwise the ship's own.
  const Ref<Transform> followed = container ? &container->GetTransform() : &GetTransform();
  return FxFactory::Instance()->PlayFxWithScale("StormGeneratorFX", followed, storm->GetRadius().ToFloat(),
                                                PlayerTeam::None);
}

// --- Colours ---

void UnitView::OnDamaged(WorldEntity*, PlayerTeam damagerTeam) {
  // Hits from the ship's own team do not flash, nor do those that leave it dead or removed.
  if (GetUnit()->Destroyed() || !GetUnit()->Alive() || damagerTeam == playerTeam) return;
  // The colour depends on the side of the user: their own ships flash in `damagedBlueFx`, the
  // opponent's in `damagedRedFx`.
  StartRoutine(Flash(playerTeam == BattleLogic::Instance()->GetPlayerTeam() ? damagedBlueFx : damagedRedFx));
}

Routine UnitView::Flash(Color color) {
  SetModelColor(color);
  co_yield Seconds{HURT_FLASH_TIME};
  SetModelColor(WHITE);
}

void UnitView::SetModelColor(Color color) {
  for (const Ref<Renderer>& renderer : model->GetComponentsBelow<Renderer>(true))
    for (const Ref<Material>& material : renderer->GetMaterials())
      if (material) material->SetColor(color);
}

Color UnitView::GetDefaultColor() const { return UnitViewFactory::GetPlayerTeamColor(playerTeam); }

void UnitView::InitPreview(PlayerTeam team) {
  playerTeam = team;
  FxUtils::SetTeamables(GetNode(), playerTeam);
  // Comes after SetTeamables, so the ghost's material is the last to be set, and before
  // SetPreviewColor, which writes the tint into whatever materials the renderers then hold. The
  // list gets one entry for each blue material, whichever team the ghost has.
  if (const auto teams = GetNode().GetComponentBelow<FxPlayerTeamMaterial>(true))
    teams->SetMaterials(
        std::vector(teams->blueMaterials.size(), UnitViewFactory::Instance()->GetUnitPreviewMaterial()));
  // A ghost that is moved about would otherwise draw trails behind it.
  for (const auto& trail : GetNode().GetComponentsBelow<TrailRenderer>(true)) trail->SetEnabled(false);
  SetPreviewColor(GetDefaultColor());
  SetModelRotationXZ(GetTransform().GetEulerAngles().y);
  InitShadow();
}

void UnitView::SetPreviewColor(Color color) {
  SetModelColor({color.r, color.g, color.b, UNIT_PREVIEW_OPACITY});
}

// --- Rings ---

void UnitView::ShowValidTargetUnitFeedback(fint radius) {
  // The ring is made on first use and then kept, since hiding only deactivates it. If it could not
  // be attached, the next call tries again.
  if (!validTargetUnitFeedback)
    validTargetUnitFeedback =
        GantryUtils::AttachBlueprint("Feedbacks/ValidTargetUnitFeedback", GetTransform());
  if (!validTargetUnitFeedback) return;
  validTargetUnitFeedback->SetActive(true);
  const auto size = validTargetUnitFeedback->GetComponentBelow<FxRadiusUpdater>();
  if (size && radius > fint::zero) size->SetRadius(radius.ToFloat());
}

void UnitView::HideValidTargetUnitFeedback() {
  if (validTargetUnitFeedback) validTargetUnitFeedback->SetActive(false);
}

bool UnitView::AttackRangeVisible() const {
  return attackRangeVisible || BattleEditor::GetDebugSettings().AttackRangeVisible();
}

bool UnitView::ViewRangeVisible() const {
  return viewRangeVisible || BattleEditor::GetDebugSettings().ViewRangeVisible();
}

bool UnitView::SplashRadiusVisible() const {
  return splashRadiusVisible || BattleEditor::GetDebugSettings().SplashRadiusVisible();
}

void UnitView::OnDebugDraw(Gizmos& gizmos) {
  WorldAttackingEntityView::OnDebugDraw(gizmos);
  const Unit* unit = GetUnit();
  if (!IsLive(unit)) return;
  const BattleEditor& editor = BattleEditor::GetDebugSettings();
  const Vector3 center = GetGizmoCenter();
  if (AttackRangeVisible())
    gizmos.DrawCircle(center, unit->GetAttackRange().ToFloat(), editor.GetAttackRangeColor());
  if (ViewRangeVisible())
    gizmos.DrawCircle(center, unit->GetViewRange().ToFloat(), editor.GetViewRangeColor());
  if (SplashRadiusVisible())
    gizmos.DrawCircle(center, unit->GetAttackSplashDamageRadius().ToFloat(), editor.GetSplashRadiusColor());
  // The line needs only a live target, not one that can be attacked now, so it also shows targets
  // that UpdateCannon ignores.
  if (const WorldEntity* target = GetBrain().GetTargetEntity(); NavigationVisible() && IsLive(target))
    gizmos.DrawLine(center, WorldView::ToVector3(target->GetPosition()), WHITE);
}

}  // namespace Game
