/*
 * Runs the steps of a card's live model: the public methods of CardPreview do the common part,
 * such as sound, layer and camera, and then call a virtual hook that the kinds of preview
 * override. AnimablesCardPreview turns the hooks into animator triggers through SetTrigger, and
 * its subclasses delay those triggers or add timed routines for effects and projectiles. OnCreate
 * has to run before the other steps, since it settles the container and, through OnAwake, the list
 * of animated children that SetTrigger walks.
 */
#include "menus/cards/CardPreview.h"

#include "battle/view/fx/FxUtils.h"
#include "battle/view/objects/WorldObjectView.h"
#include "engine/ui/Canvas.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/utils/GantryUtils.h"

namespace Game {

namespace {

// A clip without audio is skipped, which makes the sounds of a preview optional. The result is
// then null, so a caller that keeps the channel has to check it.
Ref<SoundChannel> PlayPreviewSound(const SoundClip& sound, bool looping = false) {
  return sound.audioClip ? SoundManager::Instance()->PlaySoundClip(sound, looping) : nullptr;
}

}  // namespace

void CardPreview::Describe(Class<CardPreview>& c) {
  c.Name("Game.UI.CardPreview").Extends<Component>().Field<&CardPreview::container>("container");
  c.Field<&CardPreview::rotationEnabled>("rotationEnabled").Field<&CardPreview::userTeam>("userTeam");
  c.Field<&CardPreview::spawnDuration>("spawnDuration");
  c.Field<&CardPreview::loopSFX>("loopSFX").Field<&CardPreview::spawnSFX>("spawnSFX");
  c.Field<&CardPreview::clickedSFX>("clickedSFX").Field<&CardPreview::idleActionSFX>("idleActionSFX");
  c.Property<&CardPreview::GetPreviewCamera>("PreviewCamera");
}

void CardPreview::OnCreate() {
  // The default must be set before OnAwake, whose overrides walk the container's children.
  if (!container) container = &GetTransform();
  loopSound = PlayPreviewSound(loopSFX, true);
  OnAwake();
}

void CardPreview::OnDestroy() {
  // The loop has no end of its own and would play on after the preview is gone.
  if (loopSound) loopSound->Stop();
}

void CardPreview::Init(int layer, Transform& parent, float scale) {
  GantryUtils::SetLayerRecursively(GetNode(), layer);
  // Attaching comes before the camera step, which looks for the canvas among the node's parents.
  GantryUtils::AttachToOrigin(GetNode(), parent, scale);
  ConfigureCanvasCamera();
  OnInit();
}

// Copies the view of the template's camera once; later changes to that camera are not followed. A
// template without a camera leaves the canvas's camera as it is, and without a canvas camera the
// preview's own one stays active.
void CardPreview::ConfigureCanvasCamera() {
  previewCamera = GetNode().GetComponentBelow<Camera>();
  if (!previewCamera) return;
  const auto canvas = GetNode().GetComponentInParents<Canvas>();
  const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
  if (!camera) return GetLog().Info("NO CANVAS");
  camera->GetTransform().SetPosition(previewCamera->GetTransform().GetPosition());
  camera->GetTransform().SetRotation(previewCamera->GetTransform().GetRotation());
  camera->fieldOfView = previewCamera->fieldOfView;
  camera->nearClipPlane = previewCamera->nearClipPlane;
  camera->farClipPlane = previewCamera->farClipPlane;
  // The canvas's camera has taken over the view, so the template's own must not draw as well.
  // GetPreviewCamera still returns it.
  previewCamera->GetNode().SetActive(false);
}

void CardPreview::Spawn() {
  PlayPreviewSound(spawnSFX);
  OnSpawn();
}

void CardPreview::Clicked() {
  PlayPreviewSound(clickedSFX);
  OnClicked();
}

void CardPreview::IdleAction() {
  PlayPreviewSound(idleActionSFX);
  OnIdleAction();
}

void CardPreview::SetTeam(bool user) {
  // The hook runs only on a change. Kinds that need the colours from the start call OnTeamChanged
  // in OnAwake.
  if (std::exchange(userTeam, user) != user) OnTeamChanged();
}

void CardPreview::OnTeamChanged() {
  for (const Transform* child : container->GetChildren()) FxUtils::SetTeamables(child->GetNode(), userTeam);
}

void ParticlesCardPreview::Describe(Class<ParticlesCardPreview>& c) {
  c.Name("Game.UI.ParticlesCardPreview").Extends<CardPreview>();
}

void AnimablesCardPreview::Describe(Class<AnimablesCardPreview>& c) {
  c.Name("Game.UI.AnimablesCardPreview").Extends<CardPreview>();
  c.Field<&AnimablesCardPreview::showShadow>("showShadow");
}

void AnimablesCardPreview::OnAwake() {
  OnTeamChanged();
  for (const Transform* child : container->GetChildren()) {
    SceneNode& node = child->GetNode();
    const auto view = node.GetComponentBelow<WorldObjectView>();
    if (view && view->shadow) view->shadow->SetActive(showShadow);
    // Children without an animable are left out of the list, so triggers and offsets pass them by.
    if (const auto animable = node.GetComponentBelow<Animable>()) children.push_back({&node, animable});
  }
}

void AnimablesCardPreview::SetTrigger(const std::string& trigger) {
  for (const AnimatedChild& child : children)
    if (child.animable) child.animable->SetAnimatorTrigger(trigger);
}

void OffsetedAnimablesCardPreview::Describe(Class<OffsetedAnimablesCardPreview>& c) {
  c.Name("Game.UI.OffsetedAnimablesCardPreview").Extends<AnimablesCardPreview>();
  c.Field<&OffsetedAnimablesCardPreview::maxOffset>("maxOffset");
}

void OffsetedAnimablesCardPreview::OnAwake() {
  // The base call fills the list that the next line hides.
  AnimablesCardPreview::OnAwake();
  for (const AnimatedChild& child : children) child.node->SetActive(false);
}

void OffsetedAnimablesCardPreview::SetTrigger(const std::string& trigger) {
  // The delays split maxOffset evenly: with 0.5 seconds and four children they are 0, 0.125, 0.25
  // and 0.375, so the last child starts before the full offset. An empty list never reaches the
  // division.
  for (std::size_t n = 0; n < children.size(); ++n)
    StartRoutine(SetTriggerLater(children[n], trigger, maxOffset * float(n) / float(children.size())));
}

// The child and the trigger are copies, because the routine outlives the call and the string that
// SetTrigger was given.
Routine OffsetedAnimablesCardPreview::SetTriggerLater(AnimatedChild child, std::string trigger, float delay) {
  if (delay > 0) co_yield Seconds{delay};
  if (!child.animable) co_return;
  // The first trigger ends the hiding that OnAwake began; at later ones the node is already
  // active.
  child.node->SetActive(true);
  child.animable->SetAnimatorTrigger(trigger);
}

void BoomerangCardPreview::Describe(Class<BoomerangCardPreview>& c) {
  c.Name("Game.UI.BoomerangCardPreview").Extends<AnimablesCardPreview>();
  c.Field<&BoomerangCardPreview::actionFx>("actionFx")
      .Field<&BoomerangCardPreview::hideSeconds>("hideSeconds");
}

void BoomerangCardPreview::OnClicked() {
  AnimablesCardPreview::OnClicked();
  RestartActionFx();
}

void BoomerangCardPreview::OnIdleAction() {
  AnimablesCardPreview::OnIdleAction();
  RestartActionFx();
}

void BoomerangCardPreview::RestartActionFx() {
  // An older run would hide the effect too early: with 2 seconds to hide and a second tap after
  // 1.5, it would vanish 0.5 seconds into its new play. The call stops all routines of this
  // component, so one added here later would end too.
  StopAllRoutines();
  StartRoutine(ShowActionFx());
}

Routine BoomerangCardPreview::ShowActionFx() {
  // The effect may still be active from a run that was stopped, and switching it off first makes
  // it start over.
  actionFx->SetActive(false);
  actionFx->SetActive(true);
  co_yield Seconds{hideSeconds};
  actionFx->SetActive(false);
}

void SniperCardPreview::Describe(Class<SniperCardPreview>& c) {
  c.Name("Game.UI.SniperCardPreview").Extends<AnimablesCardPreview>();
  c.Field<&SniperCardPreview::meshProjectiles>("meshProjectiles");
  c.Field<&SniperCardPreview::projectileHiddenSeconds>("projectileHiddenSeconds");
}

void SniperCardPreview::OnSpawn() {
  AnimablesCardPreview::OnSpawn();
  StartRoutine(HideProjectiles());
}

Routine SniperCardPreview::HideProjectiles() {
  for (const auto& projectile : meshProjectiles) projectile->SetActive(false);
  co_yield Seconds{projectileHiddenSeconds};
  for (const auto& projectile : meshProjectiles) projectile->SetActive(true);
}

void CardPreviewFactory::Describe(Class<CardPreviewFactory>& c) { c.Name("Game.UI.CardPreviewFactory"); }

}  // namespace Game
