#pragma once

// The views of motherships and companion ships. The battle screen counts the end of either as a point.

#include "battle/rules/units/MainShipUnit.h"
#include "battle/view/units/UnitView.h"

namespace Game {

class CompanionShipView : public UnitView {
public:
  static void Describe(Class<CompanionShipView>& c);

  void Init(WorldObject& object) override { UnitView::Init(dynamic_cast<TrackUnit&>(object)); }
};

/// A companion ship with one gun that aims.
class ZeduCompanionShipView final : public CompanionShipView {
public:
  static void Describe(Class<ZeduCompanionShipView>& c);

  Vector3 GetProjectileSource() const override { return cannonMuzzle->GetPosition(); }

protected:
  void InitModel() override;
  void UpdateModelAnimator() override;

private:
  Ref<Transform> cannonTransform, cannonMuzzle;
  UnitViewCannon cannon;
};

/// Shows a ring around the mothership while the selected card must be played on it or near it.
class MothershipView : public UnitView {
public:
  static void Describe(Class<MothershipView>& c);

  void Init(WorldObject& object) override { UnitView::Init(dynamic_cast<MothershipUnit&>(object)); }

  Ref<Transform> laser;  // the mount of the laser power-up's gun

protected:
  void OnViewUpdate() override;
  const MothershipUnit& GetMothership() const { return static_cast<const MothershipUnit&>(*GetUnit()); }

private:
  /// The radius of the ring for the selected card; none when the card has nothing to do with this ship.
  std::optional<fint> GetTargetRadius() const;
};

/// A mothership with a gun on each side, of which the nearer one aims. Its animator is also told
/// "aimingAtTarget", "attackLeft" and "attackRight".
class ZeduMothershipView final : public MothershipView {
public:
  static void Describe(Class<ZeduMothershipView>& c);

  Vector3 GetProjectileSource() const override { return GetAimingCannon().GetMuzzle().GetPosition(); }
  Quaternion GetProjectileSourceRotation() const override {
    return GetAimingCannon().GetMuzzle().GetRotation();
  }
  void OnSpawnProjectile(Projectile& projectile) override;

protected:
  void InitModel() override;
  void UpdateModelAnimator() override;

private:
  const UnitViewCannon& GetAimingCannon() const { return leftAims ? leftCannon : rightCannon; }
  void AimAt(Vector3 point);

  Ref<Transform> leftCannonTransform, leftCannonMuzzle, rightCannonTransform, rightCannonMuzzle;
  UnitViewCannon leftCannon, rightCannon;
  bool leftAims = false;
};

}  // namespace Game
