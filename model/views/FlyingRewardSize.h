#pragma once

#include "base/Enumeration.h"

namespace Game {

/// How many icons fly to the top bar for a reward; Real is one for each unit of the amount.
enum class FlyingRewardSize { Real = 0, S = 1, M = 2, L = 3, XL = 4 };
constexpr auto EnumTable(FlyingRewardSize) {
  return Solvane::EnumMembers<FlyingRewardSize>({{"Real", FlyingRewardSize::Real},
                                                 {"S", FlyingRewardSize::S},
                                                 {"M", FlyingRewardSize::M},
                                                 {"L", FlyingRewardSize::L},
                                                 {"XL", FlyingRewardSize::XL}});
}

}  // namespace Game
