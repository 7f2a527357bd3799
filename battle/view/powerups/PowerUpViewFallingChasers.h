#pragma once

#include "battle/rules/powerups/PowerUpFallingChasers.h"
#include "battle/view/objects/StepInterpolator.h"
#include "battle/view/powerups/PowerUpView.h"

namespace Game {

/// One missile, which falls straight down on its target as its time runs out. It trails the simulation by a
/// step and glides between the positions of the steps.
class PowerUpViewFallingChasersMissile final : public Component {
public:
  static void Describe(Class<PowerUpViewFallingChasersMissile>& c);

  /// Binds the view to a missile and puts it at the start of its fall.
  void Init(std::shared_ptr<const PowerUpFallingChasersMissile> value);
  const PowerUpFallingChasersMissile* GetMissile() const { return missile.get(); }
  /// Plays the effect and the sound of the impact.
  void Explode() const;

  void OnUpdate() override;

private:
  /// What is left of the fall, from 1 down to 0.
  float GetRemainingFraction() const;
  Vector3 GetSimulatedPosition() const;
  void MoveTo(Vector3 position);

  float fromHeight = 10;
  Ref<Transform> shadow;  // its z axis is turned upwards
  Ref<SceneNode> explosionFX;
  SoundClip explosionSFX;

  std::shared_ptr<const PowerUpFallingChasersMissile> missile;
  StepInterpolator interpolator;
};

/// Makes a view for each missile of a falling-chasers power-up.
class PowerUpViewFallingChasers final : public PowerUpView {
public:
  static void Describe(Class<PowerUpViewFallingChasers>& c);

  Blueprints GetUsedBlueprints(const IPowerUpDefinition& definition) const override;

  void OnDestroy() override;

protected:
  void OnInit() override;
  void OnPowerUpRemove() override { DestroyMissiles(); }

private:
  void OnMissileCreated(const PowerUpFallingChasersMissile& missile);
  void OnMissileHitTarget(const PowerUpFallingChasersMissile& missile);
  void DestroyMissiles();

  Ref<SceneNode> missileBlueprint;
  std::vector<Ref<PowerUpViewFallingChasersMissile>> missileViews;
};

}  // namespace Game
