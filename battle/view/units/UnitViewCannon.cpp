#include "battle/view/units/UnitViewCannon.h"

#include "engine/scene/Time.h"

namespace Game {

UnitViewCannon::UnitViewCannon(Ref<Transform> cannonTransform, Ref<Transform> cannonMuzzle)
    : transform(cannonTransform),
      muzzle(cannonMuzzle),
      initialRotation(transform->GetLocalRotation()),
      targetRotation(initialRotation) {}

void UnitViewCannon::AimAt(Quaternion rotation) {
  // A target that only drifts is the same one: restarting the turn in every frame would leave the gun behind.
  if (Quaternion::Angle(rotation, targetRotation) > SAME_AIM_ANGLE) rotationElapsedTime = 0;
  targetRotation = rotation;
}

void UnitViewCannon::AimAt(Vector3 from, Vector3 to) {
  AimAt(Quaternion::LookRotation(to - from) * transform->GetParent()->GetRotation().GetInverse());
}

void UnitViewCannon::Update() {
  const Quaternion current = transform->GetLocalRotation();
  if (current == targetRotation) return;
  rotationElapsedTime += GetTime().GetDeltaTime();
  const float progress = rotationElapsedTime / TOTAL_ROTATION_TIME;
  transform->SetLocalRotation(progress < 1 ? Quaternion::Slerp(current, targetRotation, progress)
                                           : targetRotation);
}

}  // namespace Game
