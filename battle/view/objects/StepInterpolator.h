#pragma once

#include <algorithm>
#include <utility>

#include "engine/math/Vector.h"

namespace Game {

/// Smooths a position that changes in whole simulation steps: it trails by one step and never extrapolates.
class StepInterpolator {
public:
  using Vector3 = GantryEngine::Vector3;

  /// Comes to rest at a position.
  void Reset(Vector3 position) {
    last = next = position;
    elapsed = duration = 0;
  }

  /// The position to show after a frame of `deltaTime`, given the simulation's newest one.
  Vector3 Follow(Vector3 target, float stepDuration, float deltaTime) {
    if (target != next) {
      elapsed = 0;
      last = std::exchange(next, target);
      duration = stepDuration;
    } else {
      elapsed = std::min(elapsed + deltaTime, duration);
    }
    return duration > 0 ? Vector3::Lerp(last, next, elapsed / duration) : next;
  }

private:
  Vector3 last, next;
  float elapsed = 0, duration = 0;
};

}  // namespace Game
