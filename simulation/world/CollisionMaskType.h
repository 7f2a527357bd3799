#pragma once

// The layers that bodies live in. A collision mask is a plain int of these bits, and two bodies meet only
// when their masks share one.

#include "base/Enumeration.h"

namespace DeterministicSimulation {

enum class CollisionMaskType : int { Ground = 1, Air = 2, Bullet = 4, Any = 2147483647 };

constexpr auto EnumTable(CollisionMaskType) {
  return Solvane::EnumMembers<CollisionMaskType>({{"Ground", CollisionMaskType::Ground},
                                                  {"Air", CollisionMaskType::Air},
                                                  {"Bullet", CollisionMaskType::Bullet},
                                                  {"Any", CollisionMaskType::Any}});
}

constexpr int Mask(CollisionMaskType layer) { return static_cast<int>(layer); }

}  // namespace DeterministicSimulation
