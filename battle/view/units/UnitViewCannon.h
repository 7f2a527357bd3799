#pragma once

#include "battle/view/Namespaces.h"

namespace Game {

/// Turns the node of a ship's gun smoothly towards where it should point.
class UnitViewCannon {
public:
  UnitViewCannon() = default;
  /// The node's present rotation is the cannon's rest.
  UnitViewCannon(Ref<Transform> cannonTransform, Ref<Transform> cannonMuzzle);

  /// The node that turns.
  Transform& GetTransform() const { return *transform; }
  Transform& GetMuzzle() const { return *muzzle; }

  /// Starts turning to a local rotation, unless that is already the aim.
  void AimAt(Quaternion rotation);
  /// Starts turning parallel to the line between two points of the scene.
  void AimAt(Vector3 from, Vector3 to);
  /// Starts turning towards a point of the scene.
  void AimAt(Vector3 to) { AimAt(transform->GetPosition(), to); }
  /// Starts turning back to the rest.
  void ResetRotation() { AimAt(initialRotation); }
  /// Turns the node on. Call once a frame.
  void Update();

private:
  static constexpr float TOTAL_ROTATION_TIME = 0.5F;  // seconds

  Ref<Transform> transform, muzzle;
  Quaternion initialRotation, targetRotation;
  float rotationElapsedTime = 0;
};

}  // namespace Game
