#pragma once

// Components that turn a decorative node in every frame.

#include "battle/view/Namespaces.h"

namespace Game {

class RotateOverTime final : public Component {
public:
  static void Describe(Class<RotateOverTime>& c);
  void OnUpdate() override;

  Vector3 speed{0, 90, 0};  // degrees a second about the local axes
};

/// Gives its node the rotation for the user's team while a battle is shown.
class SetRotationByUserTeam final : public Component {
public:
  static void Describe(Class<SetRotationByUserTeam>& c);
  void OnUpdate() override;

  Vector3 team1Angle;
  Vector3 team2Angle{0, 180, 0};
};

/// Tilts its node by the same angle towards the camera of either team.
class LookAtBattleCameraRotator final : public Component {
public:
  static void Describe(Class<LookAtBattleCameraRotator>& c);
  void OnUpdate() override;

  float angle = 33;
};

}  // namespace Game
