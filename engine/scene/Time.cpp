/*
 * Turns each frame's measured seconds into scaled, smoothed and unscaled time.
 */
#include "engine/scene/Time.h"

#include <algorithm>

namespace GantryEngine {

void Time::SetTimeScale(float value) { timeScale = std::clamp(value, 0.0F, 100.0F); }

void Time::SetTargetFrameRate(int value) { targetFrameRate = std::max(value, 1); }

void Time::Advance(float seconds) {
  constexpr float SMOOTHING = 0.2F;  // the newest frame's share
  unscaledDeltaTime = seconds;
  // With a time scale of 0.5, a stall of 2 s adds 1/3 * 0.5, about 0.17 s, to scaled time.
  deltaTime = std::min(seconds, MAX_DELTA_TIME) * timeScale;
  smoothDeltaTime = frameCount == 0 ? deltaTime : smoothDeltaTime + (deltaTime - smoothDeltaTime) * SMOOTHING;
  unscaledTime += unscaledDeltaTime;
  time += deltaTime;
  ++frameCount;
}

}  // namespace GantryEngine
