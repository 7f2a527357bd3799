#pragma once

#include <map>

#include "battle/rules/entities/WorldAttackingEntity.h"
#include "battle/view/objects/WorldObjectView.h"
#include "engine/drawing/ParticleSystem.h"
#include "foundation/sound/SoundPlayers.h"

namespace Game {

/// The view of something with health. It shows the entity's effects and its death.
class WorldEntityView : public WorldObjectView, public WorldEntityListener, public SoundPlayerProxyTarget {
public:
  static void Describe(Class<WorldEntityView>& c);

  void Init(WorldObject& object) override;
  /// The entity that is followed; null before Init.
  WorldEntity* GetWorldEntity() const { return static_cast<WorldEntity*>(GetWorldObject()); }

  /// Plays the sound that an animation event names: "step".
  void PlaySound(const std::string& name) override;

  // The entity calls these.
  void OnDamaged(WorldEntity* /*damager*/, PlayerTeam /*damagerTeam*/) override {}
  void OnKilled(WorldEntity* /*killer*/, PlayerTeam /*damagerTeam*/) override { ShowDeathAnimation(); }
  void OnSuicide() override { ShowDeathAnimation(); }
  void OnEffectActivated(Effect& effect) override;
  void OnEffectDeactivated(Effect& effect) override;

  void OnDestroy() override;

  Ref<Transform> projectilesTarget;  // what shots and shields aim at
  Ref<SceneNode> deathFx;
  SoundClip deathSfx;
  // For the health bar; the offset is in canvas units.
  Vector3 healhtBarPositionOffset;
  float healhtBarScale = 1;
  float healhtBarSizeMultiplier = 1;

protected:
  void InitModel() override;
  virtual void ShowDeathAnimation();
  /// Starts the visual of an effect, which ends with it; none for an effect that is not shown.
  virtual Ref<SceneNode> GetFxFromEffect(Effect& /*effect*/) { return nullptr; }
  virtual void PlayStepSound();

private:
  std::map<const Effect*, Ref<SceneNode>> fxsByEffect;
  std::vector<Ref<SceneNode>> deactivateOnDeath;
  std::vector<Ref<ParticleSystem>> stopOnDeath;
  Ref<AudioClip> stepAudioClip;
};

/// The view of something that attacks.
class WorldAttackingEntityView : public WorldEntityView, public WorldAttackingEntityListener {
public:
  static void Describe(Class<WorldAttackingEntityView>& c);

  void Init(WorldObject& object) override;
  /// The entity that is followed; null before Init.
  WorldAttackingEntity* GetWorldAttackingEntity() const {
    return static_cast<WorldAttackingEntity*>(GetWorldObject());
  }

  /// The point of the scene from which projectiles leave.
  virtual Vector3 GetProjectileSource() const { return GetWorldObjectPosition(); }
  /// The rotation with which projectiles leave.
  virtual Quaternion GetProjectileSourceRotation() const;

  /// Plays the sound that an animation event names: "attack", "spawn" or "step".
  void PlaySound(const std::string& name) override;

  // The entity calls these.
  void OnAttackStart(WorldEntity* /*target*/) override {}
  void OnAttackTarget(WorldEntity* /*target*/) override {}
  void OnAttackCanceled() override {}
  void OnSpawnProjectile(Projectile& /*projectile*/) override {}
  void OnDamageTarget(WorldEntity& /*target*/) override {}
  void OnHealTarget(WorldEntity& /*target*/) override {}

  void OnDestroy() override;

  SoundClip attackSFX, spawnSFX;

protected:
  virtual void PlayAttackSound() { SoundManager::Instance()->PlaySoundClip(attackSFX, GetTransform()); }
  virtual void PlaySpawnSound() { SoundManager::Instance()->PlaySoundClip(spawnSFX, GetTransform()); }
};

}  // namespace Game
