#pragma once

#include "battle/rules/entities/Projectile.h"
#include "battle/view/objects/WorldEntityView.h"
#include "engine/math/Curve.h"
#include "ui/common/pictures/ViewFactory.h"

namespace Game {

class FxScaleUpdater;

/// The view of a projectile. It leaves from the shooter's muzzle, and ends itself after the projectile.
class ProjectileView : public WorldObjectView, public ProjectileListener {
public:
  static void Describe(Class<ProjectileView>& c);

  void Init(WorldObject& object) override;
  /// The projectile that is followed; null before Init.
  Projectile* GetProjectile() const { return static_cast<Projectile*>(GetWorldObject()); }
  bool ShapeVisible() const override;

  void OnProjectileTargetReached() override;
  void OnDestroy() override;

protected:
  Vector3 GetStartingPosition() const override;
  Ref<Material> GetShadowMaterial() const override;
  void OnViewUpdate() override;
  void UpdateRotation(bool /*firstTime*/) override { WorldObjectView::UpdateRotation(true); }
  float GetLookAtCameraRotation() const override { return 0; }

  Ref<WorldEntityView> targetView;

private:
  Ref<SceneNode> fxToPlayOnTarget;
  Ref<FxScaleUpdater> scaleByShape;
  SoundClip hitSFX;
};

/// Flies its own path to the target at the projectile's speed. The node moves along the straight line from
/// muzzle to target, and the model rises above it.
class ProjectileViewAnimated final : public ProjectileView {
public:
  static void Describe(Class<ProjectileViewAnimated>& c);

protected:
  Vector3 GetNewPosition(bool firstTime) override;
  void UpdateRotation(bool firstTime) override;

private:
  Vector3 GetTargetPoint() const;
  /// The point that the node reaches on its way to the target after some seconds.
  Vector3 GetPointAfter(float seconds) const;
  /// How much of the way lies behind a point, from 0 to 1.
  float GetProgress(Vector3 point) const;
  float GetHeight(float progress) const;

  // Both over the progress. The height runs from the lower end of the flight, at 0, to the higher one, at 1.
  Curve movement = Curve::Straight();
  Curve movementY = Curve::Straight();
};

/// Follows a projectile that comes back, and tells its animator of the turn.
class EnergyBoomerangView final : public ProjectileView {
public:
  static void Describe(Class<EnergyBoomerangView>& c);

  void Init(WorldObject& object) override {
    ProjectileView::Init(dynamic_cast<ProjectileBoomerang&>(object));
  }

protected:
  void OnViewUpdate() override;

private:
  bool returningToOwner = false;
  bool turnedAround = false;
};

/// Makes the views of the projectiles that have an id.
class ProjectileViewFactory final : public ViewFactory<ProjectileViewFactory, ProjectileView> {
public:
  static void Describe(Class<ProjectileViewFactory>& c);

protected:
  std::string GetBlueprintsFolder() const override { return "Projectiles"; }
};

}  // namespace Game
