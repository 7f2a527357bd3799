/*
 * Turns a node over several frames: AimAt stores the wanted rotation and restarts the clock, and
 * Update moves the node on.
 */
#include "battle/view/units/UnitViewCannon.h"

#include "engine/scene/Time.h"

namespace Game {

UnitViewCannon::UnitViewCannon(Ref<Transform> cannonTransform, Ref<Transform> cannonMuzzle)
    : transform(cannonTransform),
      muzzle(cannonMuzzle),
      initialRotation(transform->GetLocalRotation()),
      targetRotation(initialRotation) {}

void UnitViewCannon::AimAt(Quaternion rotation) {
  // Callers may repeat their aim every frame; restarting the clock each time would keep the turn
  // from finishing.
  if (rotation == targetRotation) return;
  targetRotation = rotation;
  rotationElapsedTime = 0;
}

void UnitViewCannon::AimAt(Vector3 from, Vector3 to) {
  AimAt(Quaternion::LookRotation(to - from) * transform->GetParent()->GetRotation().GetInverse());
}

void UnitViewCannon::Update() {
  const Quaternion current = transform->GetLocalRotation();
  if (current == targetRotation) return;
  rotationElapsedTime += GetTime().GetDeltaTime();
  const float progress = rotationElapsedTime / TOTAL_ROTATION_TIME;
  // Progress applies to the angle still left: frames of 0.1 s leave 80% of it, then 48%.
  transform->SetLocalRotation(progress < 1 ? Quaternion::Slerp(current, targetRotation, progress)
                                           : targetRotation);
}

}  // namespace Game
