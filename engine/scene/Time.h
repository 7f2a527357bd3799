#pragma once

#include <chrono>
#include <functional>

#include "engine/scene/Service.h"

namespace GantryEngine {

/// The clock of the frame. Scaled times follow the global time scale, unscaled ones the world outside. In
/// seconds.
class Time {
public:
  using Moment = std::chrono::system_clock::time_point;

  /// A longer frame counts as this long for scaled time, so that nothing jumps after a stall or a pause.
  static constexpr float MAX_DELTA_TIME = 1.0F / 3;

  /// The scaled duration of the last frame: the time step for movement in this one.
  float GetDeltaTime() const { return deltaTime; }
  float GetUnscaledDeltaTime() const { return unscaledDeltaTime; }
  /// The scaled time step, averaged over recent frames.
  float GetSmoothDeltaTime() const { return smoothDeltaTime; }

  /// Scaled time since the start, as of this frame.
  double GetTime() const { return time; }
  double GetUnscaledTime() const { return unscaledTime; }
  /// The number of this frame; the first one is 1.
  int GetFrameCount() const { return frameCount; }

  float GetTimeScale() const { return timeScale; }
  /// Sets the time scale from the next frame on: 0 stops scaled time, 100 is the most.
  void SetTimeScale(float value);

  int GetTargetFrameRate() const { return targetFrameRate; }
  void SetTargetFrameRate(int value);

  /// The device's calendar clock.
  Moment GetNow() const { return clock(); }
  void SetClock(std::function<Moment()> value) { clock = std::move(value); }

private:
  friend class Host;

  void Advance(float seconds);

  float deltaTime = 0;
  float unscaledDeltaTime = 0;
  float smoothDeltaTime = 0;
  double time = 0;
  double unscaledTime = 0;
  int frameCount = 0;
  float timeScale = 1;
  int targetFrameRate = 60;
  std::function<Moment()> clock = std::chrono::system_clock::now;
};

inline Time& GetTime() { return GetService<Time>(); }

}  // namespace GantryEngine
