#pragma once

// The view of a ship. Its animator is told "spawn", "attack", "cancelAttack" and "walking".
//
// A hit or a preview overwrites the colour of every material below the model, so whatever has a colour of its
// own keeps it in its texture or its vertices.

#include "battle/rules/units/Unit.h"
#include "battle/view/objects/ProjectileView.h"
#include "battle/view/units/UnitViewCannon.h"

namespace Game {

class UnitView : public WorldAttackingEntityView {
public:
  static void Describe(Class<UnitView>& c);

  void Init(WorldObject& object) override;
  /// Lets the units of one card appear one after the other, and other newcomers after their `arrivalDelay`.
  void AddedToSimulation() override;
  /// The unit that is followed; null before Init and in a preview.
  Unit* GetUnit() const { return static_cast<Unit*>(GetWorldObject()); }
  /// The plain colour of the view's team.
  Color GetDefaultColor() const;

  /// Turns the view into a translucent ghost that follows no unit.
  void InitPreview(PlayerTeam team);
  /// Tints a ghost; the colour's own opacity is ignored.
  void SetPreviewColor(Color color);

  Vector3 GetProjectileSource() const override;
  Quaternion GetProjectileSourceRotation() const override;

  // Whether the gizmos of the unit's circles are drawn.
  bool AttackRangeVisible() const;
  bool ViewRangeVisible() const;
  bool SplashRadiusVisible() const;
  /// Whether the gizmo of the line to the unit's target is drawn.
  bool NavigationVisible() const { return navigationVisible; }

  void OnDamaged(WorldEntity* damager, PlayerTeam damagerTeam) override;
  void OnAttackStart(WorldEntity* target) override;
  void OnAttackTarget(WorldEntity* target) override;
  void OnAttackCanceled() override { animable->SetAnimatorTrigger("cancelAttack"); }
  void OnDebugDraw(Gizmos& gizmos) override;

  // All optional.
  Ref<Transform> projectileSource;
  Ref<ProjectileView> projectileBlueprint;  // of shots without an id
  Ref<SceneNode> shootFx;
  Ref<SceneNode> fxToPlayOnAttackTarget;

protected:
  void InitModel() override;
  Ref<Material> GetShadowMaterial() const override;
  void OnUpdateAnimation() override;
  float GetRotationSpeed() const override { return 180; }
  float GetLookAtCameraRotation() const override { return 16; }
  Ref<SceneNode> GetFxFromEffect(Effect& effect) override;

  /// The rotation of the effect of a hit that the unit deals.
  virtual Quaternion GetOnAttackTargetFxRotation() const;
  /// Called every frame once the unit has appeared.
  virtual void UpdateModelAnimator();

  UnitBrain& GetBrain() const { return GetUnit()->GetBrain(); }
  /// Whether the unit is dead or has left the simulation.
  bool IsGone() const;
  /// The brain's target if it can be attacked now, or null.
  WorldEntity* GetAttackableTarget() const;
  /// Turns a gun towards that target, or back to its rest.
  void UpdateCannon(UnitViewCannon& cannon) const;

  /// Shows a ring around the unit; a radius of 0 keeps the ring's size.
  void ShowValidTargetUnitFeedback(fint radius);
  void HideValidTargetUnitFeedback();

private:
  float GetArrivalDelay() const;
  Routine AppearAfter(float delay);
  Routine Flash(Color color);
  bool IsWalking() const;
  void SetModelColor(Color color);

  Ref<Transform> attackFxSource;
  Color damagedRedFx = Color32{248, 66, 92}.ToColor();
  Color damagedBlueFx = Color32{40, 127, 230}.ToColor();
  float attackAnimationMultiplier = 1;
  bool flying = false;
  float delayedSpawnTotalTime = 0.4F;  // seconds over which the units of one card appear
  // Seconds until a ship of the ring or of a power-up appears; below 0 it is there at once.
  float arrivalDelay = -1;
  bool attackRangeVisible = false, viewRangeVisible = false, splashRadiusVisible = false;
  bool navigationVisible = false;

  Ref<SceneNode> validTargetUnitFeedback;
  PlayerTeam playerTeam = PlayerTeam::None;
  bool spawned = false;
};

}  // namespace Game
