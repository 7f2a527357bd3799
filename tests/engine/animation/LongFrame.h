#pragma once

#include "engine/scene/Host.h"

namespace GantryEngine {

/// Runs one frame with more scaled time than Time::MAX_DELTA_TIME, as a high time scale gives it.
inline void RunLongFrame(float seconds) {
  constexpr float SPEED = 32;  // a power of two keeps the times exact
  const float scale = GetTime().GetTimeScale();
  GetTime().SetTimeScale(scale * SPEED);
  GetHost().RunFrame(seconds / SPEED);
  GetTime().SetTimeScale(scale);
}

}  // namespace GantryEngine
