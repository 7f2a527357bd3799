#pragma once

#include "foundation/Engine.h"

namespace Solvane {

/// Turns its node to the main camera.
class LookAtCamera : public Component {
public:
  static void Describe(Class<LookAtCamera>& c);
  void OnLateUpdate() override;

  bool invert = false;  // to the camera's place as mirrored at the middle of the world
  // The axes whose angles are left unchanged.
  bool ignoreX = false;
  bool ignoreY = false;
  bool ignoreZ = false;
};

}  // namespace Solvane
