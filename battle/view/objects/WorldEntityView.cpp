/*
 * Adds to the base view what an entity goes through: effects, death and sounds, with attacks on
 * top in WorldAttackingEntityView. The views register as listeners in Init, and the entity's calls
 * then start and end visuals. Sounds named by animation events arrive in PlaySound, which passes
 * from the derived class to the base. Each OnDestroy clears the listener pointer that its class
 * has set, if it still points to this view.
 */
#include "battle/view/objects/WorldEntityView.h"

#include "battle/view/fx/FxFactory.h"
#include "engine/math/Random.h"

namespace Game {

void WorldEntityView::Describe(Class<WorldEntityView>& c) {
  c.Name("Game.View.WorldEntityView").Extends<WorldObjectView>();
  c.Field<&WorldEntityView::deactivateOnDeath>("deactivateOnDeath");
  c.Field<&WorldEntityView::stopOnDeath>("stopOnDeath");
  c.Field<&WorldEntityView::projectilesTarget>("projectilesTarget");
  c.Field<&WorldEntityView::stepAudioClip>("stepAudioClip");
  c.Field<&WorldEntityView::deathFx>("deathFx").Field<&WorldEntityView::deathSfx>("deathSfx");
  c.Field<&WorldEntityView::healhtBarPositionOffset>("healhtBarPositionOffset");
  c.Field<&WorldEntityView::healhtBarScale>("healhtBarScale");
  c.Field<&WorldEntityView::healhtBarSizeMultiplier>("healhtBarSizeMultiplier");
}

void WorldEntityView::Init(WorldObject& object) {
  dynamic_cast<WorldEntity&>(object).listener = this;
  WorldObjectView::Init(object);
}

void WorldEntityView::OnDestroy() {
  if (WorldEntity* entity = GetWorldEntity(); entity && entity->listener == this) entity->listener = nullptr;
}

void WorldEntityView::InitModel() {
  // Directs the sounds of the model's animation events to PlaySound of this view; a model without
  // the proxy is fine.
  if (const auto proxy = model->GetComponent<AnimationEventSoundPlayerProxy>()) proxy->SetTarget(this);
}

void WorldEntityView::OnEffectActivated(Effect& effect) {
  // A repeated activation must not start a second visual, since the map holds one per effect and
  // the first could no longer be ended.
  if (fxsByEffect.contains(&effect)) return;
  if (const Ref<SceneNode> fx = GetFxFromEffect(effect)) fxsByEffect[&effect] = fx;
}

void WorldEntityView::OnEffectDeactivated(Effect& effect) {
  // Taking the entry out first means that the same effect can be shown again later. An effect that
  // never had a visual has no entry and ends here.
  const auto entry = fxsByEffect.extract(&effect);
  if (entry.empty() || !entry.mapped()) return;
  // A particle system merely stops emitting and its node is kept, whereas any other visual is
  // removed.
  if (const auto particles = entry.mapped()->GetComponent<ParticleSystem>())
    particles->emission = false;
  else
    Destroy(entry.mapped());
}

void WorldEntityView::ShowDeathAnimation() {
  const Vector3 position = GetWorldObjectPosition();
  if (deathFx) FxFactory::Instance()->PlayFx(deathFx->GetName(), position, GetWorldEntity()->GetPlayerTeam());
  SoundManager::Instance()->PlaySoundClip(deathSfx, position);
  for (const Ref<SceneNode>& part : deactivateOnDeath)
    if (part) part->SetActive(false);
  for (const Ref<ParticleSystem>& particles : stopOnDeath)
    if (particles) particles->Stop();
}

void WorldEntityView::PlaySound(const std::string& name) {
  if (name == "step") PlayStepSound();
}

void WorldEntityView::PlayStepSound() {
  if (!stepAudioClip) return;
  // There may be no channel to adjust. The random pitch and volume keep repeated steps from
  // sounding identical.
  if (const auto channel = SoundManager::Instance()->PlayFxSound(stepAudioClip, GetTransform())) {
    channel->SetPitch(Random::Float(0.75F, 1.25F));
    channel->SetVolume(Random::Float(0.85F, 1));
  }
}

void WorldAttackingEntityView::Describe(Class<WorldAttackingEntityView>& c) {
  c.Name("Game.View.WorldAttackingEntityView").Extends<WorldEntityView>();
  c.Field<&WorldAttackingEntityView::attackSFX>("attackSFX");
  c.Field<&WorldAttackingEntityView::spawnSFX>("spawnSFX");
}

void WorldAttackingEntityView::Init(WorldObject& object) {
  // One entity holds two listener pointers: this one for attacks, and the general one that the
  // base Init sets.
  dynamic_cast<WorldAttackingEntity&>(object).attackingListener = this;
  WorldEntityView::Init(object);
}

void WorldAttackingEntityView::OnDestroy() {
  if (auto* entity = GetWorldAttackingEntity(); entity && entity->attackingListener == this)
    entity->attackingListener = nullptr;
  WorldEntityView::OnDestroy();
}

Quaternion WorldAttackingEntityView::GetProjectileSourceRotation() const {
  return Quaternion::AngleAxis(GetWorldObject()->GetTransform().GetRotation().ToFloat(), Vector3::up);
}

void WorldAttackingEntityView::PlaySound(const std::string& name) {
  if (name == "attack") PlayAttackSound();
  if (name == "spawn") PlaySpawnSound();
  // "step" is handled by the base, which ignores names that it does not know.
  WorldEntityView::PlaySound(name);
}

}  // namespace Game
