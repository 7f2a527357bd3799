#pragma once

#include "engine/scene/Time.h"

namespace GantryEngine {

/// Sets the calendar clock, which from then on runs with the frames instead of the world outside.
inline void RunClockWithFrames(Time::Moment now) {
  GetTime().SetClock([now, start = GetTime().GetUnscaledTime()] {
    const std::chrono::duration<double> passed(GetTime().GetUnscaledTime() - start);
    return now + std::chrono::round<Time::Moment::duration>(passed);
  });
}

}  // namespace GantryEngine
