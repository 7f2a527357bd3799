/*
 * Components that rewrite their node's local rotation on each update: one keeps adding to it,
 * while the others set angles that depend on whether the battle camera is inverted.
 */
#include "battle/view/Rotators.h"

#include "battle/view/BattleCamera.h"
#include "engine/scene/Time.h"

namespace Game {

void RotateOverTime::Describe(Class<RotateOverTime>& c) {
  c.Name("Game.View.RotateOverTime").Extends<Component>().Field<&RotateOverTime::speed>("speed");
}

void RotateOverTime::OnUpdate() {
  Transform& place = GetTransform();
  // The vector's direction is the axis and its length the degrees per second: (0, 90, 0) turns by
  // 9 degrees in 0.1 seconds.
  const auto turn = Quaternion::AngleAxis(speed.GetMagnitude() * GetTime().GetDeltaTime(), speed);
  // Normalizing keeps rounding errors from piling up over many frames.
  place.SetLocalRotation((place.GetLocalRotation() * turn).GetNormalized());
}

void SetRotationByUserTeam::Describe(Class<SetRotationByUserTeam>& c) {
  c.Name("Game.View.SetRotationByUserTeam").Extends<Component>();
  c.Field<&SetRotationByUserTeam::team1Angle>("team1Angle");
  c.Field<&SetRotationByUserTeam::team2Angle>("team2Angle");
}

void SetRotationByUserTeam::OnUpdate() {
  // Until the camera is initialized, the node keeps the rotation it has.
  if (BattleCamera::IsReady() && BattleCamera::Instance()->Initialized())
    GetTransform().SetLocalEulerAngles(BattleCamera::IsCameraInverted() ? team2Angle : team1Angle);
}

void LookAtBattleCameraRotator::Describe(Class<LookAtBattleCameraRotator>& c) {
  c.Name("Game.View.LookAtBattleCameraRotator").Extends<Component>();
  c.Field<&LookAtBattleCameraRotator::angle>("angle");
}

void LookAtBattleCameraRotator::OnUpdate() {
  // An angle of 50 becomes -50 for an inverted camera. The other two angles are set to zero.
  GetTransform().SetLocalEulerAngles({BattleCamera::IsCameraInverted() ? -angle : angle, 0, 0});
}

}  // namespace Game
