#pragma once

#include "model/player/Records.h"

namespace Game {

/// The number that players read for a level or a planet. The data counts both from 0.
constexpr int CountFromOne(int index) { return GamePlayer::ClampToInt(std::int64_t{index} + 1); }

}  // namespace Game
