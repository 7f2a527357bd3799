#pragma once

// The kinds of view for the ships that cards deploy.

#include "battle/view/units/UnitView.h"

namespace Game {

class StationaryView : public UnitView {
public:
  static void Describe(Class<StationaryView>& c);
};

/// A building with a gun that aims, since the rules never turn a building itself.
class TurretView final : public StationaryView {
public:
  static void Describe(Class<TurretView>& c);

protected:
  void InitModel() override;
  void UpdateModelAnimator() override;

private:
  Ref<Transform> cannonTransform;
  UnitViewCannon cannon;
};

/// A heavy ship whose blows raise dust at one point.
class CruiserView final : public UnitView {
public:
  static void Describe(Class<CruiserView>& c);

  Vector3 GetProjectileSource() const override { return attackDustSource->GetPosition(); }

protected:
  Quaternion GetOnAttackTargetFxRotation() const override { return attackDustSource->GetRotation(); }

private:
  Ref<Transform> attackDustSource;
};

/// A light ship whose attacks leave from one muzzle.
class GruntView final : public UnitView {
public:
  static void Describe(Class<GruntView>& c);

  Vector3 GetProjectileSource() const override { return cannonMuzzle->GetPosition(); }

protected:
  Quaternion GetOnAttackTargetFxRotation() const override { return cannonMuzzle->GetRotation(); }

private:
  Ref<Transform> cannonMuzzle;
};

/// A ship whose weapon is seen to warm up.
class FrigateView final : public UnitView {
public:
  static void Describe(Class<FrigateView>& c);

  void OnAttackStart(WorldEntity* target) override;

private:
  Ref<SceneNode> shootWarmUpFx;
};

/// A ship that carries its next shot in the open, and lacks it for a moment after firing.
class SniperView final : public UnitView {
public:
  static void Describe(Class<SniperView>& c);

  void OnSpawnProjectile(Projectile& projectile) override;

private:
  Routine Reload();

  Ref<SceneNode> modelProjectile;
  float projectileHiddenSeconds = 0.18F;
};

}  // namespace Game
